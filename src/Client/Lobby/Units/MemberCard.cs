using System.Globalization;
using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>What a list has to say about somebody besides who they are.</summary>
/// <param name="Duty">What they are doing at the moment, on a ribbon; "" for nothing.</param>
/// <param name="IsTicked">One of several that were chosen.</param>
/// <param name="Worth">What they would bring; null where that does not matter.</param>
/// <param name="WhyNot">Why they cannot be chosen; "" for those who can.</param>
/// <param name="Helps">They bring something to the task at hand.</param>
public readonly record struct MemberMarks(string Duty = "", bool IsChosen = false, bool IsTicked = false, int? Worth = null, string WhyNot = "", bool Helps = false);

/// <summary>Somebody of the company in a list.</summary>
public sealed class MemberCard : PortraitCard
{
    private const float SmallCard = 130;

    private readonly Ribbon duty;
    private readonly Sprite tick, tag, helps;
    private readonly IconLabel worth;
    private readonly Label whyNot;

    public MemberCard()
    {
        Children.Add(duty = new Ribbon { Name = "duty", Height = 24 });
        Children.Add(tag = new Sprite
        {
            Name = "worth", SpriteName = "badge.level", Width = 82, Height = 26,
            Children = { (worth = new IconLabel { Icon = "FlowerLotus", IconColor = Palette.Coral.Lighter(0.35f), Style = Lettering.Strong.At(15).In(Palette.Paper) }) },
        });
        Children.Add(helps = new Sprite
        {
            Name = "helps", SpriteName = "icon.ArrowUpBoldCircle", Width = 32, Height = 32, Color = Palette.Jade.Lighter(0.3f),
        });
        Children.Add(tick = new Sprite
        {
            Name = "tick", SpriteName = "token.gold.cap", Width = 42, Height = 42, Children = { new Sprite { SpriteName = "icon.CheckBold", Color = Palette.Rust, Width = 28, Height = 28 } },
        });
        Children.Add(whyNot = new Label
        {
            Name = "why not", Style = Lettering.Small.In(Palette.Paper).Outlined(1.8f), Height = 66, Wraps = true,
            Align = new Vector2(0.5f, 0.5f),
        });
        Arrange();
    }

    public void Show(UnitObject unit, MemberMarks marks = default)
    {
        this.Fill(unit);
        Name = string.Create(CultureInfo.InvariantCulture, $"unit {unit.id}");
        (duty.Text, whyNot.Text) = (marks.Duty ?? "", marks.WhyNot ?? "");
        Enabled = whyNot.Text.Length == 0;
        duty.SetShown(duty.Text.Length > 0);
        tag.SetShown(marks.Worth is not null);
        worth.Text = marks.Worth?.ToString("N0", CultureInfo.InvariantCulture) ?? "";
        helps.SetShown(marks.Helps && Enabled);
        IsChosen = marks.IsChosen || marks.IsTicked;
        tick.SetShown(marks.IsTicked);
    }

    protected override void Arrange()
    {
        if (whyNot is null)
            return;
        // Small cards have the face right below their upper edge.
        duty.Height = Height < SmallCard ? 20 : 24;
        duty.Position = new Vector2(0, Box.Top - (Height < SmallCard ? 11 : 20));
        tick.Position = new Vector2(0, Box.Center.Y + 16);
        tag.Position = new Vector2(0, Box.Center.Y - 22);
        helps.Position = new Vector2(Box.Right - 18, Box.Center.Y - 26);
        whyNot.Position = new Vector2(0, Box.Center.Y + 8);
        whyNot.Width = Math.Max(1, Width - 16);
    }
}
