using BenchmarkDotNet.Attributes;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Bench.Engine;

/// <summary>A full page of 1,500 widgets must take under 2 ms a frame and no memory while nothing changes.</summary>
[MemoryDiagnoser]
[ShortRunJob]
public class InterfaceBenchmarks
{
    private const int Rows = 100;

    private readonly Panel page = new();
    private readonly Label counter = new() { Text = "0", Position = new(0, 300) };
    private int number;

    [GlobalSetup]
    public void Open()
    {
        Loop.Reset();
        GameSkin.Register();
        for (int i = 0; i < Rows; i++)
            page.Children.Add(MakeRow(i));
        page.Children.Add(counter);
        Scenes.Active.Add(page);
        Idle();
        Idle();
    }

    [Benchmark(Description = "nothing changes")]
    public int Idle()
    {
        Loop.Step(1 / 60f);
        Composition.Build();
        return Composition.Quads;
    }

    [Benchmark(Description = "everything moves")]
    public int Scroll()
    {
        page.Position = new(number++ % 100, 0);
        return Idle();
    }

    [Benchmark(Description = "one label counts")]
    public int Count()
    {
        counter.Text = (number++ % 1000).ToString();
        return Idle();
    }

    [Benchmark(Description = "10 rows are made and thrown away")]
    public void Rebuild()
    {
        for (int i = 0; i < 10; i++)
        {
            Widget row = MakeRow(i);
            row.Parent = page.Object;
            row.Object.DestroyNow();
        }
    }

    [Benchmark(Description = "100 new characters are set")]
    public float SetText()
    {
        counter.Text =
            $"{number++:0000000000} lamps were lit on the road to the drowned mill, and somebody has to count them all before dawn.";
        return counter.TextSize.X;
    }

    /// <summary>Fifteen widgets, as an entry of a list has them.</summary>
    private static Widget MakeRow(int row)
    {
        Widget entry = new() { Position = new(row % 10 * 120 - 540, row / 10 * 60 - 270) };
        entry.Children.Add(new Sprite { SpriteName = "panel.slip", Width = 116, Height = 56 });
        for (int i = 0; i < 6; i++)
            entry.Children.Add(new Label { Text = $"Lamp {row} {i}", Style = Lettering.Small, Position = new(0, i * 8 - 24) });
        for (int i = 0; i < 5; i++)
            entry.Children.Add(new Sprite { SpriteName = "star.on", Width = 14, Height = 14, Position = new(i * 14 - 40, -20) });
        entry.Children.Add(new GlassBar { Value = 0.5f, Width = 80 });
        entry.Children.Add(new Button { Width = 116, Height = 56 });
        return entry;
    }
}
