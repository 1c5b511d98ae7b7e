using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Something to press. It has a sprite for each state, or none at all when others draw what is pressed. Switched off it
/// still stands there, looks disabled, and keeps touches from what lies behind.
/// </summary>
public class Button : Sprite, IPressed, IClicked
{
    private const float HoverTime = 0.12f, PressTime = 0.06f;

    private bool isPosed;

    static Button() => Loop.AddReset(static () => Answered = static _ => { });

    public Button() => Touchable = true;

    /// <summary>Runs with each click. Others can be added, and code can run them all with <see cref="Click"/>.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Told of each button that the player has pressed, once it has done its work: it gives buttons their sound.</summary>
    public static Action<Button> Answered { get; set; } = static _ => { };

    /// <summary>Runs when the button goes down, and when it comes up again, also beside it.</summary>
    public Action<bool>? Pressed { get; set; }

    /// <summary>Does what a click does, whether or not the button can be pressed.</summary>
    public virtual void Click() => Clicked?.Invoke();

    /// <summary>Whether a press does anything.</summary>
    protected internal virtual bool IsUsed => Clicked != null;

    /// <summary>Whether it is the button that leads on, which Enter presses while nothing else has the focus.</summary>
    protected internal virtual bool LeadsOn => false;

    /// <summary>
    /// Whether the way on costs something, such as oil or one of the day's visits. The keys only press it when an arrow has led to it, or a
    /// click to its page.
    /// </summary>
    protected internal virtual bool IsPaid => false;

    /// <summary>Whether it is the button that leads back, which the back key presses where nothing else uses it.</summary>
    public bool LeadsBack { get; init; }

    /// <summary>
    /// Whether another press takes back what the last one has done, as on a switch. Whoever makes a double click means it once, so the
    /// second click does nothing there.
    /// </summary>
    public bool TakesBack { get; set; }

    // ---- States

    /// <summary>Runs from 0 to 1 while the pointer is over it.</summary>
    public float Hover { get; private set; }

    /// <summary>Runs from 0 to 1 while it is held down.</summary>
    public float Press { get; private set; }

    public string HoverSprite { get; set => Change(ref field, value ?? ""); } = "";

    public Color HoverColor { get; set => Change(ref field, value); } = Color.White;

    public Color PressedColor { get; set => Change(ref field, value); } = new(0.85f, 0.85f, 0.85f);

    public Color DisabledColor { get; set => Change(ref field, value); } = new(0.5f, 0.5f, 0.5f);

    /// <summary>Whether the colour answers to the pointer and to being switched off.</summary>
    public bool Reacts { get; set => Change(ref field, value); } = true;

    /// <summary>Fixes the look of the button, whatever the pointer does: for pictures and for lessons that point at it.</summary>
    public void Pose(float hover, float press)
    {
        isPosed = true;
        Feel(hover, press);
    }

    /// <summary>Shows for a moment that it was pressed, for presses without a pointer.</summary>
    internal void Sink() => Feel(1, 1);

    void IPressed.OnPress(bool down) => Pressed?.Invoke(down);

    void IClicked.OnClick()
    {
        if (TakesBack && Pointer.IsSecondClick)
            return;
        Click();
        Answered(this);
    }

    protected internal override bool IsDrawn => Object.ActiveInScene;

    protected override void OnDisabled() => Feel(0, 0);

    protected override void OnUpdate()
    {
        bool isOver = Pointer.Hovered == Object || KeyFocus.Current == this, isHeld = isOver && Pointer.Pressed == Object
            && !Pointer.IsDragging;
        float hover = isOver ? 1 : 0, press = isHeld ? 1 : 0;
        if (!isPosed && (Hover != hover || Press != press))
            Feel(Easing.Approach(Hover, hover, Clock.RealDelta / HoverTime), Easing.Approach(Press, press, Clock.RealDelta / PressTime));
    }

    protected internal override void Paint(Pen pen)
    {
        string sprite = Enabled && Hover > 0.5f ? HoverSprite : SpriteName;
        Color tint = !Enabled ? DisabledColor : Color.Lerp(Color.Lerp(Color.White, HoverColor, Hover), PressedColor, Press);
        Show(pen, sprite.Length > 0 ? sprite : SpriteName, Reacts ? Color * tint : Color);
    }

    private void Feel(float hover, float press)
    {
        if ((Hover, Press) == (hover, press))
            return;
        (Hover, Press) = (hover, press);
        Arrange();
        Repaint();
    }
}
