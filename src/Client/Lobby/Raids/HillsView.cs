using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>
/// The hills that can be fought now, one behind the other in the evening: the weakest is still asleep, the strongest up and about. One of
/// them is chosen, and stands in the light.
/// </summary>
public sealed class HillsView : LacquerPanel
{
    private const float Inside = ListAndSheet.ListWidth - 24, LandHeight = 480, LandY = -49, HeadHeight = 62, Rim = 12;
    private const float SignHeight = 64, SignGap = 10, SignsY = -171;
    private const int CellsForEach = 4, Deep = 7;

    /// <summary>How awake the hills are, from the weakest to the strongest.</summary>
    private static readonly (string Clip, float Part, float Size)[] Moods = [("Dead", 1, 0.9f), ("Idle", 0, 1), ("Victory", 0.4f, 1.3f)];

    private readonly LandModel land;
    private readonly Sprite glow;
    private readonly Widget signs;
    private readonly Label nobody;
    private IReadOnlyList<RaidHill> hills = [];

    public HillsView()
    {
        (Name, Width) = ("hills", ListAndSheet.ListWidth);
        Parts.Add(SectionPage.Frame.Fill());
        Children.Add(new Panel
        {
            Name = "evening", Clips = true, Width = Inside, Parts = { SectionPage.Frame.Fill(HeadHeight, Rim) },
            Children =
            {
                new Sprite { Name = "sky", SpriteName = "scene.dusk", Width = Inside, Height = Screen.LayoutHeight },
                // Higher windows show more of the sky, not the edge of the land.
                SectionPage.AtFoot(
                    land = new LandModel
                    {
                        Name = "land", Width = Inside, Height = LandHeight, Pitch = 17, Yaw = 0, Headroom = 2.6f, Behind = Palette.Petrol,
                        Position = new Vector2(0, LandY),
                    },
                    glow = new Sprite { Name = "light", SpriteName = "glow", Width = 330, Height = 330, Color = Palette.Gleam.Fade(0.5f) },
                    signs = new Widget { Name = "signs", Size = Vector2.Zero }),
            },
        });
        Children.Add(SectionPage.AtTop(new Label
        {
            Name = "title", Caption = "Raid_which", Style = Lettering.Heading.In(Palette.Gleam), Pivot = Pivot.Left,
            Position = new Vector2(-Inside / 2 + 10, SectionPage.SheetHeight / 2 - HeadHeight / 2 - 2),
        }));
        Children.Add(nobody = new Label
        {
            Name = "nobody", Caption = "Raid_noHills", Style = Lettering.Strong.In(Palette.Paper).Outlined(),
        });
        nobody.Hide();
    }

    /// <summary>Called after another hill has been chosen.</summary>
    public Action? Changed { get; init; }

    public RaidHill? Current { get; private set; }

    public void Show(IReadOnlyList<RaidHill> found)
    {
        hills = [.. found.OrderBy(static hill => hill.Level)];
        nobody.SetShown(hills.Count == 0);
        glow.SetShown(hills.Count > 0);
        signs.Object.DestroyChildren();
        if (hills.Count == 0)
        {
            Current = null;
            return;
        }
        land.Show(MakeLand(), [.. hills.Select((hill, i) => new LandFigure(
            hill.Unit, MiddleOf(i), DepthOf(i), 180, MoodOf(i).Size, MoodOf(i).Clip, MoodOf(i).Part))]);
        float step = Inside / hills.Count;
        foreach ((int i, RaidHill hill) in hills.Index())
        {
            signs.Children.Add(new HillSign(hill)
            {
                Width = Math.Min(224, step - SignGap), Height = SignHeight, Clicked = () => Choose(hill),
                Position = new Vector2((i - (hills.Count - 1) / 2f) * step, SignsY),
            });
        }
        // Friends often go to the same hill again.
        Choose(hills.FirstOrDefault(hill => (hill.Area, hill.Quest.id) == (Current?.Area, Current?.Quest.id)) ?? hills[0]);
    }

    private void Choose(RaidHill hill)
    {
        Current = hill;
        foreach (HillSign sign in signs.Object.Children.Select(static child => child.Get<HillSign>()).OfType<HillSign>())
            sign.IsChosen = sign.Hill == hill;
        int place = hills.ToList().IndexOf(hill);
        glow.Position = land.Position + land.PlaceOf(MiddleOf(place), DepthOf(place), above: 1.2f);
        Changed?.Invoke();
    }

    private (string Clip, float Part, float Size) MoodOf(int place) =>
        Moods[hills.Count < 2 ? 0 : place * (Moods.Length - 1) / (hills.Count - 1)];

    private static float MiddleOf(int place) => (place + 0.5f) * CellsForEach - 0.5f;

    private float DepthOf(int place) => 3 + place * (Deep - 5f) / Math.Max(1, hills.Count - 1);

    private MapPlan MakeLand()
    {
        int wide = hills.Count * CellsForEach;
        Region region = Region.Of(hills[0].Quest.theme ?? "");
        return new MapPlan(
            region with { Light = Light.Dusk }, wide, Deep, [.. Enumerable.Range(0, wide * Deep).Select(static i => 1 + i % Deep / 3)],
            [.. Enumerable.Range(0, wide * Deep).Select(i => (int)ThingAt(i / Deep, i % Deep, wide))]);
    }

    private static Thing ThingAt(int x, int z, int wide) => (x, z) switch
    {
        (0, 0) or (3, 0) or (5, 1) => Thing.Flowers,
        (0, 4) or (4, 5) => Thing.Tree,
        _ when x == wide - 1 && z == 2 => Thing.Milelamp,
        _ => Thing.None,
    };
}

/// <summary>The sign before a hill, with its name and its level.</summary>
internal sealed class HillSign : Slip
{
    private readonly Label title;

    public HillSign(RaidHill hill)
    {
        (Hill, Name) = (hill, $"hill {hill.Quest.id}");
        Children.Add(title = new Label
        {
            Name = "name", Text = hill.Name, Style = Lettering.Button.At(18), Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, 11),
        });
        Children.Add(new Label
        {
            Name = "level", Text = Caption.Get("Raid_level", $"{hill.Level}"), Style = Lettering.Label, Position = new Vector2(0, -13),
        });
    }

    public RaidHill Hill { get; }

    protected override void Arrange()
    {
        title?.Width = Math.Max(1, Width - 24);
    }
}
