namespace Vellmarch.Client.Battle.Raids;

/// <summary>The numbered commands that a player can send to the others during a battle.</summary>
public sealed class RaidCommPanel : GlassPanel
{
    /// <summary>The command without a meaning for others; its key closes the panel.</summary>
    private const int Nothing = 0;

    private const int PerLine = 4;
    private const float KeyWidth = 190, KeyHeight = 52, Gap = 8, Slides = 0.3f, Hidden = -200;

    private static readonly string[] Signs =
        ["CloseThick", "Footprints", "HandWave", "Sword", "SwordCross", "Lifebuoy", "HandHeart", "HeartPlus", "ShieldSword"];

    private readonly GlassBar coolDown;
    private readonly List<TealButton> keys = [];

    public RaidCommPanel()
    {
        (Width, Height, Pivot) = (PerLine * (KeyWidth + Gap) + 72, 2 * (KeyHeight + Gap) + 34, Pivot.Bottom);
        Children.Add(new RoundButton
        {
            Name = "command 0", Icon = Signs[Nothing], Position = new Vector2(Width / 2 - 36, Height - 42), Clicked = SlideOut,
        });
        for (int i = 1; i < Signs.Length; i++)
        {
            int id = i, column = (i - 1) % PerLine, line = (i - 1) / PerLine;
            keys.Add(new TealButton
            {
                Name = $"command {i}", Caption = $"TComm_{i}", Icon = Signs[i], Width = KeyWidth, Height = KeyHeight,
                Clicked = () => Sent?.Invoke(id),
                Position = new Vector2(
                    12 + KeyWidth / 2 - Width / 2 + column * (KeyWidth + Gap), Height - 14 - KeyHeight / 2 - line * (KeyHeight + Gap)),
            });
        }
        Children.Add(keys);
        Children.Add(coolDown = new GlassBar
        {
            Name = "until the next", Liquid = Liquid.Gold, Width = Width - 28, Height = 9, Position = new Vector2(0, 14),
        });
    }

    /// <summary>Called with the command. Commands below 6 need a cell.</summary>
    public Action<int>? Sent { get; init; }

    /// <summary>The elapsed part of the pause between two commands, from 0 to 1.</summary>
    public float Rested
    {
        set => coolDown.Value = value;
    }

    /// <summary>Whether the player can send a command now.</summary>
    public bool CanSend
    {
        set => keys.ForEach(key => key.Enabled = value);
    }

    /// <summary>Presses the key of a command, counted from 1.</summary>
    public void Press(int command)
    {
        if (keys.ElementAtOrDefault(command - 1) is { Enabled: true } key)
            key.Click();
    }

    public void SlideIn()
    {
        this.Show();
        (Position, Alpha) = (new Vector2(0, Hidden), 0);
        this.MoveTo(0, 0, Slides).With(Ease.OutCubic);
        this.FadeTo(1, Slides);
    }

    public void SlideOut()
    {
        this.MoveTo(0, Hidden, Slides).With(Ease.InExpo);
        this.FadeTo(0, Slides).Then(this.Hide);
    }
}
