using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>
/// What a won battle has brought: at the left what lay about, at the right what everybody has learned. Things arrive one after
/// the other; a press on the button, or Space, lets all of them arrive at once, and the next one leads on.
/// </summary>
public sealed partial class UIBattleResult : Panel
{
    private const float Stagger = 0.12f, Flight = 0.4f, From = 320, FigureEdge = 550, FigureStep = 96;

    public UIBattleResult() => Build();

    /// <summary>What to do when everything has been seen.</summary>
    public Action? CBBack { get; set; }

    public int IncommingGold
    {
        set => gold.Amount = value;
    }

    public string Note
    {
        set => note.Text = value;
    }

    /// <summary>Why the experience is what it is; "" for nothing special.</summary>
    public string ExpNote
    {
        set => expBonusDesc.Text = value;
    }

    /// <param name="isNew">Lies in the chest of the first victory, and glows.</param>
    public void AddDrop(DropItem drop, bool isNew)
    {
        int place = drops.Object.Children.Count;
        GoodsFrame card = new() { Name = $"reward {place + 1}", IsChosen = isNew, Position = new Vector2(place * CardStep, 0) };
        card.ShowGoods(drop.type ?? "", drop.value, $"x{drop.amount}");
        card.Children.Add(new Label
        {
            Text = ClientData.instance.GetAnyName(drop.type ?? "", drop.value), Style = Lettering.Small, Width = CardStep - 2, Height = 36, Wraps = true, Align = new Vector2(0.5f, 1), Position = new Vector2(0, -56),
        });
        drops.Children.Add(card);
    }

    public void AddBonus(string text, string gain, Met met)
    {
        int place = bonuses.Object.Children.Count;
        bonuses.Children.Add(new ConditionRow
        {
            Width = Inside, Text = text, Gain = gain, Met = met, Position = new Vector2(0, -place * 32),
        });
    }

    /// <param name="before">How much of the area was done, from 0 to 1.</param>
    public void ShowProgress(string reward, float before, float after)
    {
        progressRewardDesc.Text = reward;
        (progressRateBar.Value, progressRateBar.After) = (before, after);
        progressRateLabel.Text = after.ToString("0 %", CultureInfo.InvariantCulture);
    }

    public UIAddExpCard AddUnit(int unitID)
    {
        UIAddExpCard card = new() { Name = $"unit {unitID}", Width = Inside, Height = Row - 6, Position = new Vector2(0, -expCards.Count * Row) };
        card.Setup(unitID);
        company.Children.Add(card);
        expCards.Add(card);
        return card;
    }

    /// <summary>The company stands on the edge of the sheets, half at each side of the title.</summary>
    public void ShowCompany(IReadOnlyList<int> team)
    {
        for (int i = 0; i < team.Count; i++)
        {
            MyUnitSprite figure = new() { Name = $"figure {i}", Pivot = Pivot.Bottom, Scale = FigureScale };
            figure.Setup(team[i], isImgID: false);
            int half = (team.Count + 1) / 2, fromEdge = i < half ? i : team.Count - 1 - i;
            figure.Position = new Vector2((i < half ? -1 : 1) * (FigureEdge - fromEdge * FigureStep), -4);
            figures.Children.Add(figure);
        }
    }

    /// <summary>Everything that was found comes flying from the field.</summary>
    public void BringDrops()
    {
        float delay = 0;
        foreach (GoodsFrame card in drops.Object.Children.Select(static child => child.Get<GoodsFrame>()).OfType<GoodsFrame>())
        {
            Vector2 home = card.Position;
            (card.Position, card.Scale, card.Alpha) = (home + new Vector2(From, From), 1.6f, 0);
            card.FadeTo(1, Flight / 2).With(Ease.OutCubic, delay);
            card.ScaleTo(1, Flight).With(Ease.OutBack, delay);
            card.MoveTo(home, Flight).With(Ease.OutCubic, delay);
            delay += Stagger;
        }
    }
}

/// <summary>What one unit has learned: the bar fills, runs over, and with each time the level rises.</summary>
public sealed class UIAddExpCard : Widget
{
    private readonly GoodsFrame unitThumb;
    private readonly Label nameLabel, LV, ShowAddExpLabel;
    private readonly ChangeBar ExpBar;
    private readonly Ribbon LevelUP;

    public UIAddExpCard()
    {
        Children.Add(unitThumb = new GoodsFrame { Name = "face", Width = 64, Height = 64 });
        Children.Add(nameLabel = new Label { Name = "name", Style = Lettering.Button.At(20).In(Palette.Paper), Pivot = Pivot.Left });
        Children.Add(LV = new Label { Name = "level", Style = Lettering.Strong.In(Palette.Brass), Pivot = Pivot.Right });
        Children.Add(ExpBar = new ChangeBar { Name = "experience", Liquid = "gold", ChangeLiquid = "jade", Height = 14 });
        Children.Add(ShowAddExpLabel = new Label
        {
            Name = "gained", Style = Lettering.Number.At(17).In(Palette.Jade.Lighter(0.45f)), Pivot = Pivot.Right,
        });
        Children.Add(LevelUP = new Ribbon { Name = "level up", IsGold = true, Height = 26, Caption = "Result_levelUp" });
        LevelUP.Hide();
    }

    public void Setup(int unitID)
    {
        unitThumb.ShowGoods("unit", unitID);
        nameLabel.Text = Caption.GetUnitName(unitID);
    }

    /// <param name="level">Before the battle.</param>
    /// <param name="now">After it.</param>
    /// <param name="before">The share of the bar that was full.</param>
    /// <param name="after">The share that is full now.</param>
    public void SetExp(int exp, int level, int now, float before, float after)
    {
        ShowAddExpLabel.Text = exp > 0 ? string.Create(CultureInfo.InvariantCulture, $"+{exp:N0}") : "";
        LV.Text = now > level ? $"{Caption.Get("Level_short", $"{level}")}  >  {now}" : Caption.Get("Level_short", $"{level}");
        (ExpBar.Value, ExpBar.After) = (now > level ? 0 : before, after);
        LevelUP.SetShown(now > level);
    }

    protected override void Arrange()
    {
        float left = Box.Left + 82;
        unitThumb.Position = new Vector2(Box.Left + 36, Box.Center.Y);
        nameLabel.Position = new Vector2(left, Box.Center.Y + 15);
        LevelUP.Position = new Vector2(left + 196, Box.Center.Y + 15);
        LV.Position = new Vector2(Box.Right - 4, Box.Center.Y + 15);
        ExpBar.Width = Math.Max(1, Width - 160);
        ExpBar.Position = new Vector2(left + ExpBar.Width / 2, Box.Center.Y - 13);
        ShowAddExpLabel.Position = new Vector2(Box.Right - 4, Box.Center.Y - 13);
    }
}
