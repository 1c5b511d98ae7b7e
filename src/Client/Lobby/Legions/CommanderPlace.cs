using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The leader or the adviser of a legion, with the unit's legion skill.</summary>
public sealed class CommanderPlace : Widget
{
    private const float TextWidth = 190;

    private readonly Ribbon part;
    private readonly Label skill, about;

    public CommanderPlace()
    {
        (Width, Height) = (330, 176);
        float left = -Width / 2, words = left + 140;
        Children.Add(Card = new UnitsCard { Position = new Vector2(left + 62, -6) });
        Children.Add(part = new Ribbon { Name = "part", IsGold = true, Height = 26, Position = new Vector2(left + 62, 76) });
        Children.Add(new IconLabel
        {
            Icon = "BullhornVariant", Caption = "Legion_skill", Style = Lettering.Label, IconColor = Palette.Bronze, Pivot = Pivot.Left,
            Position = new Vector2(words, 58),
        });
        Children.Add(skill = new Label
        {
            Name = "skill", Style = Lettering.Heading.At(20), Width = TextWidth, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
            Position = new Vector2(words, 32),
        });
        Children.Add(about = new Label
        {
            Name = "about", Style = Lettering.Label with { LineHeight = 1.4f }, Width = TextWidth, Height = 90, Wraps = true, MaxLines = 4,
            Align = new Vector2(0, 1), Pivot = Pivot.TopLeft, Position = new Vector2(words, 16),
        });
    }

    public UnitsCard Card { get; }

    public string? Caption
    {
        set => part.Caption = value;
    }

    /// <summary>The caption of an empty place.</summary>
    public string NobodyYet { get; init; } = "Legion_noAdviser";

    public void Show(ShownUnit? who)
    {
        Card.Show(who);
        int skillOf = who?.Kind.legionSkill ?? -1;
        skill.Text = Session.Caption.GetLegionSkillName(skillOf);
        about.Text = who is null ? Session.Caption.Get(NobodyYet) : Session.Caption.GetLegionSkillInfo(skillOf);
    }
}
