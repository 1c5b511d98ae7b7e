using Vellmarch.Client.Battle.Hud;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>The window after a lost raid. The host decides on another try for all; the others see the time left, and may leave.</summary>
public sealed class RaidRetryWindow : StageFailWindow
{
    private const float ClockWidth = Inside - 80;

    private readonly GlassBar clock;
    private readonly Label seconds;
    private string decider = "";

    public RaidRetryWindow()
    {
        OnWindow.Add(clock = new GlassBar
        {
            Name = "clock", Liquid = Liquid.Gold, Width = ClockWidth, Height = 16,
            Position = new Vector2((ClockWidth - Inside) / 2, HintLine),
        });
        OnWindow.Add(seconds = new IconLabel
        {
            Name = "seconds", Icon = "TimerSand", Style = Lettering.Number, Pivot = Pivot.Right,
            Position = new Vector2(Inside / 2, HintLine),
        });
    }

    /// <param name="team">The units with the looks of their players, in the order of joining.</param>
    /// <param name="host">The index of the host, who decides.</param>
    /// <param name="decides">The host's name; "" for the player.</param>
    public void Show(IReadOnlyList<(int Unit, AvatarObject? Player)> team, int host, string decides)
    {
        decider = decides;
        bool isMine = decides == "";
        TellWhoDecides(isAway: false);
        Retry.Text = Caption.Get("Raid_againNote");
        Retry.Price = isMine ? RaidRules.PriceOfRetry(team.Count) : 0;
        (Retry.Enabled, Retry.DisabledColor) = (isMine, new Color(0.88f, 0.85f, 0.79f));
        Leave.Text = Caption.Get(isMine ? "Raid_homeNote" : "Raid_leaveNote");
        Show([.. team.Select(static one => one.Unit)], [.. team.Select(static one => one.Player)]);
        OnCompany.Add(new Sprite
        {
            Name = "decides", SpriteName = "icon.Crown", Width = 28, Height = 28, Color = Palette.Marigold.Darker(0.1f),
            Position = new Vector2((host - (team.Count - 1) / 2f) * FaceStep, 36),
        });
    }

    /// <param name="isAway">Whether the host has lost the line.</param>
    public void TellWhoDecides(bool isAway) =>
        Why = decider == "" ? Caption.Get("RaidRestartHost") : Caption.Get(isAway ? "Raid_isAway" : "RaidRestartClient", decider);

    /// <param name="left">Seconds until the raid ends for all; null without a limit, when nobody else waits.</param>
    public void Tick(float? left, float whole)
    {
        clock.SetShown(left is not null);
        seconds.SetShown(left is not null);
        (clock.Value, seconds.Text) = ((left ?? 0) / whole, $"{(int)(left ?? 0)}");
    }
}
