using Vellmarch.Engine.World;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>Numbers along two edges of a map, by which cells can be named.</summary>
public sealed class GridRuler : Widget
{
    private const float Away = 0.95f, Ground = 0.9f;

    public void Measure(int width, int depth)
    {
        Object.DestroyChildren();
        for (int x = 0; x < width; x++)
            Mark(x, new Vector3(x, Ground, -Away));
        for (int z = 0; z < depth; z++)
            Mark(z, new Vector3(width - 1 + Away, Ground, z));
    }

    private void Mark(int number, Vector3 place) => Children.Add(new Label
    {
        Name = "number", Text = $"{number}", Style = Lettering.Strong.In(Palette.Paper).Outlined(),
        Parts = { new WorldAnchor { Place = place } },
    });
}
