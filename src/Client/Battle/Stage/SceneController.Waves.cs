using System.Collections;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Some stages are one fight in several waves: health and spirit are taken along, and nobody gets up in between.</summary>
public sealed partial class SceneController
{
    /// <summary>What the company takes along into the next wave.</summary>
    /// <param name="Health">Of everybody who still stands.</param>
    private sealed record Luggage(IReadOnlyDictionary<int, int> Health, int Morale);

    private static Luggage? luggage;

    private static bool IsWave => ClientData.instance.stageCache?.ContinuousWaves is { Count: > 0 };

    /// <summary>The members of the team who come in, which in a later wave are those who still stood.</summary>
    private static IEnumerable<int> Company
    {
        get
        {
            List<int> team = ClientData.instance.userData?.GetTeamList(UserDataObject.Selected, true) ?? [];
            return luggage is null ? team : team.Where(luggage.Health.ContainsKey);
        }
    }

    private IEnumerator GoToNextWave(StageCache next)
    {
        luggage = new Luggage(
            Units.Where(static unit => unit is { Team: (int)GameState.Turn.Player, HP: > 0, isSummoned: false }).ToDictionary(static unit => unit.UnitID, static unit => unit.HP),
            GetMorale((int)GameState.Turn.Player));
        ClientData.instance.stageCache = next;
        QuestPassData.stageID = next.questID;
        page.Tell(Caption.Get("Battle_nextWave", $"{next.ContinuousNowNumber}", $"{next.ContinuousWaves!.Count}"));
        yield return Wait.Seconds(1.5f);
        MySceneManager.SwitchScene(MySceneManager.Type.STAGE);
    }

    private void Unpack()
    {
        if (luggage is not { } brought)
            return;
        luggage = null;
        foreach (Unit unit in Units.Where(unit => unit.Team == (int)GameState.Turn.Player && brought.Health.ContainsKey(unit.UnitID)))
        {
            unit.HP = Math.Min(unit.MaxHP, brought.Health[unit.UnitID]);
            figures.GetValueOrDefault(unit)?.Refresh();
        }
        SetMorale((int)GameState.Turn.Player, Math.Min(brought.Morale, quest.moraleInherit));
    }
}
