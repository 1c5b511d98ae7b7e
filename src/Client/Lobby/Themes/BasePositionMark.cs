using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Themes;

/// <summary>A spot for a unit. It knows the unit that stands there, and plays its idle clip.</summary>
public sealed class BasePositionMark : Component
{
    private const string Idle = "Idle", Look = "Idle1";
    private const float LatestPose = 0.8f;

    private const float Blend = 0.3f;

    private Clip? idleAnim;
    private bool looksAbout;
    private float offset;

    /// <summary>The spots of the home view, in the order of their creation.</summary>
    public static List<BasePositionMark> Markers { get; private set; } = [];

    public static List<BasePositionMark> GuildMarkers { get; private set; } = [];

    public SceneObject? UnitObj { get; private set; }

    public bool IsGuildSceneMaker { get; set; }

    /// <summary>The key of the idle clip in the table of the unit's class.</summary>
    public string animName { get; set; } = Idle;

    /// <summary>The clip for classes that have no such entry.</summary>
    public Clip? IdleAnimation { get; set; }

    [FixedName]
    public static void Reset() => (Markers, GuildMarkers) = ([], []);

    /// <summary>Removes all units from the spots of a view.</summary>
    [FixedName]
    public static void Clear(bool isGuild)
    {
        foreach (BasePositionMark mark in isGuild ? GuildMarkers : Markers)
        {
            if (mark.UnitObj)
                mark.UnitObj.Destroy();
            mark.UnitObj = null;
        }
    }

    /// <summary>Frees the spot of a unit; the unit itself stays.</summary>
    [FixedName]
    public static void RemoveUnit(SceneObject unit)
    {
        Markers.Find(mark => mark.UnitObj == unit)?.UnitObj = null;
        GuildMarkers.Find(mark => mark.UnitObj == unit)?.UnitObj = null;
    }

    /// <summary>Places a unit on a free spot, in a pose of its own; returns false when no spot is free.</summary>
    [FixedName]
    public static bool AddUnit(SceneObject unit, bool isGuildUnit)
    {
        BasePositionMark? chosen = isGuildUnit ? null : LobbyUnitPlacer.GetNextSpot();
        if (!chosen)
        {
            List<BasePositionMark> free = (isGuildUnit ? GuildMarkers : Markers).FindAll(static mark => mark && !mark.UnitObj);
            if (free.Count == 0)
                return false;
            chosen = free[Random.Shared.Next(free.Count)];
        }
        chosen.Setup(unit, 0);
        unit.SetParent(chosen.Parent, keepWorldPlace: false);
        (unit.Position, unit.Rotation) = (chosen.Object.Position, chosen.Object.Rotation);
        Tween.After(chosen, "pose", 0.05f, () => unit.Get<Animator>()?[Idle]?.Part = LatestPose * Random.Shared.NextSingle());
        return true;
    }

    /// <param name="animOffset">The speed of the unit's idle clip.</param>
    public void Setup(SceneObject u, float animOffset)
    {
        (UnitObj, offset) = (u, animOffset);
        StartRoutine(SetupMark());
    }

    /// <summary>What goes on here ends when the place is hidden, as for a visit to the yard, and begins anew.</summary>
    protected override void OnEnabled()
    {
        if (UnitObj)
            StartRoutine(SetupMark());
    }

    protected override void OnDisabled() => looksAbout = false;

    protected override void OnStarted() => (IsGuildSceneMaker ? GuildMarkers : Markers).Add(this);

    protected override void OnDestroyed() => (IsGuildSceneMaker ? GuildMarkers : Markers).Remove(this);

    /// <summary>Lets the unit look about every few seconds, but never two at once.</summary>
    private IEnumerator LookAbout(Animator animator)
    {
        while (animator)
        {
            yield return Wait.Seconds(6 + 6 * Random.Shared.NextSingle());
            if (!animator || !animator.Has(Look) || Markers.Exists(static mark => mark.looksAbout))
                continue;
            looksAbout = true;
            animator.Play(Look, Blend);
            yield return Wait.Seconds(animator[Look]!.Clip.Length);
            looksAbout = false;
            if (animator)
                animator.Play(Idle, Blend);
        }
    }

    private IEnumerator SetupMark()
    {
        looksAbout = false;
        yield return null;
        if (!UnitObj)
            yield break;
        if (UnitObj.Get<FakeUnit>() is { } fake && animName != "")
        {
            if (ClientData.GetUnitData(fake.UnitID) is not { } row || ClientData.instance.GetClassConfig(row._class) is null)
            {
                Log.Error($"Invalid unit ID:{fake.UnitID}");
                yield break;
            }
            if (ModelRoot.ClipsOf(row._class, fake.UnitID)?.GetValueOrDefault(animName) is { } path)
                idleAnim = FileManager.LoadAsset<Clip>(ModelViewer.OnFoot(path));
        }
        idleAnim ??= IdleAnimation;
        if (UnitObj.Get<Animator>() is { } animator && idleAnim != null)
        {
            animator.Add(Idle, idleAnim);
            animator.Play(Idle);
            animator[Idle]!.Speed = offset;
            if (animName == Idle)
            {
                ModelRoot.SetMiscAnimate(animator, null);
                StartRoutine("rest", LookAbout(animator));
            }
        }
        foreach (WeaponSlot slot in UnitObj.GetAllBelow<WeaponSlot>())
            slot.Hide();
    }
}
