using Vellmarch.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Battles that several players fight together.</summary>
public sealed partial class SceneController
{
    /// <summary>Whether the shown battle has ended for this player alone: the connection is closed, or the battle was rebuilt.</summary>
    internal bool HasLostRoom => together is { HasEnded: true };

    /// <summary>Waits for the host's decision after a defeat, and carries out what the others have done until then.</summary>
    /// <param name="news">Receives the events to show.</param>
    internal IEnumerator HearHost(List<Happening> news)
    {
        while (Battle.IsOver && together is { HasEnded: false, IsGivenUp: false } leader)
        {
            orders.Clear();
            yield return leader.Decide(orders);
            foreach (StageCommand order in orders)
                news.AddRange(Battle.Do(order));
        }
    }

    /// <summary>Opens the scene again if the battle was rebuilt, or leaves it if the connection is closed.</summary>
    internal IEnumerator LeaveShared()
    {
        yield return ShowAgain();
        if (Shared is { IsCutOff: false })
        {
            StageRoad.Enter(Visit);
            yield break;
        }
        yield return Visit.Kind.TellCutOff(this);
        Ending.LeaveField();
    }

    internal void LeaveRoom() => together?.End();
}
