using Vellmarch.Engine.Audio;

namespace Vellmarch.Ui.Audio;

public enum SFXType
{
    Custom,
    Click,
    OK,
    Select,
    Tip,
}

/// <summary>Plays a sound when its object is shown, hidden or clicked.</summary>
[FixedName]
public sealed class PlaySFX : Component, IClicked
{
    public bool onEnable { get; set; }

    public bool onDisable { get; set; }

    public bool onClick { get; set; }

    public SFXType type { get; set; }

    public string customSFX { get; set; } = "";

    public string SFXName => type switch
    {
        SFXType.Custom => customSFX,
        SFXType.Click => "SFX/System/click",
        SFXType.OK => "SFX/System/ok",
        SFXType.Select => "SFX/System/select",
        SFXType.Tip => "SFX/System/tip",
        _ => "",
    };

    void IClicked.OnClick()
    {
        if (onClick)
            SystemSFX.Play(SFXName);
    }

    protected override void OnEnabled()
    {
        if (onEnable)
            SystemSFX.Play(SFXName);
    }

    protected override void OnDisabled()
    {
        if (onDisable)
            SystemSFX.Play(SFXName);
    }
}

/// <summary>Plays a sound when its object is shown; copies that appear together are heard once.</summary>
public sealed class SFXVolumeTrigger : Component
{
    private const double Pause = 0.2;

    private static readonly Dictionary<string, double> sfxList = [];

    static SFXVolumeTrigger() => Loop.AddReset(sfxList.Clear);

    public Sound? sfx { get; set; }

    public static void CheckAndPlaySFX(Sound? sfx, double now)
    {
        if (sfx is null || (sfxList.TryGetValue(sfx.Name, out double last) && last + Pause >= now))
            return;
        sfxList[sfx.Name] = now;
        SystemSFX.Play(sfx);
    }

    protected override void OnEnabled() => CheckAndPlaySFX(sfx, Clock.RealTime);
}

/// <summary>Plays a sound when a clip of its object calls for it.</summary>
[FixedName]
public sealed class AnimationSoundTrigger : AnimatorListener
{
    public Sound? Sound { get; set; }

    public void PlaySound() => SystemSFX.Play(Sound);

    protected override void Hear(string what)
    {
        if (what == nameof(PlaySound))
            PlaySound();
    }
}
