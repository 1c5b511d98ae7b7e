namespace Vellmarch.Ui.Pages;

/// <summary>Answers the back key (Escape) while its object is shown, unless something that was opened later answers it.</summary>
public sealed class BackKey(Action pressed) : Component
{
    /// <summary>Whether windows that cover the object keep the key, even if they do not answer it.</summary>
    public bool OnlyUncovered { get; init; }

    protected override void OnEnabled() => EscKeyDownHandler.RegisterDoEscKeyDownGo(Object);

    protected override void OnDisabled() => EscKeyDownHandler.UnregisterDoEscKeyDownGo(Object);

    protected override void OnUpdate()
    {
        if (OnlyUncovered && KeyFocus.IsCovered || !EscKeyDownHandler.CheckEscKeyDownAndOnlyGoDo(Object))
            return;
        pressed();
        ButtonSFX.Cancel();
    }
}
