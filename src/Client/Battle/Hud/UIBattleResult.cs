using System.Globalization;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>
/// The result of a won battle: rewards at the left, experience at the right. They appear one after the other; a press or Space shows all at
/// once, and the next one leaves the page.
/// </summary>
public sealed partial class UIBattleResult : Panel
{
    private const float Stagger = 0.12f, Flight = 0.4f, From = 320, FigureEdge = 550, FigureStep = 96, CountTime = 0.8f, BarTime = 0.8f,
        MostBars = 3, TickTime = 0.07f, StoryY = -104, StoryTop = 172, HalfInside = 260, FigureRoom = 250;
    private const int MostDrops = 6, MostSmallDrops = 8;

    /// <summary>The room for a story about the battle.</summary>
    public const float StoryWidth = Inside, StoryHeight = 190;

    private bool isHurried, isDone;
    private float ticked;

    public UIBattleResult(BattleGains gains)
    {
        Build();
        note.Text = Caption.Get(gains.IsUnhurt ? "Result_noteUnhurt" : "Result_note", gains.Stage, $"{gains.Turns}");
        ShowCompany([.. gains.Company.Select(static one => one.Unit)]);
        foreach ((BattleGains.Lesson lesson, int place) in gains.Company.Select(static (lesson, place) => (lesson, place)))
            AddUnit(lesson, place, gains.Company.Count);
        ShowProgress(gains.Area?.Before ?? 0, gains.Area?.Before ?? 0);
        progressRewardDesc.Text = gains.Area?.Promise ?? "";
        foreach (Widget part in (Widget[])[areaRule, progressRateBar, progressRateLabel])
            part.SetShown(gains.Area is not null);
        Gains = gains;
    }

    public BattleGains Gains { get; }

    /// <summary>The caption and the action of the gold key at the end; by default it leads home.</summary>
    public (string Caption, Action Go)? Next { get; init; }

    public Action? Again { get; init; }

    public required Action Home { get; init; }

    /// <summary>The caption of the key that leads home.</summary>
    public string HomeCaption { get; init; } = "Battle_goHome";

    /// <summary>More about the battle, below the company. More than two units then stand side by side.</summary>
    public Widget Story
    {
        init
        {
            int lines = (expCards.Count + 1) / 2;
            for (int i = 0; i < expCards.Count && lines > 1; i++)
            {
                float line = StoryTop / lines;
                (expCards[i].Width, expCards[i].Height) = (HalfInside, line - 6);
                expCards[i].Position = new Vector2((i % 2 - 0.5f) * (Inside - HalfInside), (Row - line) / 2 - i / 2 * line);
            }
            value.Position = new Vector2(0, StoryY);
            learned.Children.Add(value);
        }
    }

    /// <summary>
    /// The stranger whose unit helped, and the action that sends a friend request; it calls back once the request is sent.
    /// </summary>
    public (string Name, Action<Action> Invite)? Helper { get; set; }

    protected override void OnStarted()
    {
        base.OnStarted();
        StartRoutine(Arrive());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Keys.WentDown(Key.Space) && MessageBox.instance is not { showing: true })
            GoOn();
    }

    /// <summary>Shows everything at the first press, and leaves the page at the second.</summary>
    private void GoOn()
    {
        if (!isDone)
            isHurried = true;
        else
            (Next?.Go ?? Home)();
    }

    private void Invite()
    {
        ButtonSFX.Ok();
        Helper?.Invite(() =>
        {
            inviteButton.Hide();
            helperName.Text = Caption.Get("Result_allyAsked", Helper?.Name ?? "");
        });
    }

    private IEnumerator Arrive()
    {
        Alpha = 0;
        this.FadeTo(1, 0.3f);
        yield return Pause(0.6f);
        yield return Run(Gains.Gold > 0 ? CountTime : 0, part => gold.Amount = (int)(Gains.Gold * part));
        for (int i = 0; i < Gains.Finds.Count; i++)
        {
            BringDrop(Gains.Finds[i], i);
            yield return Pause(Stagger);
        }
        foreach (BattleGains.Find find in Gains.Finds.Where(static find => find.Goods.type == "unit"))
            yield return Welcome(find.Goods.value);
        foreach (Goal bonus in Gains.Bonuses)
        {
            AddBonus(bonus);
            yield return Pause(2 * Stagger);
        }
        if (Gains.Area is { } area && area.After > area.Before)
            yield return Run(BarTime, part => ShowProgress(area.Before, area.Before + (area.After - area.Before) * part));
        yield return Learn();
        isDone = true;
        hurry.Hide();
        continueButton.Caption = Next?.Caption ?? HomeCaption;
        againButton.SetShown(Again is not null);
        homeButton.SetShown(Next is not null);
        helper.SetShown(Helper is not null);
        helperName.Text = Caption.Get("Result_ally", Helper?.Name ?? "");
    }

    /// <summary>Fills the experience bars of all units at the same time.</summary>
    private IEnumerator Learn()
    {
        expBonusDesc.Text = Caption.Get(Gains.Company.All(static one => one.Experience == 0) ? "NoExpGain_Hint" : "Result_learned");
        float most = Gains.Company.Select(static one => one.After - one.Before).DefaultIfEmpty(0).Max();
        yield return Run(most > 0 ? BarTime * Math.Clamp(most, 1, MostBars) : 0, part =>
        {
            foreach (UIAddExpCard card in expCards)
                card.Learn(part);
        });
    }

    /// <summary>Animates a value from 0 to 1, with a soft ticking.</summary>
    private IEnumerator Run(float seconds, Action<float> show)
    {
        for (float passed = 0f; passed < seconds && !isHurried; passed += Clock.RealDelta)
        {
            show(1 - MathF.Pow(1 - passed / seconds, 3));
            if ((ticked += Clock.RealDelta) > TickTime)
            {
                ticked = 0;
                SystemSFX.Play("SFX/System/add");
            }
            yield return null;
        }
        show(1);
    }

    private IEnumerator Pause(float seconds)
    {
        for (float passed = 0f; passed < seconds && !isHurried; passed += Clock.RealDelta)
            yield return null;
    }

    /// <summary>Shows a unit that has joined, or has come once more, with a cut-in of its own.</summary>
    private IEnumerator Welcome(int unit)
    {
        if (isHurried)
            yield break;
        UnitCutScene greeting = new() { Name = "newcomer" };
        Children.Add(greeting);
        string news = Gains.Known.Contains(unit) ? Caption.Get("Reward_limit", "1") : Caption.Get("Result_joins");
        greeting.Setup(unit, null, Caption.GetUnitName(unit), news);
        SystemSFX.Play("SFX/System/bell");
        StartRoutine("newcomer", greeting.Play());
        yield return Pause(UnitCutScene.PlayTime);
        greeting.Destroy();
    }

    /// <summary>Shows a reward flying in from the field.</summary>
    private void BringDrop(BattleGains.Find find, int place)
    {
        // Many rewards, as after several waves, need two rows without names.
        (bool isRich, int inRow) = (Gains.Finds.Count > MostDrops, Math.Max(MostSmallDrops, (Gains.Finds.Count + 1) / 2));
        float size = isRich ? MostDrops / (float)inRow : 1;
        Vector2 home = isRich ? new(place % inRow * CardStep * size - 8, place < inRow ? 8 : -46) : new(place * CardStep, 0);
        GoodsFrame card = new()
        {
            Name = $"reward {place + 1}", IsChosen = find.IsSpecial, Position = home, Scale = size, Touchable = true,
            Parts = { new Explains(() => GoodsDetails.Of(find.Goods.type ?? "", find.Goods.value)) },
        };
        card.ShowGoods(find.Goods.type ?? "", find.Goods.value, find.Goods.amount > 1 ? $"x{find.Goods.amount}" : "");
        if (!isRich)
        {
            card.Children.Add(new Label
            {
                Text = ClientData.instance.GetAnyName(find.Goods.type ?? "", find.Goods.value), Style = Lettering.Small,
                Width = CardStep - 2, Height = 36, Wraps = true, Align = new Vector2(0.5f, 1), Position = new Vector2(0, -56),
            });
        }
        drops.Children.Add(card);
        if (isHurried)
            return;
        SystemSFX.Play(find.IsSpecial ? "SFX/System/bell" : "SFX/System/tip");
        (card.Position, card.Scale, card.Alpha) = (home + new Vector2(From, From), 1.6f * size, 0);
        card.FadeTo(1, Flight / 2).With(Ease.OutCubic);
        card.ScaleTo(size, Flight).With(Ease.OutBack);
        card.MoveTo(home, Flight).With(Ease.OutCubic);
    }

    private void AddBonus(Goal bonus)
    {
        int place = bonuses.Object.Children.Count;
        bonuses.Children.Add(new ConditionRow
        {
            Width = Inside, Text = bonus.Text, Gain = bonus.Gain, Met = bonus.Met, Position = new Vector2(0, -place * 32),
        });
        if (bonus.Met == Met.Yes && !isHurried)
            SystemSFX.Play("SFX/System/tip");
    }

    private void ShowProgress(float before, float after)
    {
        (progressRateBar.Value, progressRateBar.After) = (before, after);
        progressRateLabel.Text = after.ToString("0%", CultureInfo.InvariantCulture);
    }

    private void AddUnit(BattleGains.Lesson lesson, int place, int count)
    {
        float row = Math.Min(Row, CompanyRoom / count);
        UIAddExpCard card = new(lesson)
        {
            Name = $"unit {lesson.Unit}", Width = Inside, Height = row - 6, Position = new Vector2(0, -place * row),
        };
        company.Children.Add(card);
        expCards.Add(card);
    }

    /// <summary>Shows the team on the upper edge of the sheets, one half at each side of the title.</summary>
    private void ShowCompany(IReadOnlyList<int> team)
    {
        for (int i = 0; i < team.Count; i++)
        {
            MyUnitSprite figure = new() { Name = $"figure {i}", Pivot = Pivot.Bottom, Scale = FigureScale };
            figure.Setup(team[i], isImgID: false, ClientData.instance.AvatarData);
            int half = (team.Count + 1) / 2, fromEdge = i < half ? i : team.Count - 1 - i;
            float step = Math.Min(FigureStep, FigureRoom / half);
            figure.Position = new Vector2((i < half ? -1 : 1) * (FigureEdge - fromEdge * step), -4);
            figures.Children.Add(figure);
        }
    }
}

/// <summary>The experience that a unit has gained. Each time the bar is full, the level rises.</summary>
public sealed class UIAddExpCard : Widget
{
    private const float RibbonRises = 0.15f, RibbonFrom = 26;

    private readonly BattleGains.Lesson lesson;
    private readonly GoodsFrame unitThumb;
    private readonly Label nameLabel, LV, ShowAddExpLabel;
    private readonly ChangeBar ExpBar;
    private readonly Ribbon LevelUP;
    private int Level;

    public UIAddExpCard(BattleGains.Lesson lesson)
    {
        (this.lesson, Level) = (lesson, (int)lesson.Before);
        Children.Add(unitThumb = new GoodsFrame { Name = "face", Width = 64, Height = 64 });
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Button.At(20).In(Palette.Paper), Text = Caption.GetUnitName(lesson.Unit), Pivot = Pivot.Left,
        });
        Children.Add(LV = new Label { Name = "level", Style = Lettering.Strong.In(Palette.Brass), Pivot = Pivot.Right });
        Children.Add(ExpBar = new ChangeBar { Name = "experience", Liquid = "gold", ChangeLiquid = "jade", Height = 14 });
        Children.Add(ShowAddExpLabel = new Label
        {
            Name = "gained", Style = Lettering.Number.At(17).In(Palette.Jade.Lighter(0.45f)), Pivot = Pivot.Right,
        });
        Children.Add(LevelUP = new Ribbon { Name = "level up", IsGold = true, Height = 26, Caption = "Result_levelUp" });
        LevelUP.Hide();
        unitThumb.ShowGoods("unit", lesson.Unit);
        Learn(0);
    }

    /// <param name="part">The part of the experience to show, from 0 to 1.</param>
    public void Learn(float part)
    {
        float now = lesson.Before + (lesson.After - lesson.Before) * part;
        float from = (int)now > (int)lesson.Before ? 0 : lesson.Before - (int)lesson.Before;
        (ExpBar.Value, ExpBar.After) = (from, now - (int)now);
        ShowAddExpLabel.Text = lesson.Experience > 0 && part > 0
            ? $"+{lesson.Experience * part:N0}"
            : "";
        LV.Text = Caption.Get("Level_short", $"{(int)now}");
        if ((int)now > Level)
            RiseLevel((int)now);
    }

    private void RiseLevel(int level)
    {
        Level = level;
        SystemSFX.Play("SFX/System/ok");
        LevelUP.Show();
        (LevelUP.Alpha, Vector2 home) = (0, RibbonPlace);
        LevelUP.Position = home - new Vector2(0, RibbonFrom);
        LevelUP.FadeTo(1, RibbonRises);
        LevelUP.MoveTo(home, RibbonRises).With(Ease.OutBack);
    }

    /// <summary>Beside the name, or over the bar of a narrow card.</summary>
    private Vector2 RibbonPlace => Width > 400
        ? new(Box.Left + 278, Box.Center.Y + 15)
        : new(ExpBar.Position.X, ExpBar.Position.Y);

    protected override void Arrange()
    {
        float face = Math.Min(1, Height / unitThumb.Height), left = Box.Left + 18 + unitThumb.Width * face;
        float up = Math.Min(15, Height * 0.28f), down = Math.Min(13, Height * 0.28f);
        unitThumb.Scale = face;
        unitThumb.Position = new Vector2(Box.Left + 4 + unitThumb.Width * face / 2, Box.Center.Y);
        nameLabel.Position = new Vector2(left, Box.Center.Y + up);
        LV.Position = new Vector2(Box.Right - 4, Box.Center.Y + up);
        ExpBar.Width = Math.Max(1, Box.Right - left - 78);
        ExpBar.Position = new Vector2(left + ExpBar.Width / 2, Box.Center.Y - down);
        ShowAddExpLabel.Position = new Vector2(Box.Right - 4, Box.Center.Y - down);
        LevelUP.Position = RibbonPlace;
    }
}
