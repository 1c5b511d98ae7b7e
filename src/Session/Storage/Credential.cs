using System.Security.Cryptography;
using Vellmarch.Shared;

namespace Vellmarch.Session.Storage;

/// <summary>The move of an account to this device that has begun.</summary>
/// <param name="Code">The transfer code that the player has entered.</param>
/// <param name="Secret">The account's new secret.</param>
public sealed record BegunMove(string Code, string Secret);

/// <summary>The secret with which this device logs in, stored in a file of its own.</summary>
public static class Credential
{
    internal const string FileName = "credential";

    private const string NextFileName = "credential.next", MoveFileName = "credential.move";

    public static string Load() => LocalFileHandler.instance.Load(FileName);

    /// <returns>Whether it was written.</returns>
    public static bool Save(string secret) => LocalFileHandler.instance.Save(secret, FileName);

    /// <summary>
    /// The secret for an account that is created on this device. It is saved before it is sent, so that the same request can be repeated
    /// when the answer is lost; null when the disk is full.
    /// </summary>
    public static string? Next()
    {
        if (LocalFileHandler.instance.Load(NextFileName) is { Length: > 0 } planned)
            return planned;
        string secret = Make();
        return LocalFileHandler.instance.Save(secret, NextFileName) ? secret : null;
    }

    /// <summary>Asks with the device's present secret next time, for which the server gives back the account that it belongs to.</summary>
    /// <returns>Whether that was noted.</returns>
    public static bool AskAgain() => LocalFileHandler.instance.Save(Load(), NextFileName);

    /// <summary>Deletes the pending secret, once the account uses it and it is in the device's own file.</summary>
    public static void ForgetNext() => LocalFileHandler.instance.Save("", NextFileName);

    /// <summary>
    /// The move whose answer has not come yet. The server may have closed the former device already, so it is finished first of all.
    /// </summary>
    public static BegunMove? Move => Json.TryRead(LocalFileHandler.instance.Load(MoveFileName), out BegunMove? begun) ? begun : null;

    /// <summary>Notes a move before it is sent. The same code gets the same secret again; null when the disk is full.</summary>
    public static BegunMove? BeginMove(string code)
    {
        if (Move is { } begun && begun.Code == code)
            return begun;
        BegunMove move = new(code, Make());
        return LocalFileHandler.instance.Save(Json.Write(move), MoveFileName) ? move : null;
    }

    /// <summary>Forgets a move, once the server has refused it or the account's secret is in the device's own file.</summary>
    public static void EndMove() => LocalFileHandler.instance.Save("", MoveFileName);

    /// <summary>Creates a random secret.</summary>
    public static string Make() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
}
