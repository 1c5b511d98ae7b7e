using Vellmarch.Engine.Audio;

namespace Vellmarch.Ui.Models.Units;

/// <summary>The sounds of a unit or a mount. Its clips call for steps, leaps and swings at the right moments.</summary>
public class UnitSounds : AnimatorListener
{
    private AudioSource audioS = null!;

    public Sound? SFXJump { get; private set; }

    public Sound? SFXFall { get; private set; }

    public Sound? SFXStep { get; private set; }

    public Sound? SFXWhoop { get; private set; }

    public Sound? SFXHit { get; private set; }

    public Sound? SFXCriticalHit { get; private set; }

    public Sound? SFXBlock { get; private set; }

    /// <summary>Takes over the sounds that a row names; all others stay as they are.</summary>
    public void LoadSounds(Sfx? sfx)
    {
        if (sfx is null)
            return;
        SFXJump = SystemSFX.GetSFX(sfx.Jump) ?? SFXJump;
        SFXFall = SystemSFX.GetSFX(sfx.fall) ?? SFXFall;
        SFXStep = SystemSFX.GetSFX(sfx.step) ?? SFXStep;
        SFXWhoop = SystemSFX.GetSFX(sfx.whoop) ?? SFXWhoop;
        SFXHit = SystemSFX.GetSFX(sfx.hit) ?? SFXHit;
        SFXBlock = SystemSFX.GetSFX(sfx.block) ?? SFXBlock;
        SFXCriticalHit = SystemSFX.GetSFX(sfx.critical) ?? SFXCriticalHit;
    }

    public virtual void StepCallback() => Play(SFXStep);

    public virtual void JumpCallback() => Play(SFXJump);

    public virtual void LandingCallback() => Play(SFXFall);

    public void Play(Sound? clip)
    {
        if (clip != null)
            SystemSFX.Play(audioS, clip);
    }

    protected override void OnCreated() => audioS = Object.GetOrAdd<AudioSource>();

    protected override void Hear(string what)
    {
        switch (what)
        {
            case nameof(StepCallback):
                StepCallback();
                break;
            case nameof(JumpCallback):
                JumpCallback();
                break;
            case nameof(LandingCallback):
                LandingCallback();
                break;
            case "WhoopCallback":
                Play(SFXWhoop);
                break;
        }
    }
}
