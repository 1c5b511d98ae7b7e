using System.Globalization;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>
/// The result of a won battle: what was found and done on a sheet, and below it the company with its experience. Everything appears one
/// after the other; a press or Space shows all at once, and the next one leaves the page.
/// </summary>
public sealed partial class UIBattleResult : Panel
{
    private const float Stagger = 0.12f, Flight = 0.4f, From = 320, CountTime = 0.8f, BarTime = 0.8f, MostBars = 3, TickTime = 0.07f;
    private const int MostDrops = 6, MostSmallDrops = 8;

    /// <summary>The room for a story about the battle.</summary>
    public const float StoryWidth = 560, StoryHeight = 206;

    private bool isHurried, isDone;
    private float ticked;

    public UIBattleResult(BattleGains gains)
    {
        Build();
        note.Text = gains.InShort();
        expCards = [.. gains.Company.Select(static lesson => new UIAddExpCard(lesson) { Name = $"unit {lesson.Unit}" })];
        // What somebody has gained stands before all figures, which overlap where many have come.
        company.Children.Add([.. expCards.Select(static card => card.Photo), .. expCards]);
        LineUp(0, SheetWidth);
        ShowProgress(gains.Area?.Before ?? 0, gains.Area?.Before ?? 0);
        progressRewardDesc.Text = gains.Area?.Promise ?? "";
        foreach (Widget part in (Widget[])[areaRule, progressRateBar, progressRateLabel])
            part.SetShown(gains.Area is not null);
        earned.SetShown(gains.Bonuses.Count > 0);
        Gains = gains;
    }

    public BattleGains Gains { get; }

    /// <summary>The caption and the action of the gold key at the end; by default it leads home.</summary>
    public (string Caption, Action Go)? Next { get; init; }

    public Action? Again { get; init; }

    public required Action Home { get; init; }

    /// <summary>The caption of the key that leads home.</summary>
    public string HomeCaption { get; init; } = "Battle_goHome";

    /// <summary>The seconds after which the page leads on by itself; null to wait for the player.</summary>
    public float? Stays { get; init; }

    /// <summary>More about the battle, at the right of the company.</summary>
    public Widget Story
    {
        init
        {
            LineUp(-SheetWidth / 4, SheetWidth / 2);
            Children.Add(new LacquerPanel
            {
                Name = "course", Width = SheetWidth / 2 - 6, Height = UIAddExpCard.High, Children = { value },
                Position = new Vector2(SheetWidth / 4 + 3, CompanyFoot + UIAddExpCard.High / 2),
            });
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
        if (Keys.WentDown(Key.Space) && KeyFocus.IsCoveredBy(Object) && !(isDone && Pointer.AreKeysResting))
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
        Helper?.Invite(inviteButton.Hide);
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
        foreach (BattleGains.Find find in Gains.Finds.Where(static find => find.Goods.Kind == GoodsKind.Unit))
            yield return Welcome(find.Goods.Id);
        for (int i = 0; i < Gains.Bonuses.Count; i++)
        {
            AddBonus(Gains.Bonuses[i], i);
            yield return Pause(2 * Stagger);
        }
        if (Gains.Area is { } area && area.After > area.Before)
            yield return Run(BarTime, part => ShowProgress(area.Before, area.Before + (area.After - area.Before) * part));
        yield return Learn();
        isDone = true;
        // Whoever clicks on has not seen yet what was found.
        if (isHurried)
            Pointer.RestWhileGoingOn();
        hurry.Hide();
        continueButton.Caption = Next?.Caption ?? HomeCaption;
        againButton.SetShown(Again is not null);
        homeButton.SetShown(Next is not null);
        helper.SetShown(Helper is not null);
        helperName.Text = Caption.Get("Result_ally", Helper?.Name ?? "");
        if (Stays is not { } rest)
            yield break;
        yield return Wait.RealSeconds(rest);
        GoOn();
    }

    /// <summary>Fills the experience bars of all units at the same time.</summary>
    private IEnumerator Learn()
    {
        // Only the last wave teaches anything.
        if (Gains is { Wave: null, Company.Count: > 0 } && Gains.Company.All(static one => one.Experience == 0))
            note.Text += "   " + Caption.Get("NoExpGain_Hint");
        float most = Gains.Company.Select(static one => one.After - one.Before).DefaultIfEmpty(0).Max();
        yield return Run(most > 0 ? BarTime * Math.Clamp(most, 1, MostBars) : 0, part =>
        {
            foreach (UIAddExpCard card in expCards)
                card.Learn(part);
        });
        if (Gains.CountOil() is > 0 and int oil)
            note.Text += "   " + Caption.Get("Level_oil", $"{oil}");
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
        string news = Caption.Get(Gains.Companions.GetValueOrDefault(unit, "Result_joins"), "1");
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
        float size = (isRich ? MostDrops / (float)inRow : 1) * DropSize;
        Vector2 home = isRich ? new(place % inRow * CardStep * size / DropSize - 8, place < inRow ? 14 : -50) : new(place * CardStep, 0);
        GoodsIcon card = new() { Name = $"reward {place + 1}", IsChosen = find.IsSpecial, Position = home, Scale = size };
        card.Setup(find.Goods, pendant: null);
        card.Count = find.Goods.Amount > 1 ? $"x{find.Goods.Amount}" : "";
        if (!isRich)
        {
            card.Children.Add(new Label
            {
                Text = find.Goods.Name, Style = Lettering.Small,
                Width = CardStep / DropSize - 8, Height = 42, Wraps = true, Align = new Vector2(0.5f, 1), Position = new Vector2(0, -57),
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

    private void AddBonus(Goal bonus, int place)
    {
        float step = Math.Min(27, BonusRoom / Gains.Bonuses.Count);
        bonuses.Children.Add(new ConditionRow
        {
            Width = Half, Text = bonus.Text, Gain = bonus.Gain, Met = bonus.Met, Position = new Vector2(0, -place * step),
        });
        if (bonus.Met == Met.Yes && !isHurried)
            SystemSFX.Play("SFX/System/tip");
    }

    private void ShowProgress(float before, float after)
    {
        (progressRateBar.Value, progressRateBar.After) = (before, after);
        progressRateLabel.Text = after.ToString("0%", CultureInfo.InvariantCulture);
    }

    /// <summary>Lets the company stand side by side.</summary>
    private void LineUp(float middle, float room)
    {
        float step = Math.Min(UIAddExpCard.Wide, room / Math.Max(1, expCards.Length));
        foreach ((int place, UIAddExpCard card) in expCards.Index())
        {
            (card.Width, card.Position) = (step - 8, new Vector2(middle + (place - (expCards.Length - 1) / 2f) * step, 0));
            card.Photo.Position = card.Position + new Vector2(0, card.Shoulders);
        }
    }
}

/// <summary>
/// A unit after a victory, and the experience that it has gained. Each time the bar is full, the level rises.
/// </summary>
public sealed class UIAddExpCard : Widget
{
    public const float Wide = 300, High = 246;

    private const float Figure = 196, Sinks = 10, Border = 14, RibbonRises = 0.15f, RibbonFrom = 26, Narrow = 180, GainRoom = 74;

    private readonly BattleGains.Lesson lesson;
    private readonly Label nameLabel, LV, ShowAddExpLabel;
    private readonly GlassBar ExpBar;
    private readonly Ribbon LevelUP;
    private int Level;

    public UIAddExpCard(BattleGains.Lesson lesson)
    {
        (this.lesson, Level, Pivot) = (lesson, (int)lesson.Before, Pivot.Bottom);
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Button.At(20).In(Palette.Paper), Text = Caption.GetUnitName(lesson.Unit),
            Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
        });
        Children.Add(LV = new Label { Name = "level", Style = Lettering.Strong.In(Palette.Brass), Pivot = Pivot.Right });
        Children.Add(ExpBar = new GlassBar { Name = "experience", Liquid = Liquid.Gold, ChangeLiquid = Liquid.Jade, Height = 14 });
        Children.Add(ShowAddExpLabel = new Label
        {
            Name = "gained", Style = Lettering.Number.At(17).In(Palette.Jade.Lighter(0.45f)).Outlined(1.6f), Pivot = Pivot.Right,
        });
        Children.Add(LevelUP = new Ribbon { Name = "level up", IsGold = true, Height = 28, Caption = "Result_levelUp" });
        LevelUP.Hide();
        Height = High;
        GoodsPictures.ShowPhoto(this, lesson.Unit, owner: null, found => Photo.Texture = found);
        Learn(0);
    }

    /// <summary>The figure, which stands behind the signs of all cards.</summary>
    public Picture Photo { get; } = new() { Name = "figure", Width = Figure, Height = Figure, Pivot = Pivot.Bottom };

    /// <summary>The height at which the figure ends, behind the upper edge of the sign.</summary>
    public float Shoulders => Sign - Sinks;

    /// <summary>The height of the sign with the name.</summary>
    private float Sign => Width < Narrow ? 82 : 70;

    /// <param name="part">The part of the experience to show, from 0 to 1.</param>
    public void Learn(float part)
    {
        float now = lesson.Before + (lesson.After - lesson.Before) * part;
        // Whoever can't learn any more has a full bar.
        bool isFull = lesson.IsGrown && now >= lesson.After;
        float from = (int)now > (int)lesson.Before ? 0 : isFull && lesson.Experience == 0 ? 1 : lesson.Before - (int)lesson.Before;
        (ExpBar.Value, ExpBar.After) = (from, isFull ? 1 : now - (int)now);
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

    private Vector2 RibbonPlace => new(Box.Center.X, Box.Bottom + Sign + 8);

    protected override void Paint(Pen pen) => pen.Sprite("panel.night", Box.TakeBottom(Sign));

    protected override void Arrange()
    {
        if (LevelUP is null)
            return;
        LevelUP.Position = RibbonPlace;
        if (Width < Narrow)
        {
            StackUp();
            return;
        }
        float left = Box.Left + Border, right = Box.Right - Border, up = Box.Bottom + Sign / 2 + 13, down = Box.Bottom + Sign / 2 - 14;
        (nameLabel.Width, nameLabel.Position) = (Math.Max(1, right - left - LV.Width - 6), new Vector2(left, up));
        LV.Position = new Vector2(right, up);
        ExpBar.Width = Math.Max(1, right - left - GainRoom);
        ExpBar.Position = new Vector2(left + ExpBar.Width / 2, down);
        ShowAddExpLabel.Position = new Vector2(right, down);
    }

    /// <summary>Six commanders leave no room for two things in a row. What they have gained stands above their sign.</summary>
    private void StackUp()
    {
        float left = Box.Left + Border / 2, right = Box.Right - Border / 2;
        (nameLabel.Width, nameLabel.Position) = (right - left, new Vector2(left, Box.Bottom + 62));
        LV.Position = new Vector2(right, Box.Bottom + 37);
        (ExpBar.Width, ExpBar.Position) = (right - left, new Vector2(Box.Center.X, Box.Bottom + 15));
        ShowAddExpLabel.Position = new Vector2(right, Box.Bottom + Sign + 36);
        LevelUP.Width = Width + 8;
    }
}
