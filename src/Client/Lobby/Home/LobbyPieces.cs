using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>Parts of the interface that stay in the lobby beside the pages, each made once. They appear with the home page only.</summary>
public sealed class LobbyPieces(SceneObject parent)
{
    private readonly Dictionary<string, SceneObject> pieces = [];
    private readonly HashSet<SceneObject> resting = [];

    /// <summary>Shows a piece by the path of its template; null when there is none.</summary>
    public SceneObject? Open(string path)
    {
        if (pieces.GetValueOrDefault(path) is not { } piece || !piece)
        {
            if (FileManager.LoadPrefab(path)?.Copy(parent) is not { } made)
                return null;
            pieces[path] = piece = made;
        }
        piece.Show();
        return piece;
    }

    public void HideAll()
    {
        resting.Clear();
        foreach (SceneObject piece in pieces.Values.Where(static piece => piece is { ActiveInScene: true }))
        {
            resting.Add(piece);
            piece.Hide();
        }
    }

    /// <summary>Shows the pieces again that were visible before.</summary>
    public void Restore()
    {
        foreach (SceneObject piece in resting)
            piece.Show();
        resting.Clear();
    }
}
