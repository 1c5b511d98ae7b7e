namespace Vellmarch.Ui.Effects;

/// <summary>A missile that rises from its caster, swings out to a side and follows its target, even if that moves.</summary>
[FixedName]
public sealed class Homing : FXCallback
{
    private const float FlightTime = 1.5f, HitTime = 1.35f, DyingTimeAfterHit = 0.931f;

    private SceneObject? _target;
    private Vector3 start, aside;

    /// <summary>The effect that is shown where the missile hits.</summary>
    public Template? HitPrefab { get; set; }

    public float DyingTime { get; set; }

    public bool IsDying { get; private set; }

    private Vector3 TargetPlace => Stage switch
    {
        { } stage when TargetGrid is { } cell => stage.Find(cell) + new Vector3(0, 1.25f, 0),
        { } stage when Target != null => stage.Find(Target).Place + Vector3.UnitY,
        _ => targetPos,
    };

    public void OnHit()
    {
        if (!_target)
            return;
        _target.Destroy(after: 1);
        IsHit = true;
        if (HitPrefab?.Copy() is { } hit)
        {
            hit.Position = _target.Position - new Vector3(0, 1.75f, 0);
            hit.Spawn();
        }
        if (IsDying)
            return;
        (DyingTime, IsDying) = (DyingTimeAfterHit, true);
    }

    protected override void OnStarted()
    {
        _target = SceneObject.Spawn("Aim");
        _target.Position = TargetPlace;
        (Vector3 place, Quaternion facing) = Stage != null && Caster != null ? Stage.Find(Caster) : (casterPos, Object.Rotation);
        (Object.Position, Object.Rotation) = (place + Vector3.UnitY, facing);
        start = Object.Position;

        Vector3 way = Vector3.Normalize(_target.Position - start), side = Vector3.Cross(way, Vector3.UnitY);
        side = side == Vector3.Zero ? Vector3.UnitX : Vector3.Normalize(side);
        aside = side * (5 * Between(-1, 1)) - way * 1.5f + new Vector3(0, Between(2, 3), 0);
        Tween.Run(this, "flight", FlightTime, Fly).With(Ease.OutSine).Then(HitCallBack);
        StartRoutine(Arrive());
    }

    /// <summary>Moves the missile to its target. Its way has an end of its own, so neither the time limit nor a touch counts.</summary>
    protected override void OnUpdate()
    {
    }

    private IEnumerator Arrive()
    {
        yield return Wait.Seconds(HitTime);
        OnHit();
    }

    private void Fly(float part)
    {
        Vector3 before = Object.Position;
        Vector3[] points = [start, start + Vector3.UnitY, start + aside, TargetPlace];
        Object.Position = Along(points, part);
        if (Vector3.DistanceSquared(before, Object.Position) > 1e-6f)
            Object.Rotation = Angles.Facing(Object.Position - before);
    }

    /// <summary>A smooth curve through all points, at an even pace.</summary>
    private static Vector3 Along(Vector3[] points, float part)
    {
        float[] lengths = [.. points.Zip(points.Skip(1), Vector3.Distance)];
        float left = part * lengths.Sum();
        int from = 0;
        while (from < lengths.Length - 1 && left > lengths[from])
            left -= lengths[from++];
        float share = lengths[from] > 0 ? Math.Min(left / lengths[from], 1) : 1;

        Vector3 a = points[from], b = points[from + 1];
        Vector3 leaving = (b - points[Math.Max(from - 1, 0)]) / 2, arriving = (points[Math.Min(from + 2, lengths.Length)] - a) / 2;
        float square = share * share, cube = square * share;
        return a * (2 * cube - 3 * square + 1) + leaving * (cube - 2 * square + share)
            + b * (3 * square - 2 * cube) + arriving * (cube - square);
    }

    private static float Between(float low, float high) => low + (high - low) * Random.Shared.NextSingle();
}
