using System.Collections;

namespace Vellmarch.Engine;

/// <summary>All running routines. They resume in the order in which they were started.</summary>
public sealed class RoutineRunner
{
    private readonly List<Routine> running = [];

    internal int Count => running.Count;

    internal Routine Start(Component? owner, string? name, IEnumerator steps)
    {
        Routine routine = new(owner, name, steps);
        if (owner != null && !(owner.IsAlive && owner.Object.ActiveInScene))
        {
            Log.Warning($"{owner.GetType().Name} on '{owner.Name}' is hidden and cannot start a routine.");
            routine.Stop();
            return routine;
        }
        running.Add(routine);
        routine.Step();
        return routine;
    }

    internal void Stop(Component owner, string name)
    {
        foreach (Routine routine in running.ToArray())
        {
            if (routine.Owner == owner && routine.Name == name)
                routine.Stop();
        }
    }

    internal bool IsRunning(Component owner, string name) =>
        running.Exists(routine => routine.Owner == owner && routine.Name == name && !routine.IsDone);

    internal void StopAll(Component owner)
    {
        for (int i = 0; i < running.Count; i++)
        {
            if (running[i].Owner == owner && !running[i].IsDone)
                running[i].Stop();
        }
    }

    internal void Resume(bool endOfFrame)
    {
        // Routines started meanwhile have just run; they wait for the next frame.
        int count = running.Count;
        for (int i = 0; i < count; i++)
            running[i].Resume(endOfFrame);
        running.RemoveAll(static routine => routine.IsDone);
    }

    internal void Clear()
    {
        foreach (Routine routine in running.ToArray())
            routine.Stop();
        running.Clear();
    }
}
