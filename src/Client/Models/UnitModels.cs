using Vellmarch.Client.Data;
using Vellmarch.Client.Storage;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Models;

/// <summary>Units as one meets them: sitting on what carries them, and moving as it suits them.</summary>
public static class UnitModels
{
    private const int OwnWeapon = -1;

    /// <summary>The clips of a unit that holds the weapon it was made with, by the names of its states.</summary>
    public static Dictionary<string, string>? ClipsOf(int unitID, int unitClass) =>
        AdvAnimMap.OverrideMapping(ClientData.instance.StaticAnimSetting, unitID, OwnWeapon, ClientData.instance.BakeClassConfig(unitClass)?.animation);

    /// <summary>Builds a model together with its mount, if it has one.</summary>
    public static SceneObject BuildUnit(this Model model)
    {
        SceneObject unit = model.Build();
        if (model.Carrier != "" && FileManager.LoadAsset<Model>(model.Carrier) is { } carrier)
            unit.Add(new Mount(carrier));
        return unit;
    }

    /// <summary>Carries the unit and does what it does.</summary>
    private sealed class Mount(Model model) : Component
    {
        private const string Saddle = "Saddle", Hips = "Hips";
        private const float FadeTime = 0.15f;

        private Animator? animator;

        protected override void OnStarted()
        {
            SceneObject body = model.Build();
            body.Parent = Object;
            body.SetLayer(Object.Layer);
            animator = body.Get<Animator>();
            Object.Get<Rig>()?.SitOn(body.Get<Rig>()?.Anchor(Saddle), Hips);
        }

        protected override void OnUpdate()
        {
            if (animator is null || Object.Get<Animator>()?.State is not { } rider || animator.State?.Name == rider.Name)
                return;
            if (!animator.Has(rider.Name) && FileManager.LoadAsset<Clip>($"Unit/Animation/{model.Clips}/{rider.Name}") is { } clip)
                animator.Add(rider.Name, clip);
            animator.Play(rider.Name, FadeTime);
        }
    }
}
