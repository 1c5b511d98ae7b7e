using System.Globalization;
using System.Text;
using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Session.Net;

/// <summary>Why the server did not do what it was asked for.</summary>
/// <param name="Word">The key of the caption, or a number, or already what the player reads.</param>
/// <param name="Caption">What the player reads.</param>
/// <param name="Act">What should follow, as bits of <see cref="ClientMsgAct"/>.</param>
public sealed record Refusal(string Word, string Caption, int Act = 0)
{
    private const string ErrorWord = "err";

    /// <summary>The places in which replies tell of it.</summary>
    private sealed record Complaint(JsonElement error, JsonElement errorMsg, JsonElement errorCode, JsonElement code, JsonElement msg);

    public int? Number => int.TryParse(Word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : null;

    /// <summary>
    /// Finds the refusal in a reply: a failed call that brings a word, a number or an enciphered message, a word in place of a good
    /// reply, or one inside the record.
    /// </summary>
    public static Refusal? Find(ServerResponseObject reply)
    {
        if (reply.IsFailed)
            return FromMessage(reply.Result) ?? Of(reply.Result);
        if (reply.Result.StartsWith(ErrorWord, StringComparison.Ordinal))
            return Of(reply.Result);
        if (!reply.Result.StartsWith('{') || !Json.TryRead(reply.Result, out Complaint? complaint))
            return null;
        string word = Told(complaint.error) ?? Told(complaint.errorMsg) ?? Told(complaint.errorCode)
            ?? (Told(complaint.code) is null ? null : Told(complaint.msg)) ?? "";
        return word == "" ? null : Of(word);
    }

    /// <summary>Some words are already what the player reads; a number is told with its meaning.</summary>
    public static Refusal Of(string word)
    {
        string caption = Data.Caption.Get(word);
        if (caption == "" && !word.Contains(' ', StringComparison.Ordinal))
            caption = Data.Caption.Get("error_WithCode", word);
        return new Refusal(word, caption == "" ? word : caption);
    }

    /// <summary>A message with what should follow from it, packed as Base64.</summary>
    private static Refusal? FromMessage(string text)
    {
        byte[] bytes = new byte[text.Length];
        if (text.Length < 8 || !Convert.TryFromBase64String(text, bytes, out int length)
            || !Json.TryRead(Encoding.UTF8.GetString(bytes, 0, length), out ClientMsgObject? message))
            return null;
        string?[] args = [.. (message.args ?? []).Select(static arg => Convert.ToString(arg, CultureInfo.InvariantCulture))];
        string caption = Data.Caption.Get(message.msg, args);
        return new Refusal(message.msg, caption == "" ? message.msg : caption, message.act);
    }

    /// <summary>A text or a number that says something.</summary>
    private static string? Told(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String when value.GetString() is { Length: > 0 } text => text,
        JsonValueKind.Number when value.TryGetInt32(out int number) && number != 0 => value.GetRawText(),
        _ => null,
    };
}
