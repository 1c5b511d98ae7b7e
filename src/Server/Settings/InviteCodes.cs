using System.Security.Cryptography;

namespace Vellmarch.Server.Settings;

/// <summary>The code by which a player invites others, and who invited the player.</summary>
public sealed class InviteCode
{
    public string code = "";
    public string invitedBy = "";
}

public static class InviteCodes
{
    private const string Letters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
    private const int Length = 8;

    /// <summary>The player's code, which stays the same.</summary>
    public static string Get(Call call)
    {
        InviteCode own = call.Own<InviteCode>();
        while (own.code == "" || OwnerOf(call, own.code) is { } other && other != call.UID)
            own.code = RandomNumberGenerator.GetString(Letters, Length);
        return own.code;
    }

    public static void Use(Call call, string code)
    {
        string? inviter = OwnerOf(call, code.Trim().ToUpperInvariant());
        Refusal.Unless(inviter != null && inviter != call.UID, "error_InviteCodeInvalid");
        call.Own<InviteCode>().invitedBy = inviter;
    }

    private static string? OwnerOf(Call call, string code) => call.Work.Owners<InviteCode>("json ->> 'code' = @1", code).FirstOrDefault();
}
