namespace Vellmarch.Client.Tools;

/// <summary>The former states of something that is edited. Changes of one value that follow each other are a single step.</summary>
public sealed class History<TState> where TState : class
{
    private const int Most = 100;

    private readonly List<TState> undone = [], redone = [];

    /// <summary>The value that is being written.</summary>
    private object? writing;

    public bool CanUndo => undone.Count > 0;

    public bool CanRedo => redone.Count > 0;

    /// <summary>Keeps the state before a change.</summary>
    /// <param name="what">The value that changes; null for a step of its own.</param>
    public void Keep(TState before, object? what = null)
    {
        if (what is null || !what.Equals(writing))
            undone.Add(before);
        writing = what;
        if (undone.Count > Most)
            undone.RemoveAt(0);
        redone.Clear();
    }

    /// <summary>Ends a step: what is written from now on is another one.</summary>
    public void EndStep() => writing = null;

    /// <param name="now">Makes the present state, to which <see cref="Redo"/> leads, from the one that comes back.</param>
    /// <returns>The state before the last step; null when there is none.</returns>
    public TState? Undo(Func<TState, TState> now) => Exchange(undone, redone, now);

    public TState? Redo(Func<TState, TState> now) => Exchange(redone, undone, now);

    private TState? Exchange(List<TState> from, List<TState> to, Func<TState, TState> now)
    {
        EndStep();
        if (from is not [.., var state])
            return null;
        from.RemoveAt(from.Count - 1);
        to.Add(now(state));
        return state;
    }
}
