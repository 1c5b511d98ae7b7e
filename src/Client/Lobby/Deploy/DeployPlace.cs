using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>A skill that a unit takes along.</summary>
/// <param name="Count">How many uses are in stock; below 0 for always.</param>
public readonly record struct Stock(int Skill, int Count);

/// <summary>A place of the company on its way into a stage: who goes, who stands behind them, and how far their skills will last.</summary>
public sealed class DeployPlace : Widget
{
    /// <summary>A skill with fewer uses calls for supplies.</summary>
    public const int EnoughUses = 10;

    private const float SkillSize = 38, SkillStep = 42, CardY = 36;

    private readonly Widget skills;
    private readonly Label title;

    public DeployPlace()
    {
        (Width, Height) = (156, 270);
        Children.Add(title = new Label
        {
            Name = "place", Style = Lettering.Subheading, Width = 150, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 132),
        });
        Children.Add(Card = new PortraitCard { Name = "unit", Width = 128, Height = 168, Position = new Vector2(0, CardY - 4) });
        Children.Add(Supporter = new GoodsFrame { Name = "supporter", Width = 48, Height = 48, Position = new Vector2(58, 20) });
        Children.Add(skills = new Widget { Name = "skills", Size = Vector2.Zero, Position = new Vector2(-SkillStep, -92) });
        Supporter.Hide();
    }

    public PortraitCard Card { get; }

    /// <summary>Who stands behind the unit.</summary>
    public GoodsFrame Supporter { get; }

    public string Title
    {
        set => title.Text = value;
    }

    public void Show(UnitObject unit, string name, int supporter, IReadOnlyList<Stock> stock)
    {
        Card.ShowFace(unit.id);
        (Card.IsEmpty, Card.UnitName, Card.Level) = (false, name, unit.GetLv());
        (Card.Element, Card.Family, Card.Stars) = (unit.GetElement(), unit.Kind?.GetCluster() ?? 0, unit.Kind?.rare ?? 1);
        Supporter.SetShown(supporter >= 0);
        if (supporter >= 0)
            Supporter.ShowGoods("unit", supporter);
        skills.Object.DestroyChildren();
        for (int i = 0; i < stock.Count; i++)
            skills.Children.Add(SkillOf(stock[i], i));
    }

    public void ShowEmpty(string words)
    {
        (Card.IsEmpty, Card.EmptyText) = (true, words);
        Supporter.Hide();
        skills.Object.DestroyChildren();
    }

    private static Widget SkillOf(Stock stock, int place)
    {
        bool isShort = stock.Count is >= 0 and < EnoughUses;
        GoodsFrame card = new() { Name = $"skill {stock.Skill}", Width = SkillSize, Height = SkillSize, Position = new Vector2(place * SkillStep, 0) };
        card.ShowGoods("skill", stock.Skill);
        if (stock.Count >= 0)
            card.Children.Add(new Label
            {
                Text = stock.Count.ToString(CultureInfo.InvariantCulture), Style = Lettering.Small.In(isShort ? Palette.Brick : Palette.Umber), Position = new Vector2(isShort ? 6 : 0, -27),
            });
        if (isShort)
            card.Children.Add(new Sprite
            {
                SpriteName = "icon.AlertCircle", Width = 15, Height = 15, Color = Palette.Coral, Position = new Vector2(-10, -27),
            });
        return card;
    }
}
