using System.Collections;

namespace Vellmarch.Engine;

/// <summary>A running routine. Others can wait for it or stop it; a stopped one runs its "finally" blocks.</summary>
public sealed class Routine : IOperation
{
    private readonly Stack<IEnumerator> levels = new();
    private object? waitingFor;
    private double waitEnds;
    private int frame;
    private bool stepping, stopped;

    internal Routine(Component? owner, string? name, IEnumerator steps)
    {
        Owner = owner;
        Name = name;
        levels.Push(steps);
    }

    public bool IsDone { get; private set; }

    internal Component? Owner { get; }

    internal string? Name { get; }

    /// <summary>Ends the routine. A step that is running right now is still finished.</summary>
    public void Stop()
    {
        stopped = true;
        if (!stepping)
            End();
    }

    /// <summary>Continues the routine if its wait is over.</summary>
    internal void Resume(bool endOfFrame)
    {
        if (!IsDone && IsReady(endOfFrame))
            Step();
    }

    internal void Step()
    {
        stepping = true;
        try
        {
            while (!stopped && levels.TryPeek(out IEnumerator? current))
            {
                if (!current.MoveNext())
                {
                    (levels.Pop() as IDisposable)?.Dispose();
                    continue;
                }
                if (current.Current is IEnumerator inner)
                {
                    levels.Push(inner);
                    continue;
                }
                if (current.Current is IOperation { IsDone: true })
                    continue;
                WaitFor(current.Current);
                return;
            }
            End();
        }
        catch (Exception error)
        {
            Log.Error($"A routine of {Owner?.GetType().Name ?? "the program"} failed and has ended", error);
            End();
        }
        finally
        {
            stepping = false;
            if (stopped)
                End();
        }
    }

    private void WaitFor(object? what)
    {
        waitingFor = what;
        frame = Clock.Frame;
        if (what is Wait wait)
            waitEnds = wait.Length + (wait.Kind == WaitKind.Seconds ? Clock.Time : Clock.RealTime);
        else if (what is not (null or IOperation))
            Log.Warning(
                $"A routine of {Owner?.GetType().Name ?? "the program"} waits for a {what.GetType().Name}, which means nothing; it goes on with the next frame.");
    }

    private bool IsReady(bool endOfFrame)
    {
        if (waitingFor is Wait { Kind: WaitKind.EndOfFrame })
            return endOfFrame;
        if (endOfFrame || frame == Clock.Frame)
            return false;
        return waitingFor switch
        {
            IOperation operation => operation.IsDone,
            Wait { Kind: WaitKind.Seconds } => Clock.Time >= waitEnds,
            Wait { Kind: WaitKind.RealSeconds } => Clock.RealTime >= waitEnds,
            Wait { Kind: WaitKind.Condition } wait => Holds(wait),
            _ => true,
        };
    }

    private bool Holds(Wait wait)
    {
        try
        {
            if (wait.Condition!())
                return true;
        }
        catch (Exception error)
        {
            Log.Error($"The condition '{wait.What}' failed; the routine goes on", error);
            return true;
        }
        if (Clock.RealTime < waitEnds)
            return false;
        Log.Warning($"Waited {wait.Length:0.#} s in vain for: {wait.What}");
        return true;
    }

    private void End()
    {
        if (IsDone)
            return;
        IsDone = true;
        while (levels.TryPop(out IEnumerator? level))
        {
            try
            {
                (level as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Error($"The clean-up of a routine of {Owner?.GetType().Name ?? "the program"} failed", error);
            }
        }
    }
}
