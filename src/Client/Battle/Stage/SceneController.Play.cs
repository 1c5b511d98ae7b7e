using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Stories;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Shows the events of a battle, one after the other.</summary>
public sealed partial class SceneController
{
    /// <summary>The number of units of which a new effect is said once.</summary>
    private const int LeastGroup = 3;

    private const float BetweenHits = 0.22f, BetweenHints = 0.4f, TimeForArrival = 0.8f, TimeForHelp = 1.6f;

    private readonly int[] shownMorale = new int[4];

    /// <summary>Whether the battle is opening. Many buffs start at once then, and a text for each would cover the others.</summary>
    private bool isOpening = true;

    /// <summary>The frame in which a turn was announced, as long as its beginning is shown.</summary>
    private int? announcedIn;

    /// <summary>The morale of a side, as shown.</summary>
    public int MoraleOf(GameState.Turn side) => shownMorale[(int)side];

    private IEnumerator Play(IReadOnlyList<Happening> news)
    {
        Actions.LookAhead(news);
        for (int i = 0; i < news.Count; i++)
        {
            Happening one = news[i];
            MakeHaste();
            if (one is Happening.Volley volley)
            {
                yield return Actions.Volley([.. news.Skip(i + 1).Take(volley.Things)]);
                i += volley.Things;
            }
            else if (one is Happening.Acted acted)
            {
                Speech.Hear(acted);
                yield return Actions.Begin(acted);
            }
            else if (Actions.IsRunning && ShowInAction(one) is { } shown)
            {
                yield return shown;
            }
            else
            {
                yield return Show(one);
            }
        }
        yield return Actions.End();
        Hud.Tell("");
        (isOpening, announcedIn) = (false, null);
    }

    /// <summary>Shows an event as part of the current action; null if it does not belong to the action.</summary>
    private IEnumerator? ShowInAction(Happening one)
    {
        switch (one)
        {
            case Happening.Struck struck:
                return Actions.Strike(struck);
            case Happening.Pushed pushed:
                return Actions.Push(pushed);
            case Happening.SongBegan song:
                return Actions.Sing(song);
            case Happening.ZoneLaid zone:
                return Actions.LayZone(zone);
            case Happening.Entered { How: Happening.Arrival.Called } entered:
                return Actions.Call(entered);
            case Happening.Strikes:
                return Actions.Resume();
            case Happening.GotBuff buff:
                Actions.Keep(buff, buff.Unit);
                return Pause(0);
            case Happening.Finished finished:
                Actions.Keep(finished);
                return Pause(0);
            case Happening.HealthChanged { Why: Happening.Cause.Price or Happening.Cause.Drain } or Happening.PassiveWorked
                or Happening.Fell or Happening.MoraleChanged or Happening.SupportOffered
                or Happening.SongEnded or Happening.ZoneEnded:
                Note(one);
                return Pause(0);
            default:
                return null;
        }
    }

    private IEnumerator Show(Happening one)
    {
        yield return Actions.End();
        switch (one)
        {
            case Happening.TurnBegan turn:
                yield return BeginTurn(turn);
                break;
            case Happening.Entered { How: not Happening.Arrival.AtStart } entered:
                yield return ShowArrival(entered);
                break;
            case Happening.Moved moved:
                yield return Walk(moved);
                break;
            case Happening.HealthChanged { Amount: not 0 }:
                Note(one);
                yield return Pause(BetweenHits);
                break;
            case Happening.PassiveWorked when isOpening:
                SystemSFX.Play("SFX/fx_skill_active2");
                Note(one);
                yield return Pause(BetweenHints);
                break;
            case Happening.Changed changed:
                yield return Actions.UnitChangeAction(changed);
                break;
            case Happening.CutIn news:
                yield return Announce(news);
                break;
            case Happening.Cheered cheer:
                yield return ShowCheer(cheer);
                break;
            case Happening.StoryDue story when TellsStories:
                yield return ShowAgain();
                yield return EventMode.Play(story.Story);
                break;
            default:
                Note(one);
                break;
        }
    }

    /// <summary>Shows events that happen together. What a whole group gets is said once, over its middle.</summary>
    internal void Note(IReadOnlyList<Happening> news)
    {
        foreach (Happening one in news)
        {
            if (one is not Happening.GotBuff { IsNew: true } buff || isOpening)
            {
                Note(one);
                continue;
            }
            Speech.Hear(one);
            int[] group = [.. news.OfType<Happening.GotBuff>().Where(other => other.IsNew && other.Buff == buff.Buff)
                .Select(static other => other.Unit)];
            if (group.Length < LeastGroup)
                SayBuff(buff.Unit, buff.Buff, Caption.GetBuffName(buff.Buff));
            else if (buff.Unit == group[0])
                SayBuff(MiddleOf(group), buff.Buff, Caption.Get("Battle_allGet", Caption.GetBuffName(buff.Buff)));
        }
    }

    /// <summary>The unit that stands nearest to all others.</summary>
    private int MiddleOf(int[] units) => units.MinBy(unit => FigureOf(unit) is { } figure
        ? units.Sum(other => FigureOf(other)?.Unit.Cell.ManhattanDistance(figure.Unit.Cell) ?? 0)
        : int.MaxValue);

    private void SayBuff(int unit, int buff, string words)
    {
        FigureOf(unit)?.Say(words, IsHarmful(buff) ? Palette.Coral.Lighter(0.35f) : Palette.Gleam);
        if (IsHarmful(buff))
            SFXVolumeTrigger.CheckAndPlaySFX(SystemSFX.GetSFX("SFX/Debuff"), Clock.RealTime);
    }

    /// <summary>Shows an event that takes no time.</summary>
    internal void Note(Happening one)
    {
        Speech.Hear(one);
        switch (one)
        {
            case Happening.GotBuff { IsNew: true } buff when !isOpening:
                SayBuff(buff.Unit, buff.Buff, Caption.GetBuffName(buff.Buff));
                break;
            case Happening.HealthChanged change when FigureOf(change.Unit) is { } figure:
                figure.Unit.HP = change.HP;
                figure.Say(
                    change.Amount.ToString("+0;-0", CultureInfo.InvariantCulture),
                    change.Amount > 0 ? Impact.Health : Impact.Harm);
                if (change.Why == Happening.Cause.Drain)
                    FX.Spark("FX/Skill/Heal4", figure.Object.Position);
                Refresh(figure);
                break;
            case Happening.SupportTaken gift when FigureOf(gift.Unit) is { } figure:
                FX.Spark("LinkSkill", figure.Object.Position);
                break;
            case Happening.PassiveWorked passive:
                ShowPassive(passive.Unit, passive.Passive);
                break;
            case Happening.SongBegan song:
                Actions.Song.Begin(song);
                break;
            case Happening.SongEnded:
                Actions.Song.End();
                PlayMusic(ShownTurn is GameState.Turn.Player or GameState.Turn.Guest ? OwnMusic : TheirMusic);
                break;
            case Happening.ChestFound chest:
                ShowChest(chest);
                break;
            case Happening.MoraleChanged morale:
                shownMorale[(int)morale.Side] = morale.Morale;
                Hud.ShowSpirit();
                break;
            case Happening.ZoneLaid zone:
                Zones.Lay(zone.Id, zone.Zone, zone.Middle, zone.Cells);
                break;
            case Happening.ZoneEnded zone:
                Zones.Remove(zone.Id);
                break;
            case Happening.Fell fell when figures.Remove(fell.Unit, out UnitFigure? body):
                (Hud as OrderHud)?.Forget(body.Unit);
                StartRoutine(Battle.IsLegion ? body.FlyOff() : body.Fall());
                break;
            case Happening.Finished finished when FigureOf(finished.Unit) is { } figure:
                figure.Unit.IsActived = finished.IsActived;
                Refresh(figure);
                break;
            case Happening.Seen look when FigureOf(look.Unit) is { } figure:
                if (figure.Unit.Cell != look.Cell)
                    figure.Object.Position = Field.PlaceOf(look.Cell);
                figure.Unit.Update(look);
                Refresh(figure);
                break;
        }
    }

    /// <summary>Shows the zones and the song of a resumed battle.</summary>
    private void ShowZonesAndSong()
    {
        foreach (GroundZones.GridBuff zone in Battle.Zones.All)
            Zones.Lay(zone.unitPlaceId, zone.Row.id, zone.Middle, zone.Cells);
        if (Battle.AliveTactics is { SongSKill: { } song, UseUnit: { } singer })
            Note(new Happening.SongBegan(singer.UniqueBattleFieldID, song.id, 1));
    }

    private IEnumerator BeginTurn(Happening.TurnBegan turn)
    {
        (ShownTurn, announcedIn) = (turn.Side, Clock.Frame);
        bool isOurs = turn.Side is GameState.Turn.Player or GameState.Turn.Guest;
        // Their turn behind the curtain is over before its music has begun.
        if (!Actions.Song.IsPlaying && (isOurs || !skipAITurn))
            PlayMusic(isOurs ? OwnMusic : TheirMusic);
        OrderHud? hud = Hud as OrderHud;
        hud?.ShowActions();
        if (turn.Side == GameState.Turn.Player)
            yield return ShowAgain();
        // Legion battles run by themselves, so their turns are not announced. Of several players, each is told when their own comes.
        bool isTold = hud is not null && (Shared is null || turn.Side != GameState.Turn.Player);
        Input.Expect(isTold && turn.Side == GameState.Turn.Player);
        if (!isTold)
            Hud.ShowTurn(turn.Turn);
        else if (!skipAITurn)
            yield return hud!.Announce(turn.Side, turn.Turn);
    }

    internal void Refresh(UnitFigure figure)
    {
        figure.Refresh();
        Hud.Refresh(figure.Unit);
    }

    /// <summary>Briefly shows that a passive skill took effect; 0 for none.</summary>
    internal void ShowPassive(int unit, int passive)
    {
        if (passive > 0 && UnitOf(unit) is { } owner)
            Hud.Hints.Show(owner.UnitID, LookOf(unit), passive, owner.GetFaction() == Faction.Enemy);
    }

    /// <summary>The room that the floating words and numbers take.</summary>
    internal IEnumerable<Box> WordsInTheAir => FloatingWords.In(signs.Object).Select(FloatingWords.RoomOf);

    /// <summary>Shows or hides the panels and texts over the units.</summary>
    internal void SetUnitPanelVisbility(bool isShown) => signs.SetShown(isShown);

    private bool IsHarmful(int buff) => Battle.Rules.Tables.GetBuff(buff)?.effectType == Buff.EffectType.debuff;

    private static IEnumerator Pause(float seconds)
    {
        if (seconds > 0)
            yield return Wait.Seconds(seconds);
    }

    private IEnumerator ShowArrival(Happening.Entered entered)
    {
        if (Appear(entered) is not { } figure)
            yield break;
        View.LookAt(figure.Object.Position);
        string lender = Hud.LenderOf(figure.Unit);
        Hud.Tell(lender == ""
            ? Caption.Get("Battle_joins", Hud.NameOf(entered.Unit))
            : Caption.Get("Battle_joinsFor", Hud.NameOf(entered.Unit), lender));
        figure.Arrive();
        SystemSFX.Play("SFX/System/tip");
        Speech.Hear(entered);
        // The line can be read at any speed, but neither skipped turns wait for it, nor whoever has pressed the announcement away.
        yield return AnyPress.OrAfter(
            isCovered ? 0 : (lender == "" ? TimeForArrival : TimeForHelp) * Clock.Scale, since: announcedIn);
        Hud.Tell("");
        MarkGoals();
    }

    /// <summary>Shows a unit walking, unless the player's input has already moved it there.</summary>
    private IEnumerator Walk(Happening.Moved moved)
    {
        if (FigureOf(moved.Unit) is not { } figure || figure.Unit.Cell == moved.Way[^1])
            yield break;
        View.LookAt(Field.PlaceOf(moved.Way[^1]));
        figure.Unit.Cell = moved.Way[^1];
        yield return figure.Walk(moved.Way, Figures);
    }

    /// <summary>Replaces a unit's figure with its other form.</summary>
    internal UnitFigure? Change(UnitFigure figure, Happening.Changed changed)
    {
        figures.Remove(changed.Unit);
        (SeenUnit unit, float facing) = (figure.Unit, figure.Object.EulerAngles.Y);
        figure.Vanish();
        (unit.UnitID, unit.HP, unit.MaxHP) = (changed.Kind, changed.HP, changed.MaxHP);
        return Appear(unit, facing);
    }
}
