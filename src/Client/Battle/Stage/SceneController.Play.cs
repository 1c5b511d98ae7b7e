using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Plays what happened, one thing after the other.</summary>
public sealed partial class SceneController
{
    private const float BetweenHits = 0.22f, BeforeHit = 0.42f, TimeOfShot = 0.12f;

    private static readonly Vector3 ChestHigh = new(0, 0.55f, 0);

    private readonly int[] shownMorale = new int[4];

    /// <summary>Hangs over the singer as long as the song lasts.</summary>
    private Effect? songEffect;

    /// <summary>Everybody gets something at once before the first turn; single words over each head would only cover each other.</summary>
    private bool isOpening = true;

    private IEnumerator Play(IReadOnlyList<Happening> news)
    {
        foreach (var one in news)
        {
            Speech.Hear(one);
            yield return Show(one);
        }

        Hud.Tell("");
        isOpening = false;
    }

    private IEnumerator Show(Happening one)
    {
        switch (one)
        {
            case Happening.TurnBegan turn:
                return BeginTurn(turn);
            case Happening.Entered { How: not Happening.Arrival.AtStart } entered:
                return ShowArrival(entered);
            case Happening.Moved moved:
                return Walk(moved);
            case Happening.Acted acted:
                return Act(acted);
            case Happening.Struck struck:
                return Strike(struck);
            case Happening.Pushed pushed when FigureOf(pushed.Unit) is { } figure:
                figure.Unit.Cell = pushed.Cell;
                return figure.Slide();
            case Happening.HealthChanged change when FigureOf(change.Unit) is { } figure && change.Amount != 0:
                figure.Unit.HP = change.HP;
                figure.Say(change.Amount.ToString("+0;-0", CultureInfo.InvariantCulture), change.Amount > 0 ? Palette.Jade : Palette.Paper);
                Refresh(figure);
                return Pause(BetweenHits);
            case Happening.PassiveWorked passive when isOpening && FigureOf(passive.Unit) is { } figure:
                return ShowPassiveSkill(figure, passive.Passive);
            case Happening.Changed changed when FigureOf(changed.Unit) is { } figure:
                return Change(figure, changed);
            case Happening.CutIn news:
                return Announce(news);
            case Happening.StoryDue story:
                return RunEventAsyc(story.Story);
            default:
                Note(one);
                return Pause(0);
        }
    }

    /// <summary>Shows what takes no time.</summary>
    private void Note(Happening one)
    {
        switch (one)
        {
            case Happening.GotBuff { IsNew: true } buff when !isOpening:
                FigureOf(buff.Unit)?.Say(Caption.Get($"Buff_Name_{buff.Buff}"), Palette.Gleam);
                break;
            case Happening.SongBegan song when FigureOf(song.Unit) is { } singer:
                songEffect = Spark(Battle.Rules.Tables.GetSkill(song.Skill)?.GetSongFX(1) ?? "", singer.Object.Position)?.Get<Effect>();
                break;
            case Happening.ChestFound chest:
                ShowChest(chest);
                break;
            case Happening.MoraleChanged morale:
                shownMorale[(int)morale.Side] = morale.Morale;
                break;
            case Happening.SongEnded:
                songEffect?.StopGiving();
                break;
            case Happening.ZoneLaid zone:
                zones.Lay(zone.Id, zone.Zone, zone.Middle, zone.Cells);
                break;
            case Happening.ZoneEnded zone:
                zones.Remove(zone.Id);
                break;
            case Happening.Fell fell when figures.Remove(fell.Unit, out var body):
                Spark("FX/Dead", body.Object.Position + new Vector3(0, 0.1f, 0));
                StartRoutine(body.Fall());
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

    /// <summary>What lies and sounds on the field of a battle that is shown from its middle on.</summary>
    private void ShowZonesAndSong()
    {
        foreach (var zone in Battle.Zones.All)
            zones.Lay(zone.unitPlaceId, zone.Row.id, zone.Middle, zone.Cells);
        if (Battle.AliveTactics is { SongSKill: { } song, UseUnit: { } singer })
            Note(new Happening.SongBegan(singer.UniqueBattleFieldID, song.id, 1));
    }

    private IEnumerator BeginTurn(Happening.TurnBegan turn)
    {
        ShownTurn = turn.Side;
        PlayMusic(turn.Side is GameState.Turn.Player or GameState.Turn.Guest ? OwnMusic : TheirMusic);
        Hud.ShowActions();
        return Hud.Announce(turn.Side, turn.Turn);
    }

    private void Refresh(UnitFigure figure)
    {
        figure.Refresh();
        Hud.Refresh(figure.Unit);
    }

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
        Hud.Tell(Caption.Get("Battle_joins", Caption.GetUnitName(entered.Kind)));
        figure.Arrive();
        yield return Wait.Seconds(0.7f);
        Hud.Tell("");
        MarkGoals();
    }

    private IEnumerator ShowPassiveSkill(UnitFigure figure, int passive)
    {
        View.LookAt(figure.Object.Position);
        Hud.Tell(Caption.Get("Battle_deed", Caption.GetUnitName(figure.Unit.UnitID), Battle.Rules.Tables.GetPassive(passive)?.name ?? ""));
        yield return Wait.Seconds(0.9f);
        Hud.Tell("");
    }

    /// <summary>Whoever the player has led there already stays.</summary>
    private IEnumerator Walk(Happening.Moved moved)
    {
        if (FigureOf(moved.Unit) is not { } figure || figure.Unit.Cell == moved.Way[^1])
            yield break;
        View.LookAt(Field.PlaceOf(moved.Way[^1]));
        figure.Unit.Cell = moved.Way[^1];
        yield return figure.Walk(moved.Way);
    }

    private IEnumerator Change(UnitFigure figure, Happening.Changed changed)
    {
        figures.Remove(changed.Unit);
        var (unit, facing) = (figure.Unit, figure.Object.EulerAngles.Y);
        figure.Vanish();
        (unit.UnitID, unit.HP, unit.MaxHP) = (changed.Kind, changed.HP, changed.MaxHP);
        Appear(unit, facing)?.Arrive();
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Somebody raises a weapon; what it does comes with the next happenings.</summary>
    private IEnumerator Act(Happening.Acted acted)
    {
        if (Battle.Rules.Tables.GetSkill(acted.Skill) is not { } skill)
            yield break;
        View.LookAt(Field.PlaceOf(acted.Cell));
        var figure = FigureOf(acted.Unit);
        if (acted.As == Happening.Role.Own && figure is not null)
            Hud.Tell(Caption.Get("Battle_deed", Caption.GetUnitName(figure.Unit.UnitID), Caption.GetOr(skill.Name, skill.Name)));
        if (figure is not null)
        {
            figure.Face(Field.PlaceOf(acted.Cell));
            StartRoutine(figure.Act(skill.animName == "" ? "Atk_0" : skill.animName));
        }

        yield return Wait.Seconds(BeforeHit);
        if (figure is not null && skill.skillType is Skill.Type.Archery or Skill.Type.Alchemy)
            yield return Shoot(figure!.Unit.Cell, acted.Cell, isThrown: skill.skillType == Skill.Type.Alchemy);
        foreach (var cell in CellsWithEffect(acted, skill))
            Spark(skill.GetTargetFX(1), Field.PlaceOf(cell));
    }

    /// <summary>What comes over everybody whom a skill is meant for, or over its cell when nobody stands there.</summary>
    private IEnumerable<Point> CellsWithEffect(Happening.Acted acted, Skill skill)
    {
        var isOurs = FigureOf(acted.Unit)?.Unit.IsFoe == false;
        Point[] struck =
        [
            .. figures.Values.Where(other => skill.Has(other.Unit.IsFoe == isOurs ? Skill.Usage.Enemy : Skill.Usage.Teammate) && acted.Cells.Contains(other.Unit.Cell))
                .Select(static other => other.Unit.Cell),
        ];
        return struck.Length > 0 ? struck : [acted.Cell];
    }

    private IEnumerator Strike(Happening.Struck struck)
    {
        if (FigureOf(struck.Unit) is not { } figure)
            yield break;
        figure.Unit.HP = struck.HP;
        if (struck.Result == BattleResult.Heal)
        {
            figure.Say("+" + Number(struck.Damage), Palette.Jade);
        }
        else if (struck.Result is BattleResult.Flee or BattleResult.Block or BattleResult.NoDamage or BattleResult.Immune)
        {
            figure.Say(Caption.Get("BattleResult_" + struck.Result), Palette.Mist);
            StartRoutine(struck.Result == BattleResult.Flee ? figure.Act("Dodge") : figure.Block());
        }
        else
        {
            FigureOf(struck.By)?.SoundHit(struck.IsCritical);
            figure.Say(Number(struck.Damage) + (struck.IsCritical ? "!" : ""), struck.IsCritical ? Palette.Marigold : Palette.Paper);
            if (struck.HP > 0)
                StartRoutine(figure.Act("Wound"));
        }

        Spark(Battle.Rules.Tables.GetSkill(struck.Skill)?.GetHitFX(1) ?? "", figure.Object.Position + new Vector3(0, figure.Height / 2, 0));
        Refresh(figure);
        yield return Wait.Seconds(BetweenHits);
    }

    /// <summary>Lets an arrow or a flask fly to where it is meant to hit.</summary>
    private IEnumerator Shoot(Point from, Point target, bool isThrown)
    {
        if (Spark("FX/Shot", Field.PlaceOf(from) + ChestHigh) is not { } shot)
            yield break;
        var time = TimeOfShot * MathF.Sqrt(from.ManhattanDistance(target)) * (isThrown ? 2 : 1);
        shot.Add(new Flight { Goal = Field.PlaceOf(target) + ChestHigh, Seconds = time, Arc = isThrown ? 0.4f : 0.1f });
        yield return Wait.Seconds(time);
        shot.Get<Effect>()?.StopGiving();
    }

    private static SceneObject? Spark(string effect, Vector3 place)
    {
        var made = effect == "" ? null : FileManager.LoadFX(effect)?.Copy().Spawn();
        made?.Position = place;
        return made;
    }

    private static string Number(int number) => number.ToString(CultureInfo.InvariantCulture);
}
