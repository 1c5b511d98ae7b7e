namespace Vellmarch.Ui.Models.Scenes;

/// <param name="sourceRT">The picture of the scene's camera; null when there is no such scene.</param>
public delegate void RenderTextureSceneObjectLoaded(string RTSPrefabName, Texture? sourceRT);

/// <summary>
/// Small scenes that are shown inside pages. Each exists once, however many pages show it, and has a place of its own far
/// below the world.
/// </summary>
public sealed class RenderTextureSceneManager : Component
{
    /// <summary>The folder of the scenes' templates.</summary>
    public const string Folder = "RenderTextureScene/";

    private const int RTSMaxCount = 20, RTSOffset = 50, Depth = -250;

    /// <summary>The scene with which the game begins anew, so that nothing is in use any more.</summary>
    private const string FirstScene = "Logo";

    private static RenderTextureSceneManager? ins;

    private readonly Dictionary<string, LiveScene> live = [];

    private sealed class LiveScene(RenderTextureSceneObject scene, int slot)
    {
        public RenderTextureSceneObject Scene => scene;

        public int Slot => slot;

        public int Users { get; set; } = 1;
    }

    public static RenderTextureSceneManager GetInstance()
    {
        if (!ins)
        {
            ins = SceneObject.Spawn(nameof(RenderTextureSceneManager)).Add<RenderTextureSceneManager>();
            ins.Object.KeepAcrossScenes();
        }
        return ins;
    }

    /// <summary>Uses a scene until the caller releases it, and makes it if it does not exist yet.</summary>
    public void GetRenderTextureSceneObject(string RTSPrefabName, RenderTextureSceneObjectLoaded? callback = null)
    {
        if (live.TryGetValue(RTSPrefabName, out LiveScene? known))
            known.Users++;
        else
            known = Make(RTSPrefabName);
        callback?.Invoke(RTSPrefabName, known?.Scene.GetRenderTexture());
    }

    [FixedName]
    public SceneObject? GetRenderTextureSceneRawObject(string RTSPrefabName) => live.GetValueOrDefault(RTSPrefabName)?.Scene.Object;

    /// <summary>Releases a scene; it ends when its last user has released it.</summary>
    public void ReleaseRenderTextureSceneObject(string RTSPrefabName)
    {
        if (!live.TryGetValue(RTSPrefabName, out LiveScene? known) || --known.Users >= 1)
            return;
        known.Scene.Destroy();
        live.Remove(RTSPrefabName);
    }

    protected override void OnCreated() => Engine.Scenes.ActiveChanged += ClearAtStart;

    protected override void OnDestroyed() => Engine.Scenes.ActiveChanged -= ClearAtStart;

    private LiveScene? Make(string name)
    {
        if (Templates.Find(Folder + name) is not { } template)
            return null;
        int slot = Enumerable.Range(0, RTSMaxCount).Except(live.Values.Select(static scene => scene.Slot)).FirstOrDefault(-1);
        if (slot < 0)
        {
            Log.Error($"More than {RTSMaxCount} scenes cannot be drawn at the same time.");
            return null;
        }
        SceneObject copy = template.Copy();
        if (copy.Get<RenderTextureSceneObject>() is not { } scene)
        {
            Log.Error("Miss RenderTextureSceneObject in Prefab : " + name);
            copy.Destroy();
            return null;
        }
        copy.Position = new Vector3(RTSOffset * (slot - RTSMaxCount / 2), Depth, 0);
        copy.Parent = Object;
        return live[name] = new LiveScene(scene, slot);
    }

    private void ClearAtStart(string before, string next)
    {
        if (next != FirstScene)
            return;
        foreach (LiveScene scene in live.Values)
            scene.Scene.Destroy();
        live.Clear();
    }
}
