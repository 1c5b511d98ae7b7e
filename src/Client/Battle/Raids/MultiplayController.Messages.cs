using Vellmarch.Battle;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Wire;
using Vellmarch.Shared;
using Message = Vellmarch.Battle.SharedOrders.Message;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>The messages between the machines.</summary>
public sealed partial class MultiplayController
{
    private const string Snapshot = "_syNC_", Wish = "_aSK_";

    /// <summary>The last reported number of orders in each player's battle.</summary>
    private readonly Dictionary<string, int> counts = [];

    /// <summary>How often this player's orders at one point are repeated for others. The room takes only so many.</summary>
    private const int MostRepeats = 3;

    /// <summary>When each player last got all orders from this machine.</summary>
    private readonly Dictionary<string, double> answeredAt = [];

    /// <summary>How often orders were repeated, by their points in the battle.</summary>
    private readonly Dictionary<int, int> repeats = [];

    private sealed record Departure(string? UID);

    private void Listen()
    {
        custom.Enable(true);
        Add(RoomWords.Orders, HearCommand);
        Add(RoomWords.Beat, message => lastBeatTime[message.UID!] = clock());
        Add(RoomWords.CaughtUp, message => caughtUp[message.UID!] = (message.at, clock()));
        Add(RoomWords.Retry, static _ => { });
        custom.Add(RoomWords.TakeOut, OnKicked);
        line.AddAction(RoomWords.Lost, OnDisconnect);
        line.AddAction(RoomWords.HasGone, OnSomeoneDisconnect);
        line.AddAction(RoomWords.HasGone, Count);
        line.AddAction(RoomWords.Talk, Count);
    }

    private void StopListening()
    {
        custom.Enable(false);
        line.RemoveAction(RoomWords.Lost, OnDisconnect);
        line.RemoveAction(RoomWords.HasGone, OnSomeoneDisconnect);
        line.RemoveAction(RoomWords.HasGone, Count);
        line.RemoveAction(RoomWords.Talk, Count);
    }

    /// <summary>Sends a message. No answer is needed, since the room sends it back to the sender too.</summary>
    private void Say(string name, string text) => Say(name, new Dictionary<string, string>
    {
        ["UID"] = uid, ["at"] = Number(Battle?.stageCommands.Count ?? -1), ["msg"] = text,
    });

    private void Say(string name, Dictionary<string, string> fields) =>
        custom.Call(name, fields, new SocketUtil.SocketResponse()).MoveNext();

    private void SayGiven()
    {
        givenAt = clock();
        Say(given!);
    }

    /// <summary>Tells what this player orders. The host's decision after a defeat has a word of its own.</summary>
    private void Say(PlayerCmdBatch batch)
    {
        bool isDecision = batch.cmds is [] or [{ type: StageCommand.CommandType.Retry }, ..];
        Say(isDecision ? RoomWords.Retry : RoomWords.Orders, new Dictionary<string, string>
        {
            ["UID"] = uid, ["at"] = Number(batch.at),
            ["msg"] = !isDecision ? SharedOrders.Given + Json.Write(batch) : batch.cmds.Count > 0 ? "1" : "-1",
        });
    }

    private void Add(string word, Action<Message> take) => custom.Add(word, response => Hear(word, response, take));

    private void Hear(string word, SocketUtil.SocketResponse response, Action<Message> take)
    {
        if (!Json.TryRead(response.result, out Message? message) || message.msg is null || message.UID is not { } speaker)
        {
            Log.Warning("msg not found!!");
            return;
        }
        if (!initPlayerUIDs.Contains(speaker))
            return;
        counts[speaker] = message.at;
        if (message.at >= 0)
            playerOnHalt.Remove(speaker);
        if (orders.Hear(word, message) is { } batch)
            cmdQueue.Add(batch);
        take(message);
    }

    private void HearCommand(Message message)
    {
        string text = message.msg!;
        if (text.StartsWith(Snapshot, StringComparison.Ordinal))
            HearSnapshot(text[Snapshot.Length..], message.UID!);
        else if (SharedOrders.Read(text, SharedOrders.All) is { } all && all.from == message.UID && all.to == uid)
            answer = asked.Remove(message.UID!) ? all : answer;
        else if (text.StartsWith(Command, StringComparison.Ordinal))
            HearComm(text[Command.Length..], message.UID!);
        else if (text == Wish + uid && Battle is not null)
            TellAll(message.UID!, message.at);
    }

    /// <summary>
    /// Sends all orders, and repeats what this player has ordered at the point where the other waits. Not too often: the server cuts off
    /// whoever talks too much, even if others have asked for it.
    /// </summary>
    private void TellAll(string other, int at)
    {
        if (clock() - answeredAt.GetValueOrDefault(other, double.NegativeInfinity) < Patience / 2)
            return;
        answeredAt[other] = clock();
        if (Battle.stageCommands.ElementAtOrDefault(at) is { } missing && repeats.GetValueOrDefault(at) < MostRepeats
            && cmdQueue.Find(batch => batch.from == uid && batch.at == at && batch.cmds.FirstOrDefault() == missing) is { } own)
        {
            repeats[at] = repeats.GetValueOrDefault(at) + 1;
            Say(own);
        }
        Say(RoomWords.Orders, SharedOrders.All + Json.Write(new PlayerCmdBatch { from = uid, to = other, cmds = Battle.stageCommands }));
    }

    private void HearSnapshot(string text, string speaker)
    {
        if (speaker == room.hostID && speaker != uid && Json.TryRead(text, out StageSyncInfo? info))
            told = info;
    }

    private static string Number(int value) => $"{value}";
}
