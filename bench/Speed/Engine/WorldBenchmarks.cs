using System.Numerics;
using BenchmarkDotNet.Attributes;
using Vellmarch.Ui.Models;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Server;
using Vellmarch.Session.Storage;

namespace Vellmarch.Bench.Engine;

/// <summary>Thirty moving units with weapons, a third of them with song effects, must take under 3 ms a frame.</summary>
[MemoryDiagnoser]
[ShortRunJob]
public class WorldBenchmarks
{
    private const int Units = 30;

    private readonly CellOverlay overlay = new();

    [GlobalSetup]
    public void Open()
    {
        Loop.Reset();
        AssetStore.MountAll(ShippedFolders.Assets);
        EffectTemplates.Register(new ContentFolder(ShippedFolders.Content));
        overlay.Resize(16, 16);
        Scenes.Active.Add(overlay);
        for (int i = 0; i < Units; i++)
        {
            Model model = AssetStore.Load<Model>($"Unit/{2000 + i}")!;
            SceneObject unit = model.Build().Spawn();
            unit.Position = new Vector3(i % 6 * 2, 1, i / 6 * 3);
            Animator animator = unit.Get<Animator>()!;
            animator.Add("Run", AssetStore.Load<Clip>($"Unit/Animation/{model.Clips}/Run")!);
            animator.Play("Run");
            Rig rig = unit.Get<Rig>()!;
            rig.Anchor("GripR");
            rig.Anchor("GripL");
            if (i % 3 == 0)
                FileManager.LoadFX("FX/Skill/Song")!.Copy(unit);
        }
        for (int i = 0; i < 60; i++)
            Update();
    }

    [Benchmark(Description = "everything moves")]
    public void Update() => Loop.Step(1 / 60f);

    /// <summary>The computer player changes the lit zones many times before a frame is drawn.</summary>
    [Benchmark(Description = "zones are lit and cleared 1,000 times")]
    public void LightZones()
    {
        for (int i = 0; i < 1000; i++)
        {
            for (int x = 4; x < 12; x++)
            {
                for (int z = 4; z < 12; z++)
                    overlay[x, z] = 1;
            }
            overlay.Clear();
        }
    }
}
