namespace Vellmarch.Ui.Widgets;

/// <summary>A card that can show goods of some kind.</summary>
public abstract class BaseCard : Button
{
    public abstract void Setup(ObjectType type, int id);
}

/// <summary>Learns which of the cards below it was pressed, and which was held.</summary>
public class UISelector : Panel
{
    public Action<UISelectorNode>? OnSelect { get; set; }

    /// <summary>Called when a card is held; without it, holding counts as a press.</summary>
    public Action<UISelectorNode>? OnHold { get; set; }
}

/// <summary>Lets the player choose the card on its object from the cards of a <see cref="UISelector"/>.</summary>
public sealed class UISelectorNode : Component, IClicked, IPressed
{
    private const float HoldTime = 0.45f;

    private double? heldUntil;

    public void Setup(ObjectType nodeType, int nodeId) => GetCard<BaseCard>()?.Setup(nodeType, nodeId);

    /// <summary>The card, if it is of the given type.</summary>
    public T? GetCard<T>() where T : BaseCard => Object.Get<T>();

    public void Select() => Object.GetAbove<UISelector>()?.OnSelect?.Invoke(this);

    public void Hold()
    {
        if (Object.GetAbove<UISelector>() is { } selector)
            (selector.OnHold ?? selector.OnSelect)?.Invoke(this);
    }

    void IClicked.OnClick() => Select();

    void IPressed.OnPress(bool down) => heldUntil = down ? Clock.RealTime + HoldTime : null;

    protected override void OnDisabled() => heldUntil = null;

    protected override void OnUpdate()
    {
        if (heldUntil is not { } end || Clock.RealTime < end)
            return;
        heldUntil = null;
        if (Pointer.IsDragging)
            return;
        Pointer.CancelClick();
        Hold();
    }
}
