namespace Vellmarch.Battle;

/// <summary>
/// A heap with the least item at its root. Among equal items the order depends on how they came in, and always in the same way:
/// routes must not differ between machines.
/// </summary>
public sealed class BinaryHeap<T>(IComparer<T> comparer)
{
    private readonly List<T> items = [];

    public int Count => items.Count;

    public void Clear() => items.Clear();

    public void Insert(T newItem)
    {
        items.Add(newItem);
        int hole = items.Count - 1;
        for (int parent = (hole - 1) / 2; hole > 0 && comparer.Compare(items[parent], newItem) > 0; parent = (hole - 1) / 2)
        {
            items[hole] = items[parent];
            hole = parent;
        }
        items[hole] = newItem;
    }

    public T RemoveRoot()
    {
        if (items.Count == 0)
            throw new InvalidOperationException("The heap is empty.");
        (T root, T moved) = (items[0], items[^1]);
        items.RemoveAt(items.Count - 1);
        if (items.Count == 0)
            return root;
        int hole = 0;
        while (hole < items.Count / 2)
        {
            int child = 2 * hole + 1;
            if (child < items.Count - 1 && comparer.Compare(items[child], items[child + 1]) > 0)
                child++;
            if (comparer.Compare(items[child], moved) >= 0)
                break;
            items[hole] = items[child];
            hole = child;
        }
        items[hole] = moved;
        return root;
    }
}
