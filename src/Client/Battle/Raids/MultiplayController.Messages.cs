using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>The messages between the machines.</summary>
public sealed partial class MultiplayController
{
    private const string Batch = "_CMd_", Snapshot = "_syNC_", Wish = "_aSK_", AllOrders = "_aLL_";

    /// <summary>How many orders each player's battle had when the room last heard of it.</summary>
    private readonly Dictionary<string, int> counts = [];

    /// <summary>The line has ended; the others go on alone.</summary>
    public bool IsCutOff { get; private set; }

    /// <param name="UID">The speaker; the server lets nobody speak for somebody else.</param>
    /// <param name="at">How many orders the speaker's battle has; below 0 while it still loads.</param>
    /// <param name="msg">What is said.</param>
    private sealed record Message(string? UID, int at, string? msg);

    private sealed record Departure(string? UID);

    private void Listen()
    {
        custom.Enable(true);
        custom.Add("_cmd", response => Hear(response, HearCommand));
        custom.Add("_beat", response => Hear(response, static _ => { }));
        custom.Add("_wAIt", response => Hear(response, message => caughtUp[message.UID!] = (message.at, clock())));
        custom.Add("_REtrY", response => Hear(response, HearDecision));
        custom.Add("_kicked", OnKicked);
        line.AddAction("disconnect", OnDisconnect);
        line.AddAction("disconnectRoom", OnSomeoneDisconnect);
    }

    private void StopListening()
    {
        custom.Enable(false);
        line.RemoveAction("disconnect", OnDisconnect);
        line.RemoveAction("disconnectRoom", OnSomeoneDisconnect);
    }

    /// <summary>Nobody waits for the room's answer: what has been said comes back.</summary>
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
            Say("_REtrY", given!.cmds.Count > 0 ? "1" : "-1");
        else
            Say("_cmd", Batch + Json.Write(given));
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
        (counts[speaker], lastBeatTime[speaker]) = (message.at, clock());
        if (message.at >= 0)
            playerOnHalt.Remove(speaker);
        take(message);
    }

    private void HearCommand(Message message)
    {
        string text = message.msg!;
        if (text.StartsWith(Batch, StringComparison.Ordinal))
        {
            if (Json.TryRead(text[Batch.Length..], out PlayerCmdBatch? batch) && batch is { at: >= 0, cmds.Count: > 0 }
                && batch.from == message.UID)
                Take(batch);
        }
        else if (text.StartsWith(Snapshot, StringComparison.Ordinal))
        {
            if (Json.TryRead(text[Snapshot.Length..], out StageSyncInfo? info) && message.UID == room.hostID && message.UID != uid)
                told = info;
        }
        else if (text.StartsWith(AllOrders, StringComparison.Ordinal))
        {
            if (Json.TryRead(text[AllOrders.Length..], out PlayerCmdBatch? all) && all.from == message.UID && all.to == uid)
                answer = all;
        }
        else if (text == Wish + uid && Battle is not null)
        {
            PlayerCmdBatch all = new() { from = uid, to = message.UID, cmds = Battle.stageCommands };
            Say("_cmd", AllOrders + Json.Write(all));
        }
    }

    /// <summary>The host's decision after a defeat is an order like any other, so departures come before or after it everywhere.</summary>
    private void HearDecision(Message message) => Take(new PlayerCmdBatch
    {
        from = message.UID, at = message.at,
        cmds = message.msg == "1" ? [new StageCommand { type = StageCommand.CommandType.Retry }] : [],
    });

    private void Take(PlayerCmdBatch batch)
    {
        cmdQueue.Add(batch);
        pending.Add(batch);
    }

    private static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
