using Vellmarch.Shared.Wire;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Short commands to the other players, such as a call for help.</summary>
public sealed partial class MultiplayController
{
    /// <summary>Seconds between two commands of a player.</summary>
    public const float commCDSec = 5;

    /// <summary>The first command that needs no cell.</summary>
    public const TacticCommType FirstWithoutCell = TacticCommType.IllHelpYou;

    private const string Command = "_COmm_";

    private double commTimer = -2 * commCDSec;

    public enum TacticCommType
    {
        /// <summary>Means nothing to the others.</summary>
        Ignore = 0,
        GoingToward = 1,
        ComeToHere = 2,
        AttackingHere = 3,
        ComeAttackHere = 4,
        HelpMe = 5,
        IllHelpYou = 6,
        NeedSupport = 7,
        Supporting = 8,
    }

    /// <param name="UID">The player who sends it.</param>
    /// <param name="x">The column of the cell; below 0 for commands without one.</param>
    /// <param name="y">The row of the cell.</param>
    public sealed record TacticComm(TacticCommType type, string? UID, int x = -1, int y = -1);

    /// <summary>Called when a player in the battle, perhaps this one, has sent a command.</summary>
    public Action<TacticComm>? Commanded { get; set; }

    /// <summary>The elapsed part of the pause after the player's last command, from 0 to 1.</summary>
    public float Rested => Math.Clamp((float)(clock() - commTimer) / commCDSec, 0, 1);

    /// <summary>Whether the player can send a command: their unit stands, and the pause is over.</summary>
    public bool CanSendComm => Rested >= 1 && StandsFor(uid);

    /// <returns>Whether the command was sent.</returns>
    public bool SendComm(TacticCommType type, Point? cell = null)
    {
        if (!CanSendComm)
            return false;
        commTimer = clock();
        Say(RoomWords.Orders, Command + Json.Write(cell is { } at ? new TacticComm(type, uid, at.X, at.Y) : new TacticComm(type, uid)));
        return true;
    }

    private void HearComm(string text, string speaker)
    {
        if (Json.TryRead(text, out TacticComm? comm) && comm.UID == speaker && comm.type != TacticCommType.Ignore
            && Enum.IsDefined(comm.type) && Battle is not null && StandsFor(speaker))
            Commanded?.Invoke(comm);
    }

    private bool StandsFor(string player) => Battle.Units.Exists(unit => unit.ownerUID == player);
}
