namespace Vellmarch.Ui.Pages;

/// <summary>Decides which object answers the back key: the one that was opened last, or the one that covers all others.</summary>
public static class EscKeyDownHandler
{
    private static readonly List<SceneObject> regiterGos = [];

    static EscKeyDownHandler() => Loop.AddReset(regiterGos.Clear);

    public static bool IsEmptyStack => regiterGos.TrueForAll(static go => !go);

    public static void RegisterDoEscKeyDownGo(SceneObject go)
    {
        regiterGos.Remove(go);
        regiterGos.Insert(0, go);
    }

    public static void UnregisterDoEscKeyDownGo(SceneObject go) => regiterGos.Remove(go);

    /// <summary>Whether the back key went down in this frame and this object is the one to answer.</summary>
    public static bool CheckEscKeyDownAndOnlyGoDo(SceneObject go)
    {
        if (!Keys.WentDown(Keys.Back))
            return false;
        // A page may have opened below a message since.
        SceneObject? last = regiterGos.Find(static entry => entry);
        if (last != go && (LayerOf(last).CompareTo(LayerOf(go)) >= 0 || !KeyFocus.IsCoveredBy(go)))
            return false;
        // Closing this object uncovers the next one, which must not answer the same press.
        Keys.Answer(Keys.Back);
        return true;
    }

    private static (bool OnTop, int Depth) LayerOf(SceneObject? go) =>
        go?.Get<Panel>() is { } panel ? (panel.OnTop, panel.Depth) : (false, int.MinValue);
}
