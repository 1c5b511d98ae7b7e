using Vellmarch.Battle.Rules;
using Vellmarch.Engine.World;
using Vellmarch.Shared;

namespace Vellmarch.Ui.Effects;

/// <summary>
/// Tells when an effect hits, and carries out the events that the effect reports: "hit", "quake", and the path of any sound.
/// </summary>
public class FXCallback : Component
{
    private const string CutIn = "cutin", SoundFolder = "SFX/";

    private Effect? effect;
    private float elapsed;

    /// <summary>The running battle; null without one.</summary>
    public static IEffectStage? Stage { get; set; }

    public Unit? Target { get; set; }

    public Unit? Caster { get; set; }

    /// <summary>The target cell, when the effect is aimed at a place and not at a unit.</summary>
    public Point? TargetGrid { get; set; }

    /// <summary>The places of caster and target outside of battle.</summary>
    public Vector3 casterPos { get; set; }

    public Vector3 targetPos { get; set; }

    /// <summary>Seconds after which the effect counts as a hit in any case.</summary>
    public float LimitTime { get; set; } = 4;

    public bool IsHit { get; protected set; }

    public void HitCallBack() => IsHit = true;

    public void Quake() => Stage?.Quake();

    protected override void OnEnabled()
    {
        effect = Object.Get<Effect>();
        if (effect)
            effect.Heard += Hear;
    }

    protected override void OnDisabled()
    {
        if (effect)
            effect.Heard -= Hear;
    }

    protected override void OnUpdate()
    {
        elapsed += Clock.Delta;
        if (elapsed > LimitTime)
            IsHit = true;
        if (!IsHit && AnyPress.IsThere && Name.Contains(CutIn, StringComparison.OrdinalIgnoreCase))
            Skip();
    }

    /// <summary>Ends a cut-in early, after a press.</summary>
    private void Skip()
    {
        IsHit = true;
        if (Object.Get<DestroyThisTimed>() is { } end && end.destroyTime <= LimitTime)
            Object.Hide();
    }

    private void Hear(string what)
    {
        if (what == "hit")
            HitCallBack();
        else if (what == "quake")
            Quake();
        else if (what.StartsWith(SoundFolder, StringComparison.Ordinal))
            SystemSFX.Play(what);
    }
}
