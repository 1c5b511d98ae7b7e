using System.Numerics;
using BenchmarkDotNet.Attributes;
using Vellmarch.Ui.Lists;
using Vellmarch.Ui.Pages;
using Vellmarch.Ui.Widgets;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Bench.Client;

/// <summary>
/// A list of 5,000 records must open in under 50 ms, and any page in under 30 ms. Scrolling itself takes almost no memory;
/// new texts in its cells do. Each time includes the frame that draws it.
/// </summary>
[MemoryDiagnoser]
[ShortRunJob]
public class ListBenchmarks
{
    /// <summary>Layout units by which the list scrolls in a frame.</summary>
    private const float Step = 12;

    private readonly List<CommonlyObject> goods = [.. Enumerable.Range(0, 5000).Select(static i => new CommonlyObject("gold", 0, i))];
    private readonly string[] signs = ["star.on", "star.off", "coin.gold", "coin.gem"];
    private RecordList<CommonlyObject, CommonlyCard> list = null!;
    private RecordList<CommonlyObject, Sprite> plain = null!;

    [GlobalSetup]
    public void Open()
    {
        Loop.Reset();
        GameSkin.Register();
        UIFrameManager router = Scenes.Active.Add(new UIFrameManager());
        router.Add(new Page());
        list = Make();
        Scenes.Active.Add(list);
        plain = Scenes.Active.Add(new RecordList<CommonlyObject, Sprite>(
            new(60, 60, PerLine: 15), static () => new Sprite { Width = 50, Height = 50 },
                (sign, entry) => sign.SpriteName = signs[entry.amount % signs.Length])
        {
            Width = 918, Height = 470, Records = goods,
        });
        // Sprites and letters are painted beforehand, as a player waits for them only once.
        for (int i = 0; i < 200; i++)
        {
            Scroll();
            ScrollPlain();
        }
    }

    [Benchmark(Description = "5,000 records open")]
    public void OpenList()
    {
        RecordList<CommonlyObject, CommonlyCard> opened = Make();
        Scenes.Active.Add(opened);
        Draw();
        opened.Object.DestroyNow();
    }

    [Benchmark(Description = "cards of goods scroll by a little")]
    public void Scroll() => Move(list);

    [Benchmark(Description = "signs scroll by a little")]
    public void ScrollPlain() => Move(plain);

    [Benchmark(Description = "a page with its list opens")]
    public void OpenPage()
    {
        UIFrameManager.GoURL("/bench/");
        Draw();
        UIFrameManager.CloseURL("/bench/");
    }

    private static void Move(ScrollList moved)
    {
        moved.View.MoveRelative(new Vector2(0, Step));
        if (moved.Bar.Value >= 1)
            moved.View.ResetPosition();
        Draw();
    }

    private static void Draw()
    {
        Loop.Step(1 / 60f);
        Composition.Build();
    }

    private RecordList<CommonlyObject, CommonlyCard> Make() =>
        new(new(126, 146, PerLine: 9), static () => new CommonlyCard(), static (card, entry) => card.Setup(entry))
        {
            Width = 1168, Height = 470, Records = goods,
        };

    private sealed class Page : UIFramePage
    {
        private readonly List<CommonlyObject> all = [.. Enumerable.Range(0, 500).Select(static i => new CommonlyObject("gem", 0, i))];
        private RecordList<CommonlyObject, CommonlyCard> shown = null!;

        public override string URL => "/bench/";

        public override void OnOpen(string[] param)
        {
            shown.Records = all;
            base.OnOpen(param);
        }

        protected override void Build()
        {
            Children.Add(new Backdrop());
            Children.Add(new PageHead { Title = "Goods", Position = new Vector2(-616, 256) });
            Children.Add(shown = new(new(126, 146, PerLine: 9), static () => new CommonlyCard(), static (card, entry) => card.Setup(entry))
            {
                Width = 1168, Height = 470,
            });
        }
    }
}
