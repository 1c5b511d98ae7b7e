using Vellmarch.Battle;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Wire;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>The messages between the machines.</summary>
public sealed partial class MultiplayController
{
    private const string Batch = "_CMd_", Snapshot = "_syNC_", Wish = "_aSK_", AllOrders = "_aLL_";

    /// <summary>The last reported number of orders in each player's battle.</summary>
    private readonly Dictionary<string, int> counts = [];

    /// <summary>When each player last got all orders from this machine.</summary>
    private readonly Dictionary<string, float> answeredAt = [];

    /// <param name="UID">The sender. The server makes sure that it is the right one.</param>
    /// <param name="at">The number of orders in the sender's battle; below 0 while it is loading.</param>
    /// <param name="msg">The content.</param>
    private sealed record Message(string? UID, int at, string? msg);

    private sealed record Departure(string? UID);

    private void Listen()
    {
        custom.Enable(true);
        custom.Add(RoomWords.Orders, response => Hear(response, HearCommand));
        custom.Add(RoomWords.Beat, response => Hear(response, HearBeat));
        custom.Add(RoomWords.CaughtUp, response => Hear(response, message => caughtUp[message.UID!] = (message.at, clock())));
        custom.Add(RoomWords.Retry, response => Hear(response, HearDecision));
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
        if (Battle.IsOver)
            Say(RoomWords.Retry, given!.cmds.Count > 0 ? "1" : "-1");
        else
            Say(RoomWords.Orders, Batch + Json.Write(given));
    }

    private void Hear(SocketUtil.SocketResponse response, Action<Message> take)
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
        take(message);
    }

    private void HearCommand(Message message)
    {
        string text = message.msg!;
        if (Read<PlayerCmdBatch>(text, Batch) is { at: >= 0, cmds.Count: > 0 } batch && batch.from == message.UID)
            Take(batch);
        else if (Read<StageSyncInfo>(text, Snapshot) is { } info && message.UID == room.hostID && message.UID != uid)
            told = info;
        else if (Read<PlayerCmdBatch>(text, AllOrders) is { } all && all.from == message.UID && all.to == uid)
            answer = asked.Remove(message.UID!) ? all : answer;
        else if (text.StartsWith(Command, StringComparison.Ordinal))
            HearComm(text[Command.Length..], message.UID!);
        else if (text == Wish + uid && Battle is not null)
            TellAll(message.UID!);
    }

    /// <summary>Sends all orders, not too often: the server cuts off whoever talks too much, even if others have asked for it.</summary>
    private void TellAll(string other)
    {
        if (clock() - answeredAt.GetValueOrDefault(other, float.NegativeInfinity) < Patience / 2)
            return;
        answeredAt[other] = clock();
        Say(RoomWords.Orders, AllOrders + Json.Write(new PlayerCmdBatch { from = uid, to = other, cmds = Battle.stageCommands }));
    }

    /// <summary>Reads the record after a word; null for texts that begin otherwise or cannot be read.</summary>
    private static T? Read<T>(string text, string word) where T : class =>
        text.StartsWith(word, StringComparison.Ordinal) && Json.TryRead(text[word.Length..], out T? record) ? record : null;

    /// <summary>
    /// Treats the host's decision after a defeat as an order, so that its place among departures is the same on all machines.
    /// </summary>
    private void HearDecision(Message message) => Take(new PlayerCmdBatch
    {
        from = message.UID, at = message.at,
        cmds = message.msg == "1" ? [new StageCommand { type = StageCommand.CommandType.Retry }] : [],
    });

    private void Take(PlayerCmdBatch batch)
    {
        cmdQueue.Add(batch);
        Await(batch, pending.Count);
    }

    private void Await(PlayerCmdBatch batch, int place)
    {
        pending.Insert(place, batch);
        beatsBefore[batch] = new(beats);
    }

    private static string Number(int value) => $"{value}";
}
