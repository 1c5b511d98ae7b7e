namespace Vellmarch.Engine.Interface;

/// <summary>An invisible area that keeps all touches from what lies behind it. Without a size of its own it covers everything.</summary>
public class Blocker : Widget, IClicked
{
    private const float Everything = 100_000;

    public Blocker()
    {
        Touchable = true;
        Width = Height = Everything;
    }

    /// <summary>Called when somebody clicks on it, as for a menu that closes when one clicks beside it.</summary>
    public Action? Clicked { get; set; }

    void IClicked.OnClick() => Clicked?.Invoke();
}
