using Vellmarch.Client.Ui.Pages;

namespace Vellmarch.Client.Lobby;

/// <summary>Stands in for a page until somebody wants to see it.</summary>
public sealed class SceneSplitObject(string proxyName, Func<UIFramePage> make)
{
    public string ProxyName => proxyName;

    public UIFramePage? ProxyObjectInScene { get; private set; }

    /// <summary>Makes the page, the first time.</summary>
    public void Init() => ProxyObjectInScene ??= UIFrameManager.ins?.Add(make());
}
