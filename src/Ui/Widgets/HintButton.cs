namespace Vellmarch.Ui.Widgets;

/// <summary>Shows a hint with one press and takes it away with the next.</summary>
public sealed class HintButton : RoundButton
{
    public HintButton()
    {
        (Icon, Diameter, TakesBack) = ("HelpCircle", 34, true);
        Clicked = SwitchHint;
    }

    public Widget? hint
    {
        get;
        set
        {
            field = value;
            value.Hide();
        }
    }

    public void SwitchHint() => hint.SetShown(!hint.IsShown());

    protected override void OnDisabled()
    {
        hint.Hide();
        base.OnDisabled();
    }
}
