using Vellmarch.Battle.Rules;
using Vellmarch.Client.Stories;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>
/// Shows new units arriving one after the other. Space or Enter leads on, holding it speeds the scene up, Escape goes to the
/// results. The page has a clock of its own; everything on it follows from that.
/// </summary>
public sealed partial class RevealPage : UIFramePage
{
    private const string Music = "border";
    private const float Moment = 0.001f, HoldAfter = 0.25f, BellStays = 1.9f, StepEvery = 0.34f, StepBeforeEnd = 0.5f;

    private IReadOnlyList<RewardEntry> entries = [];
    private IReadOnlyList<int> rarities = [];
    private Action<bool>? ended;
    private RevealHill? hill;
    private RevealPlan plan = RevealPlan.Of(1, isFirst: true, walks: true, breaksLimit: false);
    private int current;
    private double? heldSince;
    private float time;
    private bool isTelling, isDraw, isOpened, areSeen, isRushed;
    private string musicBefore = "";

    public override string URL => "/revealpage/";

    private RewardEntry Entry => entries[current];

    private int Rarity => rarities[current];

    /// <summary>New and very rare units cannot be skipped.</summary>
    private bool MustBeSeen => Entry.IsFirst && Rarity >= 5;

    private bool IsRead => time >= plan.End;

    /// <summary>Whether the letter waits for the player to open it: the first one of a draw, and each weapon.</summary>
    private bool IsSealed => isDraw && !isOpened && (current == 0 || Entry.Goods.Kind == GoodsKind.Weapon);

    private bool WaitsForPlayer => IsSealed && time >= plan.Open - Moment;

    /// <param name="isSealed">Whether these are the results of a draw, whose letters the player opens.</param>
    /// <param name="then">
    /// Called after the last arrival, with true if the player has not seen them all in peace: hurried, skipped the rest, or left the lobby.
    /// </param>
    public void Play(IReadOnlyList<RewardEntry> came, bool isSealed, Action<bool>? then)
    {
        if (came.Count == 0)
        {
            then?.Invoke(false);
            return;
        }
        (entries, isDraw, areSeen, isRushed, ended) = (came, isSealed, false, false, then);
        rarities = [.. came.Select(static entry => entry.Goods.Stars)];
        UIFrameManager.GoURL(URL);
        Begin(0);
    }

    /// <summary>Jumps to a time of one of the arrivals.</summary>
    public void Seek(int entry, float seconds)
    {
        Begin(entry);
        time = seconds;
    }

    public float LitAfter(int entry) => PlanOf(entry).Lit;

    public float ReadAfter(int entry) => PlanOf(entry).End;

    public override void OnClose()
    {
        base.OnClose();
        (Action<bool>? then, ended) = (ended, null);
        then?.Invoke(!areSeen);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        hill = new RevealHill { Name = "evening hill" };
        hill.Object.Spawn();
        (isTelling, heldSince, musicBefore) = (false, null, MusicManager.current);
        MusicManager.play(Music, 1, 1);
    }

    protected override void OnDisabled()
    {
        hill?.Object.Destroy();
        hill = null;
        MusicManager.play(musicBefore, 1, 1);
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (entries.Count > 0 && !isTelling)
            ReadKeys();
        // A key may have closed the scene.
        if (entries.Count == 0 || hill is null || isTelling)
            return;
        bool hurries = Clock.RealTime - heldSince > HoldAfter && !(MustBeSeen && time > plan.Arrive);
        float pace = hurries ? RevealPlan.Hurry : 1, before = time;
        isOpened |= hurries && WaitsForPlayer;
        time += Clock.RealDelta * pace;
        if (IsSealed && before < plan.Open)
            time = Math.Min(time, plan.Open - Moment);
        Sound(before, time);
        hill.Show(time, plan, current == 0, pace);
        Pose();
        if (hurries && IsRead)
        {
            isRushed = true;
            Next();
        }
    }

    private void ReadKeys()
    {
        // A quick press begins and ends within one frame.
        if (Keys.WentDown(Key.Space) || Keys.WentDown(Key.Enter))
            Hold(true);
        if (Keys.WentUp(Key.Space) || Keys.WentUp(Key.Enter))
            Hold(false);
    }

    /// <summary>A short press leads on, a long one speeds the scene up. One that began elsewhere does nothing.</summary>
    private void Hold(bool down)
    {
        if (!down && Clock.RealTime - heldSince <= HoldAfter)
            GoOn();
        heldSince = down ? Clock.RealTime : null;
    }

    /// <summary>Opens the letter, jumps to the moment when it is there or has told everything, or starts the next arrival.</summary>
    private void GoOn()
    {
        if (IsRead)
            Next();
        else if (WaitsForPlayer)
            isOpened = true;
        else if (!MustBeSeen)
            time = Math.Max(time, IsSealed ? plan.Open - Moment : time < plan.Read ? plan.Open : plan.End);
    }

    private void Next()
    {
        if (isTelling)
            return;
        // Somebody for whom there is no bed tells it when they come out of the parcel.
        if (IsUnit(Entry) && Entry is { IsFull: false } and ({ IsNew: true } or { Limit: > 0 })
            && ArrivalStory.Find(Entry.Goods.Id, Entry.Limit) is { } story)
            StartRoutine("story", Tell(story));
        else
            GoToNext();
    }

    /// <summary>Tells the story of a unit that has joined, or has broken a limit.</summary>
    private IEnumerator Tell(string story)
    {
        // The key that was held may go up during the story, where nobody here hears it.
        (isTelling, heldSince) = (true, null);
        yield return EventMode.Play(story);
        isTelling = false;
        MusicManager.play(Music, 1, 1);
        GoToNext();
    }

    private void GoToNext()
    {
        if (current + 1 < entries.Count)
            Begin(current + 1);
        else
            End(areAllSeen: !isRushed);
    }

    private void Skip() => End(areAllSeen: false);

    private void End(bool areAllSeen)
    {
        if (isTelling)
            return;
        areSeen = areAllSeen;
        SystemSFX.Play("SFX/System/page");
        // Who presses on and on to see everybody would ring again.
        Pointer.RestWhileGoingOn();
        Close();
    }

    private void Begin(int entry)
    {
        (current, time, plan, isOpened) = (entry, 0, PlanOf(entry), false);
        hill?.Await(Entry.Goods);
        hill?.Show(time, plan, current == 0, pace: 1);
        sheet.Show(Entry);
        seal.Color = Palette.OfRarity(Rarity);
        Pose();
    }

    private static bool IsUnit(RewardEntry entry) => entry.Goods.Kind == GoodsKind.Unit;

    private static bool BreaksLimit(RewardEntry entry) => entry is { Limit: > 0, IsFull: false };

    private RevealPlan PlanOf(int entry) => RevealPlan.Of(rarities[entry], entry == 0, IsUnit(entries[entry]), BreaksLimit(entries[entry]));

    // ---- What is seen and heard at a time

    private void Pose()
    {
        PoseBell();
        float way = Ease.OutCubic.At(Part(plan.Lit + 0.1f, plan.Open)), unfold = Part(plan.Open, plan.Read),
            lift = Ease.OutCubic.At(Math.Min(1, unfold * 2)), settle = Ease.InOutCubic.At(Math.Clamp(unfold * 2 - 1, 0, 1));
        // Though nobody sees it yet, the letter is there from the beginning: the model of a weapon takes a moment to be drawn.
        letter.Alpha = way > 0 ? 1 : 0;
        letter.Position = Vector2.Lerp(Hand, Table, way) + new Vector2(0, 90 * MathF.Sin(way * MathF.PI));
        letter.Scale = 0.12f + 0.88f * way;
        letter.Turn = -24 * (1 - way);

        float flip = Math.Clamp(unfold * 5, 0, 1);
        flap.SetShown(flip < 0.5f);
        flap.Object.LocalScale = new Vector3(1, Math.Max(0.02f, 1 - 2 * flip), 1);
        openFlap.SetShown(flip >= 0.5f);
        openFlap.Object.LocalScale = new Vector3(1, Math.Max(0.02f, 2 * flip - 1), 1);
        seal.SetShown(flip <= 0);
        back.Alpha = front.Alpha = openFlap.Alpha = Math.Clamp(2 - 2 * settle, 0, 1);
        back.Position = front.Position = new Vector2(0, -230 * settle);
        openFlap.Position = new Vector2(0, LetterHeight / 2 - 1 - 230 * settle);

        sheet.Alpha = unfold > 0 ? 1 : 0;
        // The room of that model grows with the letter, in depth, too.
        sheet.Object.LocalScale = new Vector3(0.42f + 0.16f * lift + 0.42f * settle);
        sheet.Position = new Vector2(0, 120 * lift * (1 - settle) + 62 * settle);
        sheet.Feel((int)((time - plan.Read) / RevealPlan.PerStar) + 1, BreaksLimit(Entry) && time >= plan.End - StepBeforeEnd);
        row.Show(rarities, current + (time >= plan.Lit ? 1 : 0));
        next.Caption = WaitsForPlayer ? "Reveal_open" : "Reveal_next";
        next.Alpha = IsRead || WaitsForPlayer ? 1 : 0.55f;
    }

    private void PoseBell()
    {
        bool rings = current == 0 && time < BellStays + 0.6f;
        bell.SetShown(rings);
        if (!rings)
            return;
        float come = Ease.OutBack.At(Math.Clamp(time / 0.4f, 0, 1)), go = Ease.InCubic.At(Part(BellStays, BellStays + 0.6f));
        bell.Position = new Vector2(0, 230 * (1 - come + go) - 14);
        bell.Turn = 22 * MathF.Sin(time * 7.5f) * MathF.Exp(-time * 0.9f);
    }

    private void Sound(float from, float to)
    {
        if (current == 0)
            At(0.12f, "SFX/churchbell");
        At(plan.Set, "SFX/Gacha");
        if (IsUnit(Entry))
        {
            for (float step = plan.Set + 0.1f; step < plan.Arrive; step += StepEvery)
                At(step, "SFX/Step/Grass");
        }
        if (Rarity >= 5)
            At(plan.Arrive + 0.1f, "SFX/lamp_out");
        At(plan.Lit, "SFX/fx_shine");
        At(plan.Lit + 0.05f, $"SFX/Reveal_{Rarity}");
        At(plan.Open, "SFX/Harp");
        if (BreaksLimit(Entry))
            At(plan.End - StepBeforeEnd, "SFX/logo2");
        if (from < plan.Read && to >= plan.Read && IsUnit(Entry))
            CVManager.PlayVoice(Entry.Goods.Id, SpeakEvent.stage, 0);

        void At(float moment, string sound)
        {
            if (from < moment && to >= moment)
                SystemSFX.Play(sound);
        }
    }

    private float Part(float from, float to) => Math.Clamp((time - from) / (to - from), 0, 1);
}
