using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Castles;

/// <summary>One of the player's three teams in a war: its units, and whether it is ready or has to rest.</summary>
public sealed class WarTeamKey : Button
{
    private const float RestedWidth = 104, StateLine = -27;

    private readonly TeamFaces faces = new(46);
    private readonly IconLabel rest;
    private readonly GlassBar rested;

    public WarTeamKey(int place, float width = 312)
    {
        (Name, SpriteName, Width, Height) = ($"team {place + 1}", "panel.glass", width, 84);
        float left = -width / 2;
        faces.Position = new Vector2(left + 39, 12);
        Children.Add(new Label
        {
            Name = "number", Text = $"{place + 1}", Style = Lettering.Heading.At(28).In(Palette.Brass),
            Position = new Vector2(left + 20, 12),
        });
        Children.Add(faces);
        Children.Add(rest = new IconLabel
        {
            Name = "state", Style = Lettering.Label, Width = width - RestedWidth - 64, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(left + 40, StateLine),
        });
        Children.Add(rested = new GlassBar
        {
            Name = "rested", Liquid = Liquid.Gold, Width = RestedWidth, Height = 10, Pivot = Pivot.Right,
            Position = new Vector2(-left - 16, StateLine),
        });
    }

    /// <summary>Tells why a team cannot go, since units of it are at the enemy's gate or on an errand; "" if all are here.</summary>
    public static string AwayFrom(IReadOnlyList<int> units) =>
        ClientData.Guild.Arena.IsAtGate(units) ? Caption.Get("War_atGate")
        : ClientData.instance.userData?.WhyNotSetOut(units) is { } reason ? Caption.Get("Duty_awayNames", reason.Names) : "";

    /// <param name="left">Seconds of rest that are left.</param>
    /// <param name="whole">The whole time of rest, in seconds.</param>
    public void Show(IReadOnlyList<int> units, int left, int whole)
    {
        bool isReady = left <= 0;
        faces.Show(units);
        faces.Brightness = isReady ? 1 : 0.5f;
        (rest.Text, rest.Icon) = isReady ? (Caption.Get("War_ready"), "CheckCircle") : (Caption.Get("War_rests", Counted(left)), "Sleep");
        rest.Color = isReady ? Palette.Jade.Lighter(0.35f) : Palette.Mist;
        if (isReady && AwayFrom(units) is { Length: > 0 } away)
            (rest.Text, rest.Icon, rest.Color) = (away, "AccountOff", Palette.Mist);
        // Without faces the words stand beside the number.
        rest.Position = rest.Position with { Y = units.Count == 0 ? faces.Position.Y : StateLine };
        if (units.Count == 0)
            (rest.Text, rest.Icon, rest.Color) = (Caption.Get("War_nobody"), "AccountOff", Palette.Mist);
        rested.SetShown(!isReady);
        rested.Value = 1 - left / (float)Math.Max(1, whole);
    }
}
