using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The keys for the speed, for automatic play, and for the quest menu.</summary>
public sealed class BattleKeys : Widget
{
    private const float Step = 40, Key = 48;

    /// <summary>The speeds that the player can choose.</summary>
    public static readonly int[] Speeds = [1, 2, 4];

    private readonly Chip[] speeds;
    private readonly Widget speedsBack;

    public BattleKeys()
    {
        (Width, Height, Pivot) = (292, 50, Pivot.TopRight);
        Children.Add(speedsBack = new GlassPanel { Width = Speeds.Length * Step + 12, Height = Key, Position = new Vector2(-228, -24) });
        speeds = [.. Speeds.Select((times, i) => new Chip
        {
            Name = $"speed {times}", Text = $"x{times}", Width = Step - 4, Height = 34, Position = new Vector2(-228 + (i - 1) * Step, -24),
            HitArea = Box.At(0, 0, Step, Key), Clicked = () => SpeedChosen?.Invoke(i), Parts = { About("speed") },
        })];
        Children.Add(speeds);
        Children.Add(Auto = MakeKey("auto", "PlayCircleOutline", -134));
        Children.Add(Help = MakeKey("help", "Help", -80));
        Children.Add(Menu = MakeKey("menu", "FormatListChecks", -26));
    }

    public RoundButton Auto { get; }

    public RoundButton Help { get; }

    public RoundButton Menu { get; }

    /// <summary>Called with the index of the chosen speed.</summary>
    public Action<int>? SpeedChosen { get; set; }

    public int Speed
    {
        set => speeds[value].IsOn = true;
    }

    /// <summary>Whether the computer plays for the player.</summary>
    public bool IsAuto
    {
        set => (Auto.Enamel, Auto.Invites) = (value ? Enamel.Gold : Enamel.Teal, value);
    }

    /// <summary>Leaves out the speeds, for battles that go alike for several players.</summary>
    public void LeaveOutSpeeds()
    {
        foreach (Widget part in (Widget[])[speedsBack, .. speeds])
            part.Hide();
    }

    /// <summary>Greys out automatic play in battles that don't allow it.</summary>
    public void LockAuto(string why)
    {
        Auto.Enabled = false;
        Auto.Object.Get<Tooltip>()!.WhyNot = why;
    }

    /// <summary>Shows the keys of a legion battle, which the player can only pause.</summary>
    public void ShowForLegions()
    {
        Auto.Icon = "Pause";
        Tell(Auto, Caption.Get("Battle_keyFor_pause"), Caption.Get("Battle_key_pause"));
        Tell(Help, Caption.Get("Battle_help"), "");

        static void Tell(RoundButton key, string title, string text)
        {
            Tooltip note = key.Object.Get<Tooltip>()!;
            (note.Title, note.Text) = (title, text);
        }
    }

    private static RoundButton MakeKey(string name, string icon, float x) => new()
    {
        Name = name, Icon = icon, Diameter = Key, Position = new Vector2(x, -24), Parts = { About(name) },
    };

    private static Tooltip About(string key) => new() { Title = Caption.Get($"Battle_{key}"), Text = Caption.Get($"Battle_{key}Note") };
}

/// <summary>The chests of the field; those found are lit and ticked.</summary>
public sealed class ChestRow : Widget
{
    private const float Step = 30;

    private readonly Tooltip note = new() { Title = "", Text = Caption.Get("Battle_chestNote") };

    public ChestRow()
    {
        (Width, Height, Pivot, Touchable) = (3 * Step, 26, Pivot.TopRight, true);
        Parts.Add(note);
    }

    /// <summary>The rarity of what was in each chest that was found.</summary>
    public IReadOnlyList<int> Found { get; set => Change(ref field, value); } = [];

    public int All { get; set => Resize(ref field, value); }

    protected override void Arrange()
    {
        note.Title = Caption.Get(All == 1 ? "Battle_chest" : "Battle_chests");
        float words = Pen.Measure(note.Title, Lettering.Small).X;
        HitArea = new Box(Box.Right - All * Step - words - 22, Box.Bottom - 3, All * Step + words + 28, Box.Height + 6);
    }

    protected override void Paint(Pen pen)
    {
        pen.Sprite("panel.glass", HitArea!.Value);
        for (int i = 0; i < All; i++)
        {
            Vector2 place = new(Box.Right - Step / 2 - i * Step, Box.Center.Y);
            pen.Icon("TreasureChest", place - new Vector2(0, 1.5f), 26, Palette.Night.Fade(0.7f));
            int rarity = Found.ElementAtOrDefault(i), stars = rarity / 2;
            pen.Icon("TreasureChest", place, 26, i < Found.Count ? Palette.OfRarity(rarity).Lighter(0.15f) : Palette.Mist.Fade(0.6f));
            if (i < Found.Count)
                pen.Icon("CheckBold", place + new Vector2(9, -7), 13, Palette.Gleam);
            for (int star = 0; star < stars; star++)
                pen.Icon("Star", place + new Vector2(star * 8 - (stars - 1) * 4, -10), 10, Palette.Gleam);
        }
        pen.Text(
            note.Title, Box.At(Box.Right - All * Step - 44, Box.Center.Y, 80, 16), Lettering.Small.In(Palette.Paper).Outlined(), 1);
    }
}

/// <summary>The time left for the stage, or for a player's decision.</summary>
public sealed class UIThinkingTime : GlassPanel
{
    private const float Hurry = 10;

    private readonly Label label, time;

    public UIThinkingTime()
    {
        (Width, Height, Pivot) = (118, 46, Pivot.TopLeft);
        Children.Add(new Sprite
        {
            SpriteName = "icon.TimerSand", Width = 24, Height = 24, Color = Palette.Brass, Position = new Vector2(20, -23),
        });
        Children.Add(time = new Label
        {
            Name = "time", Style = Lettering.Number.At(23).In(Palette.Paper), Pivot = Pivot.Left, Position = new Vector2(38, -23),
        });
        Children.Add(label = new Label
        {
            Name = "who", Style = Lettering.Small.In(Palette.Mist), Pivot = Pivot.Left, Position = new Vector2(38, -36),
        });
    }

    /// <param name="name">The player who is to decide; "" for the time of the stage.</param>
    public void Show(string name, float seconds)
    {
        label.Text = name == "" ? "" : Caption.Get("Battle_thinks", name);
        time.Text = seconds >= 60 ? $"{(int)seconds / 60}:{(int)seconds % 60:00}" : $"{(int)seconds}.{(int)(seconds * 10) % 10}";
        time.Color = seconds < Hurry ? Palette.Coral.Lighter(0.35f) : Palette.Paper;
        time.Position = new Vector2(38, name == "" ? -23 : -17);
        Width = name == "" ? 118 : 176;
    }
}
