using System.Collections;
using Vellmarch.Battle;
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
    private static IReadOnlyList<int> Company
    {
        get
        {
            var team = ClientData.instance.userData?.GetTeamList(UserDataObject.Selected, true) ?? [];
            return luggage is null ? team : team.FindAll(luggage.Health.ContainsKey);
        }
    }

    private IEnumerator GoToNextWave(StageCache next)
    {
        luggage = new Luggage(
            Battle.Units.Where(static unit => unit is { Team: (int)GameState.Turn.Player, HP: > 0, isSummoned: false }).ToDictionary(static unit => unit.UnitID, static unit => unit.HP),
            Battle.GetMorale((int)GameState.Turn.Player));
        ClientData.instance.stageCache = next;
        QuestPassData.stageID = next.questID;
        Page.Tell(Caption.Get("Battle_nextWave", $"{next.ContinuousNowNumber}", $"{next.ContinuousWaves!.Count}"));
        yield return Wait.Seconds(1.5f);
        MySceneManager.SwitchScene(MySceneManager.Type.STAGE);
    }

    /// <summary>Those who have fallen stay away, and the others are as they were.</summary>
    private static void Unpack(StageSettingData settings, int moraleInherit)
    {
        if (luggage is not { } brought)
            return;
        luggage = null;
        settings.isNotFirstWave = true;
        settings.Morales.Add(new StageSettingData.Morale { force = (int)GameState.Turn.Player, morale = Math.Min(brought.Morale, moraleInherit) });
        foreach (var unit in settings.units.Where(static unit => unit.team == (int)GameState.Turn.Player))
            unit.HP = brought.Health.GetValueOrDefault(unit.ID, -1);
    }
}
