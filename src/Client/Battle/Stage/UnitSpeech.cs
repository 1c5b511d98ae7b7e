using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Lets units comment on the battle, with speech bubbles and voice sounds.</summary>
/// <param name="stage">The battle scene.</param>
/// <param name="layer">The panel that holds the bubbles.</param>
public sealed partial class UnitSpeech(SceneController stage, Panel layer)
{
    private const float Fade = 0.2f, Stays = 6, StaysOnRetreat = 2;
    private const int MostBubbles = 2, AloudPercent = 51;

    private readonly Dictionary<int, Dictionary<string, string[]>?> dialogs = [];
    private readonly List<(int Unit, Popup Bubble)> bubbles = [];

    /// <summary>What has been said in this battle. The best jokes wear out by being told twice.</summary>
    private readonly HashSet<string> said = [];

    /// <summary>The units that have made a sound since the last action started.</summary>
    private readonly HashSet<int> heard = [];

    /// <summary>What units answer once the action has been seen, so that no words cover a blow.</summary>
    private readonly List<(SpeakEvent About, int Unit)> answers = [];

    private Happening.Acted? action;
    private bool hasFelled;

    /// <summary>How the battle has ended, until somebody has said something about it.</summary>
    private Happening.Ended? outcome;

    /// <summary>Lets units react to an event.</summary>
    public void Hear(Happening one)
    {
        switch (one)
        {
            case Happening.Entered { How: not Happening.Arrival.AtStart } entered:
                Sound(SpeakEvent.stage, entered.Unit);
                break;
            case Happening.Acted { As: Happening.Role.Own } acted:
                Begin(acted);
                break;
            case Happening.Acted { As: Happening.Role.Combo or Happening.Role.Chase } acted:
                Sound(SpeakEvent.beforeAttack, acted.Unit);
                break;
            case Happening.Struck struck when BattleInfo.IsHarm(struck.Result) && Sound(SpeakEvent.beenAttacked, struck.Unit):
                answers.Add((SpeakEvent.beenAttacked, struck.Unit));
                break;
            case Happening.Struck { Result: BattleResult.Heal } struck when Sound(SpeakEvent.receiveBuff, struck.Unit):
                answers.Add((SpeakEvent.receiveBuff, struck.Unit));
                break;
            case Happening.GotBuff { IsNew: true } buff when action is not null:
                bool isHarm = Buff.GetBuff(buff.Buff)?.effectType == Buff.EffectType.debuff;
                if (Sound(isHarm ? SpeakEvent.receiveDebuff : SpeakEvent.receiveBuff, buff.Unit))
                    answers.Add((isHarm ? SpeakEvent.receiveDebuff : SpeakEvent.receiveBuff, buff.Unit));
                break;
            case Happening.SongBegan when action is not null:
                SpeakEvent answer = IsAttack(action) ? SpeakEvent.receiveDebuff : SpeakEvent.receiveBuff;
                UnitFigure? listener =
                    Pick(action.Cells.Select(stage.FigureAt).OfType<UnitFigure>().Where(figure => figure.Unit.ID != action.Unit));
                if (answer == SpeakEvent.receiveBuff && listener is not null)
                    Sound(answer, listener.Unit.ID);
                Say(answer, listener);
                break;
            case Happening.Fell fell when stage.FigureOf(fell.Unit) is { Unit.IsProp: false } fallen:
                Mourn(fallen);
                break;
            case Happening.Finished finished when finished.Unit == action?.Unit:
                // Whoever is asked may have nothing to say. Otherwise the few with a line would comment on each of the first blows.
                if (IsAttack(action))
                    Remark(hasFelled ? SpeakEvent.knockEnemy : SpeakEvent.afterAttack, unit => DialogOf(unit) is not null);
                action = null;
                break;
            case Happening.Ended ended:
                outcome = ended;
                break;
        }
    }

    /// <summary>Removes all bubbles, so that the player sees where to aim.</summary>
    public void Hush()
    {
        foreach ((_, Popup bubble) in bubbles.ToArray())
            Vanish(bubble);
    }

    /// <summary>Lets one of those who were attacked or helped speak, when the field is shown as a whole again.</summary>
    public void Answer()
    {
        if (answers.Count > 0)
        {
            (SpeakEvent about, int unit) = answers[Random.Shared.Next(answers.Count)];
            Say(about, stage.FigureOf(unit));
        }
        answers.Clear();
    }

    /// <summary>Lets a unit of the acting side comment on something, if one has a line for it.</summary>
    public void Remark(SpeakEvent about) => Remark(about, unit => NewLinesOf(unit, about).Length > 0);

    /// <summary>
    /// Lets one of several kinds of units cry what it does before a blow, and of that what was cried longest ago. Null if none has anything
    /// new to say.
    /// </summary>
    public (int Who, string Words)? CryOut(IEnumerable<int> kinds)
    {
        (int Who, string Words)[] cries =
            [.. kinds.Distinct().SelectMany(kind => NewLinesOf(kind, SpeakEvent.beforeAttack).Select(line => (kind, line)))];
        if (cries.Length == 0)
            return null;
        Cries former = ClientData.OfAccount<Cries>();
        Random.Shared.Shuffle(cries);
        (int who, string words) = cries.MinBy(cry => former.IndexOf(cry.Words));
        former.Remove(words);
        former.Add(words);
        said.Add(words);
        if (!stage.IsSkipping)
            CVManager.PlayVoice(who, SpeakEvent.beforeAttack, Array.IndexOf(LinesOf(who, SpeakEvent.beforeAttack), words));
        return (who, words);
    }

    private void Remark(SpeakEvent about, Func<int, bool> canBeAsked)
    {
        bool isOurs = stage.ShownTurn is GameState.Turn.Player or GameState.Turn.Guest;
        // Units stay silent while there are enough bubbles to read.
        if (bubbles.Count < MostBubbles)
            Say(about, Pick(stage.Figures.Where(figure => figure.Unit.IsFoe != isOurs && canBeAsked(figure.Unit.UnitID))));
    }

    /// <summary>Lets the acting unit announce its skill, by a line or at least a sound.</summary>
    private void Begin(Happening.Acted acted)
    {
        heard.Clear();
        (action, hasFelled) = (acted, false);
        // Older bubbles would hide the action. Those that nobody can have read yet only make room.
        foreach ((_, Popup bubble) in bubbles.Where(static one => one.Bubble.IsRead).ToArray())
            Vanish(bubble);
        if (stage.FigureOf(acted.Unit) is not { } figure)
            return;
        bool isAttack = IsAttack(acted);
        SpeakEvent cry = isAttack ? SpeakEvent.CVAttack : SpeakEvent.buff;
        string[] lines = NewLinesOf(figure.Unit.UnitID, cry);
        if (lines.Length > 0 && HasRoomFor(figure) && Random.Shared.Next(100) < AloudPercent)
        {
            string line = lines[Random.Shared.Next(lines.Length)];
            Show(figure, line, Stays);
            // The voice clip matches the line.
            if (isAttack && !stage.IsSkipping)
                CVManager.PlayVoice(figure.Unit.UnitID, cry, Array.IndexOf(LinesOf(figure.Unit.UnitID, cry), line));
            heard.Add(acted.Unit);
            return;
        }
        if (isAttack)
            Sound(SpeakEvent.beforeAttack, acted.Unit);
        Say(isAttack ? SpeakEvent.beforeAttack : SpeakEvent.buff, figure);
    }

    private void Mourn(UnitFigure fallen)
    {
        hasFelled = true;
        // Otherwise somebody else would seem to say it.
        foreach ((_, Popup bubble) in bubbles.Where(one => one.Unit == fallen.Unit.ID).ToArray())
            Vanish(bubble);
        if (Pick(stage.Figures.Where(figure => NewLinesOf(figure.Unit.UnitID, SpeakEvent.retreat).Length > 0)) is not { } speaker)
            return;
        if (speaker == fallen)
            Say(SpeakEvent.retreat, speaker);
        else if (speaker.Unit.IsFoe != fallen.Unit.IsFoe)
            Say(SpeakEvent.allyKnockEnemy, speaker);
    }

    /// <summary>Lets both sides have the last word, once those who have it are in view.</summary>
    public void Conclude()
    {
        if (outcome is not { } ended)
            return;
        outcome = null;
        (SpeakEvent ours, SpeakEvent theirs) =
            ended.HasWon ? (SpeakEvent.victory, SpeakEvent.defeat) : (SpeakEvent.defeat, SpeakEvent.victory);
        // Only two bubbles can be read, so a remark on how it ended takes the place of the company's usual words.
        if (ended.Remark != SpeakEvent.none && Speaker(ended.Remark, isFoe: false) is { } witness)
            Say(ended.Remark, witness);
        else
            Say(ours, Speaker(ours, isFoe: false));
        Say(theirs, Speaker(theirs, isFoe: true));

        UnitFigure? Speaker(SpeakEvent about, bool isFoe) => Pick(stage.Figures
            .Where(figure => figure.Unit.IsFoe == isFoe && NewLinesOf(figure.Unit.UnitID, about).Length > 0
                && Screen.Visible.Contains(WorldAnchor.ToInterface(stage.View.Camera, figure.Object.Position))));
    }

    /// <summary>Plays a unit's voice, at most once in an action.</summary>
    /// <returns>Whether it was the first time in this action.</returns>
    private bool Sound(SpeakEvent about, int unit)
    {
        if (!heard.Add(unit) || stage.UnitOf(unit) is not { } speaker)
            return false;
        if (!stage.IsSkipping)
            CVManager.CVSpeak(about, speaker);
        return true;
    }

    private void Say(SpeakEvent about, UnitFigure? speaker)
    {
        if (speaker is not null && HasRoomFor(speaker) && NewLinesOf(speaker.Unit.UnitID, about) is { Length: > 0 } lines)
            Show(speaker, lines[Random.Shared.Next(lines.Length)], about == SpeakEvent.retreat ? StaysOnRetreat : Stays);
    }

    /// <summary>The bubble that another one replaces: the speaker's former one, or the oldest if there are too many.</summary>
    private Popup? FormerOf(UnitFigure speaker) =>
        bubbles.Find(one => one.Unit == speaker.Unit.ID).Bubble ?? (bubbles.Count < MostBubbles ? null : bubbles[0].Bubble);

    /// <summary>Units let each other finish.</summary>
    private bool HasRoomFor(UnitFigure speaker) => FormerOf(speaker) is not { IsRead: false };

    private void Show(UnitFigure speaker, string line, float seconds)
    {
        if (FormerOf(speaker) is { } former)
            Vanish(former);
        Popup bubble = new()
        {
            Name = "speech", Speaker = stage.Hud.NameOf(speaker.Unit.ID),
            Text = line.Replace("<name>", ClientData.instance.AvatarData?.name ?? "<name>", StringComparison.Ordinal), Alpha = 0,
        };
        said.Add(line);
        bubble.FitToWords();
        layer.Children.Add(bubble);
        // Numbers stay readable in front of bubbles.
        bubble.Object.Order = layer.Object.Children.TakeWhile(static child => child.Get<AirText>() is null).Count();
        Hang();
        bubbles.Add((speaker.Unit.ID, bubble));
        bubble.FadeTo(1, Fade).InRealTime = true;
        Tween.After(bubble, "said", seconds, () => Vanish(bubble)).InRealTime = true;
        (bubble.Above, bubble.InTheWay) = (
            () => [Forecast, stage.Hud.Lesson, stage.Hud.Effects, (stage.Hud as OrderHud)?.UnitEffects], () => Vanish(bubble));
        // Notices come while somebody speaks, the view moves, speakers walk, and the player wants to see where to go.
        bool isCovered = false, canOrder = stage.Input.CanOrder;
        bubble.Watched = () =>
        {
            (bool was, bool could) = (isCovered, canOrder);
            canOrder = stage.Input.CanOrder;
            isCovered = Bars.Any(bubble.Taken.Overlaps)
                || bubbles.TakeWhile(other => other.Bubble != bubble).Any(other => bubble.Taken.Overlaps(other.Bubble.Taken))
                || HidesAction(bubble, speaker);
            if (speaker && ((isCovered && !was) || (canOrder && !could)))
                Hang();
        };

        void Hang()
        {
            (bool isLeft, float lift) = FindRoom(bubble, speaker);
            bubble.Stand(speaker.Object, speaker.Height, isLeft, lift);
        }
    }

    private void Vanish(Popup bubble)
    {
        bubbles.RemoveAll(one => one.Bubble == bubble);
        (bubble.InTheWay, bubble.Watched) = (null, null);
        bubble.FadeTo(0, Fade).Then(bubble.Destroy).InRealTime = true;
    }

    /// <summary>The lines of a unit for an occasion.</summary>
    private string[] LinesOf(int unit, SpeakEvent about) => DialogOf(unit)?.GetValueOrDefault(about.ToString()) ?? [];

    private string[] NewLinesOf(int unit, SpeakEvent about) => [.. LinesOf(unit, about).Where(line => !said.Contains(line))];

    /// <summary>All lines of a unit. The players' main units have none.</summary>
    private Dictionary<string, string[]>? DialogOf(int unit)
    {
        if (!dialogs.TryGetValue(unit, out Dictionary<string, string[]>? dialog))
        {
            if (!UnitDataObject.IsMyMainUnit(unit) && ClientData.GetUnitData(unit) is { CV_Dialog: > 0 and var file })
                Json.TryRead(FileManager.LoadText($"BattleDialog/{file}"), out dialog);
            dialogs[unit] = dialog;
        }
        return dialog;
    }

    private bool IsAttack(Happening.Acted acted) => stage.Battle.Rules.Tables.GetSkill(acted.Skill)?.Has(Skill.Usage.Enemy) == true;

    private static UnitFigure? Pick(IEnumerable<UnitFigure> figures) =>
        figures.ToArray() is { Length: > 0 } all ? all[Random.Shared.Next(all.Length)] : null;

    /// <summary>What was cried in this battle and those before it, the latest last.</summary>
    private sealed class Cries : List<string>;
}
