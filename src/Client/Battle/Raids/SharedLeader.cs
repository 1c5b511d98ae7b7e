using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Leads all units of a battle that several players fight, and asks this player when it is their turn.</summary>
public sealed class SharedLeader(SceneController stage, MultiplayController shared) : IStageLeader
{
    private readonly List<StageCommand> coming = [], decided = [];

    /// <summary>Nothing more comes for the battle that is shown: the line has ended, or the battle had to be played again.</summary>
    public bool HasEnded => shared.IsCutOff || shared.Battle != stage.Battle;

    public bool IsGivenUp => shared.IsGivenUp;

    public IEnumerator Decide(List<StageCommand> orders)
    {
        while (!HasEnded && !IsGivenUp)
        {
            bool isAsked = IsUpToPlayer();
            if (coming.Count > 0)
                break;
            if (isAsked && !stage.Battle.IsOver)
            {
                TakeBackWay();
                yield return stage.Input.Decide(decided);
                if (decided.Count > 0)
                    shared.SendCmds([.. decided]);
                continue;
            }

            stage.Input.Watch(!stage.Battle.IsOver && decided.Count == 0);
            yield return null;
        }

        stage.Input.Watch(false);
        stage.Hud.Time.SetShown(false);
        TakeBackWay();
        orders.AddRange(coming);
        coming.Clear();
    }

    /// <summary>Leaves the others. What the machines have said stays in the player's folder, for those who look for faults.</summary>
    public void End()
    {
        LocalFileHandler.instance.Save(Json.Write(shared.cmdQueue), "MPCmdList.js");
        shared.Dispose();
    }

    /// <summary>Looks whether the battle goes on without the player's decision.</summary>
    public bool IsUpToPlayer()
    {
        if (coming.Count == 0)
            coming.AddRange(shared.Next());
        ShowTime();
        return coming.Count == 0 && shared.IsMyTurn && !HasEnded;
    }

    /// <summary>Puts a unit back that stands where the player has led it, unless that order is the one that comes.</summary>
    private void TakeBackWay()
    {
        if (decided is [{ type: StageCommand.CommandType.Move } move, ..] && coming.FirstOrDefault() != move
            && stage.Battle.GetUnitWithInitIdx(move.subUnitIdx) is { } unit)
            stage.FigureOf(unit.UniqueBattleFieldID)?.Place(unit.gridPos);
        decided.Clear();
    }

    private void ShowTime()
    {
        float? left = stage.Battle.IsOver ? null : shared.TimeLeft;
        stage.Hud.Time.SetShown(left is not null);
        if (left is { } seconds)
            stage.Hud.Time.Show(NameOf(shared.tokenHolderUID), seconds);
    }

    private string NameOf(string? player) =>
        stage.Battle.Settings.playerData.Find(one => one.UID == player)?.avatarData?.name ?? "";
}
