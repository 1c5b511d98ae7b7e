using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The faces of a team side by side, for places too small for cards. Its position is its left end.</summary>
public class TeamFaces : Widget
{
    private const float Gap = 3;

    private readonly GoodsFrame[] faces;

    public TeamFaces(float size, int most = UserDataObject.TeamPlaces)
    {
        faces = new GoodsFrame[most];
        (Name, Pivot, Width, Height) = ("team", Pivot.Left, most * (size + Gap) - Gap, size);
        for (int i = 0; i < most; i++)
            faces[i] = new GoodsFrame
            {
                Name = $"face {i + 1}", Width = size, Height = size, Touchable = false,
                Position = new Vector2(size / 2 + i * (size + Gap), 0),
            };
        Children.Add(faces);
    }

    /// <param name="isUp">Whether the unit on a place is still alive; the others are dark. Null when all are alive.</param>
    public void Show(IReadOnlyList<int> units, Func<int, bool>? isUp = null) => Show(units.Count, (face, i) =>
    {
        face.ShowGoods(Goods.Unit(units[i]));
        face.Enabled = isUp?.Invoke(i) != false;
    });

    /// <summary>Shows units of another player.</summary>
    public void Show(PlayerInfo owner, IReadOnlyList<UnitObject> units) =>
        Show(units.Count, (face, i) => face.ShowLeader(owner with { Leader = units[i] }));

    private void Show(int count, Action<GoodsFrame, int> fill)
    {
        for (int i = 0; i < faces.Length; i++)
        {
            faces[i].SetShown(i < count);
            if (i < count)
                fill(faces[i], i);
        }
    }
}
