using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Shared;

namespace Vellmarch.Ui.Models;

/// <summary>Gives all models their faces.</summary>
public static class Faces
{
    private const string Path = "Unit/_builtin/faces";

    private sealed class Cells
    {
        public int columns;
        public int rows;
        public string[] kinds = [];
        public string[] moods = [];
    }

    public static void Register() => FaceSheet.Source = static () =>
        AssetStore.Load<Texture>(Path) is { } picture && Json.TryRead(AssetStore.Load<TextAsset>(Path)?.Text, out Cells? cells)
            ? new FaceSheet(picture, cells.columns, cells.rows, cells.kinds, cells.moods)
            : null;
}
