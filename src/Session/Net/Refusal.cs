using System.Globalization;
using System.Text;
using System.Text.Json;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Net;

/// <summary>The reason why the server refused a request.</summary>
/// <param name="Word">The key of a caption, a number, or already the text for the player.</param>
/// <param name="Caption">The text for the player.</param>
/// <param name="Asks">The message that asks the client to do something; null for most refusals.</param>
public sealed record Refusal(string Word, string Caption, ClientMsgObject? Asks = null)
{
    /// <summary>The words in place of good replies with which older servers refuse.</summary>
    private static readonly string[] InPlaceOfReplies = ["err", "not_enough_ap", "incorrect_time"];

    /// <summary>The fields in which replies report a refusal.</summary>
    private sealed record Complaint(
        JsonElement error, JsonElement errorMsg, JsonElement errorCode, JsonElement code, JsonElement msg, bool canRetry);

    public int? Number => int.TryParse(Word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : null;

    /// <summary>
    /// Finds the refusal in a reply: a failed call that brings a word, a number or a packed message. Older servers also send a word in
    /// place of a good reply, or inside its record.
    /// </summary>
    public static Refusal? Find(ServerResponseObject reply)
    {
        if (reply.IsFailed)
            return FromMessage(reply.Result) ?? Of(reply.Result);
        if (InPlaceOfReplies.Any(word => reply.Result.StartsWith(word, StringComparison.Ordinal)))
            return Of(reply.Result);
        // What the player may still agree to is no refusal, but a question.
        if (!reply.Result.StartsWith('{') || !Json.TryRead(reply.Result, out Complaint? complaint) || complaint.canRetry)
            return null;
        string word = Told(complaint.error) ?? Told(complaint.errorMsg) ?? Told(complaint.errorCode)
            ?? (Told(complaint.code) is null ? null : Told(complaint.msg)) ?? "";
        return word == "" ? null : Of(word);
    }

    /// <summary>Reads an error word, which may already be the text for the player, or an error number.</summary>
    public static Refusal Of(string word)
    {
        // At home, the server keeps the accounts on the player's own disk, and fails when that is full.
        string caption = Session.Caption.Get(word == Request.ServerFault && !LocalFileHandler.instance.HasRoom() ? "DiskFull" : word);
        if (caption == "" && !word.Contains(' ', StringComparison.Ordinal))
            caption = Session.Caption.Get("error_WithCode", word);
        return new Refusal(word, caption == "" ? word : caption);
    }

    /// <summary>Reads a message with the actions it asks for, packed as Base64.</summary>
    private static Refusal? FromMessage(string text)
    {
        byte[] bytes = new byte[text.Length];
        if (text.Length < 8 || !Convert.TryFromBase64String(text, bytes, out int length)
            || !Json.TryRead(Encoding.UTF8.GetString(bytes, 0, length), out ClientMsgObject? message))
            return null;
        string?[] args = [.. (message.args ?? []).Select(static arg => Convert.ToString(arg, CultureInfo.InvariantCulture))];
        string caption = Session.Caption.Get(message.msg, args);
        return new Refusal(message.msg, caption == "" ? message.msg : caption, message);
    }

    /// <summary>The text or number in a field; null when it is empty.</summary>
    private static string? Told(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String when value.GetString() is { Length: > 0 } text => text,
        JsonValueKind.Number when value.TryGetInt32(out int number) && number != 0 => value.GetRawText(),
        _ => null,
    };
}
