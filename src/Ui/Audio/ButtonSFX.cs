namespace Vellmarch.Ui.Audio;

/// <summary>The sounds of buttons.</summary>
public static class ButtonSFX
{
    public static void Open() => SystemSFX.Play("SFX/System/add");

    public static void Click() => SystemSFX.Play("SFX/System/add");

    public static void Close() => SystemSFX.Play("SFX/System/click");

    public static void Switch() => SystemSFX.Play("SFX/System/click");

    public static void Ok() => SystemSFX.Play("SFX/System/ok");

    public static void Cancel() => SystemSFX.Play("SFX/System/cancel");

    public static void Select() => SystemSFX.Play("SFX/System/select");

    /// <summary>Plays the sound of something small that pops up.</summary>
    public static void Tip() => SystemSFX.Play("SFX/System/tip");
}
