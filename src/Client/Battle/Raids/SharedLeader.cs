using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Leads all units of a multiplayer battle, and asks this player when it is their turn.</summary>
public sealed class SharedLeader(SceneController stage, MultiplayController shared) : IStageLeader
{
    private readonly List<StageCommand> coming = [], decided = [];

    /// <summary>The player whose decision is being watched, and the turn.</summary>
    private (string? Player, int Turn) watched;

    /// <summary>The last turn in which this player was told to decide, and of which try.</summary>
    private (int Try, int Turn) told;

    /// <summary>Whether the shown battle has ended here: the connection is closed, or the battle was rebuilt.</summary>
    public bool HasEnded => shared.IsCutOff || shared.Battle != stage.Battle;

    public bool IsGivenUp => shared.IsGivenUp;

    /// <summary>Whether this player has to decide, as far as the others have been heard.</summary>
    public bool IsUpToPlayer => coming.Count == 0 && shared.IsMyTurn && !HasEnded;

    public IEnumerator Decide(List<StageCommand> orders)
    {
        while (!HasEnded && !IsGivenUp)
        {
            Hear();
            if (coming.Count > 0)
                break;
            if (IsUpToPlayer && !stage.Battle.IsOver)
            {
                TakeBackWay();
                Announce();
                yield return AskPlayer();
                if (decided.Count > 0)
                    shared.SendCmds([.. decided]);
                continue;
            }
            stage.Input.Watch(!stage.Battle.IsOver && decided.Count == 0);
            LookAtDecider();
            yield return null;
        }
        stage.Input.Watch(false);
        stage.Hud.Time.SetShown(false);
        TakeBackWay();
        orders.AddRange(coming);
        coming.Clear();
    }

    /// <summary>Leaves the room. All received orders are saved in the player's folder, to help find errors.</summary>
    public void End()
    {
        LocalFileHandler.instance.Save(Json.Write(shared.cmdQueue), "MPCmdList.js");
        shared.Dispose();
    }

    /// <summary>Fetches the next orders. On the way, a silent player's turn may end, and the battle may be replaced.</summary>
    private void Hear()
    {
        if (coming.Count == 0)
            coming.AddRange(shared.Next());
        ShowTime();
    }

    /// <summary>
    /// Lets this player decide, and hears the others meanwhile. What the player has ordered is sent before anybody else is heard.
    /// </summary>
    private IEnumerator AskPlayer()
    {
        IEnumerator hand = stage.Input.Decide(decided);
        while (hand.MoveNext())
        {
            yield return hand.Current;
            if (!stage.Input.HasDecided)
                Hear();
        }
    }

    /// <summary>Puts a unit back onto its cell if the player has moved it and another order comes first.</summary>
    private void TakeBackWay()
    {
        if (decided.Find(static order => order.type == StageCommand.CommandType.Move) is { } move && !coming.Contains(move)
            && stage.Battle.GetUnitWithInitIdx(move.subUnitIdx) is { } unit)
            stage.FigureOf(unit.UniqueBattleFieldID)?.Place(unit.gridPos);
        decided.Clear();
    }

    /// <summary>Tells this player that their turn has come, while they can already decide.</summary>
    private void Announce()
    {
        GameState state = stage.Battle.gameState;
        (int, int) now = (stage.Battle.Retries, state.Now);
        if (told == now || stage.Hud is not OrderHud hud)
            return;
        told = now;
        stage.StartRoutine("turn", hud.Announce(GameState.Turn.Player, state.TurnCount));
    }

    /// <summary>Shows the unit of another player who begins to decide. Then this player may look around.</summary>
    private void LookAtDecider()
    {
        (string?, int) now = (shared.tokenHolderUID, stage.Battle.gameState.TurnCount);
        if (now == watched || coming.Count > 0)
            return;
        watched = now;
        if (stage.Battle.Ready.FirstOrDefault(unit => unit.ownerUID == shared.tokenHolderUID) is { } unit)
            stage.View.LookAt(stage.Field.PlaceOf(unit.gridPos));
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
