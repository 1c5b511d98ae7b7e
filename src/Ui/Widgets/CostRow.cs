namespace Vellmarch.Ui.Widgets;

/// <summary>Shows all costs of something, side by side. Its position is its left end.</summary>
public sealed class CostRow : Widget
{
    private const int Most = 3;
    private const float Gap = 6;

    private readonly CostTag[] tags = new CostTag[Most];

    public CostRow()
    {
        Pivot = Pivot.Left;
        for (int i = 0; i < Most; i++)
            tags[i] = new CostTag { Name = $"cost {i + 1}" };
        Children.Add(tags);
        Height = tags[0].Height;
    }

    /// <summary>Whether the player has enough of everything.</summary>
    public bool IsHeld { get; private set; }

    public void Set(params ReadOnlySpan<Goods> costs)
    {
        IsHeld = true;
        float step = tags[0].Width + Gap;
        for (int i = 0; i < Most; i++)
        {
            tags[i].SetShown(i < costs.Length);
            tags[i].Position = new Vector2(i * step + tags[i].Width / 2, 0);
            if (i >= costs.Length)
                continue;
            tags[i].Show(costs[i]);
            IsHeld &= costs[i].IsHeld;
        }
        Width = Math.Max(1, costs.Length * step - Gap);
    }
}
