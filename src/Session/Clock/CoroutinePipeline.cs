using System.Collections;

namespace Vellmarch.Session;

/// <summary>Runs several routines in parallel as a single one.</summary>
[FixedName]
public sealed class CoroutinePipeline
{
    private readonly List<IEnumerator> coroutines = [];
    private readonly List<bool> active = [];
    private int activeCoroutineCount;

    public void Reset()
    {
        coroutines.Clear();
        active.Clear();
        activeCoroutineCount = 0;
    }

    public void AddCoroutine(IEnumerator e)
    {
        coroutines.Add(e);
        active.Add(true);
    }

    /// <summary>Advances every routine by one step each time; waits for what the last of them yields.</summary>
    public IEnumerator Run()
    {
        activeCoroutineCount = coroutines.Count;
        while (activeCoroutineCount > 0)
        {
            object? wait = null;
            for (int i = 0; i < coroutines.Count; i++)
            {
                if (!active[i])
                    continue;
                if (coroutines[i].MoveNext())
                {
                    wait = coroutines[i].Current;
                }
                else
                {
                    active[i] = false;
                    activeCoroutineCount--;
                }
            }
            yield return wait;
        }
        Reset();
    }
}
