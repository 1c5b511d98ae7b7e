namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Explains how the war of the legions goes.</summary>
public sealed class LegionAboutPanel : LobbyPanel
{
    private const float WindowWidth = 820, WindowHeight = 560, Inside = 740, RuleStep = 76;

    private static readonly (string Icon, string Caption)[] Rules =
    [
        ("SwordCross", "LegionWar_rule_march"), ("Wall", "LegionWar_rule_break"), ("Heart", "LegionWar_rule_fallen"),
        ("Fire", "LegionWar_rule_spirit"), ("HandCoin", "LegionWar_rule_build"), ("Calendar", "LegionWar_rule_week"),
    ];

    public override string URL => "/legionaboutpage/";

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "window", Width = WindowWidth, Height = WindowHeight,
        Children =
        {
            new Label
            {
                Caption = "LegionWar_about", Style = Lettering.Heading.At(30), Position = new Vector2(0, WindowHeight / 2 - Corner),
            },
            WayOut(WindowWidth, WindowHeight),
            Rules.Select(static (rule, i) => new IconLabel
            {
                Icon = rule.Icon, Caption = rule.Caption, IconSize = 32, IconColor = Palette.Bronze, Style = Lettering.Body.At(18),
                Width = Inside, Height = 60, Wraps = true, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                Position = new Vector2(-Inside / 2, 166 - i * RuleStep),
            }),
        },
    };
}
