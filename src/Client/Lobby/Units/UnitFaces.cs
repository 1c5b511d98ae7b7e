using Vellmarch.Engine.Assets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Loads the faces of units and keeps them, so that lists show them at once.</summary>
public static class UnitFaces
{
    /// <summary>The number of faces to load in one frame.</summary>
    private const int AtOnce = 20;

    private static readonly Dictionary<int, Texture> kept = [];

    static UnitFaces() => Loop.AddReset(kept.Clear);

    /// <param name="progress">Called with the progress, from 0 to 1.</param>
    public static IEnumerator Load(IReadOnlyList<int> units, Action<float> progress)
    {
        for (int i = 0; i < units.Count; i++)
        {
            if (i % AtOnce == AtOnce - 1)
                yield return null;
            if (!kept.ContainsKey(units[i]) && UnitPhoto.FileOf(units[i]) is { } file)
            {
                AssetLoad<Texture> load = AssetStore.LoadLater<Texture>(file);
                yield return load;
                if (load.Asset is { } face)
                {
                    kept[units[i]] = face;
                    LateAsset.Remember(file, face);
                }
            }
            progress((i + 1f) / units.Count);
        }
    }
}
