using Vellmarch.Engine.Audio;
using Vellmarch.Session.Storage;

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

    /// <summary>Takes over the first take of each sound that a row names; all others stay as they are.</summary>
    public void LoadSounds(Sfx? sfx)
    {
        if (sfx is null)
            return;
        SFXJump = Find(sfx.Jump) ?? SFXJump;
        SFXFall = Find(sfx.fall) ?? SFXFall;
        SFXStep = Find(sfx.step) ?? SFXStep;
        SFXWhoop = Find(sfx.whoop) ?? SFXWhoop;
        SFXHit = Find(sfx.hit) ?? SFXHit;
        SFXBlock = Find(sfx.block) ?? SFXBlock;
        SFXCriticalHit = Find(sfx.critical) ?? SFXCriticalHit;
    }

    public virtual void StepCallback() => Play(SFXStep);

    public virtual void JumpCallback() => Play(SFXJump);

    public virtual void LandingCallback() => Play(SFXFall);

    public void Play(Sound? clip)
    {
        if (clip != null)
            SystemSFX.Play(audioS, clip);
    }

    private static Sound? Find(string? name) => FileManager.LoadSFX(name ?? "");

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
