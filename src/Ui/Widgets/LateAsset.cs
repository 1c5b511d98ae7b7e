using Vellmarch.Engine.Assets;

namespace Vellmarch.Ui.Widgets;

/// <summary>
/// Fetches pictures for the widget on its object without holding up the game: what is in memory is shown at once, anything else
/// when another thread has read it. Only the last request counts, since cells of lists change what they show.
/// </summary>
public sealed class LateAsset : Component
{
    private static readonly Dictionary<string, WeakReference<object>> Known = [];

    private Func<bool>? hasCome;

    static LateAsset() => Loop.AddReset(Known.Clear);

    /// <param name="show">Called with null while the asset is not loaded yet.</param>
    public static void Show<T>(Component owner, string path, Action<T?> show) where T : class
    {
        LateAsset late = owner.Object.GetOrAdd<LateAsset>();
        late.hasCome = null;
        if (Known.TryGetValue(path, out WeakReference<object>? known) && known.TryGetTarget(out object? asset) && asset is T ready)
        {
            show(ready);
            return;
        }
        Read(owner, path, show);
    }

    /// <summary>Registers an asset, so that it is shown at once from now on, for as long as it is in use.</summary>
    public static void Remember(string path, object asset) => Known[path] = new WeakReference<object>(asset);

    private static void Read<T>(Component owner, string path, Action<T?> show)
        where T : class => Show(owner, AssetStore.LoadLater<T>(path), read =>
    {
        if (read is not null)
            Remember(path, read);
        show(read);
    });

    /// <summary>Shows an asset that is being loaded already.</summary>
    public static void Show<T>(Component owner, AssetLoad<T> load, Action<T?> show) where T : class
    {
        show(null);
        owner.Object.GetOrAdd<LateAsset>().hasCome = () =>
        {
            if (!load.IsDone)
                return false;
            if (load.Asset is { } read)
                show(read);
            return true;
        };
    }

    /// <summary>Drops the running request.</summary>
    public static void Forget(Component owner) => owner.Object.Get<LateAsset>()?.hasCome = null;

    protected override void OnUpdate()
    {
        if (hasCome?.Invoke() == true)
            hasCome = null;
    }
}
