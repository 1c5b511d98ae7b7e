using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Units;

/// <summary>A mount that carries the unit above it and repeats its actions, with its own clips and sounds.</summary>
public class Horse : UnitSounds
{
    private const string Idle = "Idle", Saddle = "Saddle", Hips = "Hips";
    private const float FadeTime = 0.15f;

    private Animator? animator, rider;

    /// <summary>The row of the mounts' table with its clips and sounds.</summary>
    public int type { get; init; }

    /// <summary>The rider, who makes the sounds that the mount lacks.</summary>
    protected UnitSounds? riderUnit { get; private set; }

    public override void StepCallback() => PlayOr(SFXStep, riderUnit, static rider => rider.StepCallback());

    public override void JumpCallback() => PlayOr(SFXJump, riderUnit, static rider => rider.JumpCallback());

    public override void LandingCallback() => PlayOr(SFXFall, riderUnit, static rider => rider.LandingCallback());

    /// <summary>Loads the settings of all mounts, and over them those of this kind.</summary>
    public void LoadMountConfig(int type_id)
    {
        if (type_id != 0)
            Apply(ClientData.instance.GetMountConfig(0));
        Apply(ClientData.instance.GetMountConfig(type_id));
    }

    protected virtual bool FindRider()
    {
        riderUnit = Object.Parent?.Get<UnitSounds>();
        return riderUnit != null;
    }

    protected override void OnStarted()
    {
        if (!FindRider())
        {
            Log.Error("No rider!!");
            Object.Hide();
            return;
        }
        animator = Object.Get<Animator>();
        rider = Object.Parent?.Get<Animator>();
        LoadMountConfig(type);
        animator?.Play(Idle);
        Object.Parent?.Get<Rig>()?.SitOn(Object.Get<Rig>()?.Anchor(Saddle), Hips);
    }

    protected override void OnUpdate()
    {
        if (rider?.State is not { } does || animator is null)
            return;
        if (animator.State?.Name != does.Name)
            animator.Play(does.Name, FadeTime);
        if (animator.State is { } own && own.Name == does.Name)
            own.Speed = does.Speed;
    }

    private void Apply(ClassConfig? row)
    {
        LoadSounds(row?.sfx);
        Object.Get<Animator>()?.AddClips(row?.animation);
    }

    private void PlayOr(Engine.Audio.Sound? clip, UnitSounds? other, Action<UnitSounds> call)
    {
        if (clip != null)
            Play(clip);
        else if (other)
            call(other);
    }
}
