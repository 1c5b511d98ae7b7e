namespace Vellmarch.Ui.Widgets;

/// <summary>
/// Keeps a widget up to date while it is shown: <c>Parts = { new Follows(Topic.Goods, ShowPrice) }</c>. It updates it when it comes
/// into view, and once a frame at most when something has changed.
/// </summary>
public sealed class Follows(Topic what, Action show) : Component
{
    private bool isOld;

    protected override void OnEnabled()
    {
        Topics.Changed += Hear;
        isOld = false;
        show();
    }

    protected override void OnDisabled() => Topics.Changed -= Hear;

    protected override void OnLateUpdate()
    {
        if (!isOld)
            return;
        isOld = false;
        show();
    }

    private void Hear(Topic changed) => isOld |= (changed & what) != Topic.None;
}
