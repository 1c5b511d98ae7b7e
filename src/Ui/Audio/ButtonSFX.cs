namespace Vellmarch.Ui.Audio;

/// <summary>
/// The sounds of presses. Each press has one: buttons have that of their kind, unless what they do says another before.
/// </summary>
public static class ButtonSFX
{
    public static void Open() => SystemSFX.Answer("SFX/System/add");

    public static void Click() => SystemSFX.Answer("SFX/System/add");

    public static void Close() => SystemSFX.Answer("SFX/System/click");

    public static void Switch() => SystemSFX.Answer("SFX/System/click");

    public static void Ok() => SystemSFX.Answer("SFX/System/ok");

    public static void Cancel() => SystemSFX.Answer("SFX/System/cancel");

    public static void Select() => SystemSFX.Answer("SFX/System/select");

    /// <summary>Plays the sound of something small that pops up.</summary>
    public static void Tip() => SystemSFX.Answer("SFX/System/tip");

    /// <summary>Lets a button be heard that was pressed.</summary>
    public static void Press(Button button) => SystemSFX.Answer(button switch
    {
        { LeadsBack: true } => "SFX/System/cancel",
        EnamelKey { Enamel: Enamel.Gold } => "SFX/System/ok",
        Tab => "SFX/System/tab",
        Choice or Slip or PortraitCard or GoodsFrame => "SFX/System/select",
        Toggle or TickRow => "SFX/System/click",
        _ => "SFX/System/add",
    });
}
