using System.Security.Cryptography;
using Vellmarch.Server.Accounts;
using Vellmarch.Server.Friends;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Settings;

/// <summary>A player's invitation code, and the player who invited them.</summary>
public sealed class InviteCode
{
    public string code = "";
    public string invitedBy = "";

    /// <summary>The number of players who have used the code.</summary>
    public int guests;
}

public static class InviteCodes
{
    private const int Length = 8;

    /// <summary>The number of guests who bring gifts and are friends at once. Later ones ask like everybody else.</summary>
    private const int MostWelcome = 10;

    /// <summary>The player's code, which stays the same.</summary>
    public static string Get(Call call)
    {
        InviteCode own = call.Own<InviteCode>();
        while (own.code == "" || OwnerOf(call, own.code) is { } other && other != call.UID)
            own.code = RandomNumberGenerator.GetString(TransferIds.Letters, Length);
        return own.code;
    }

    /// <summary>Makes a new player and their inviter friends, and sends both a gift.</summary>
    public static void Use(Call call, string code)
    {
        code = code.Trim().ToUpperInvariant();
        // Players whose code was never made have an empty one.
        string? inviter = code == "" ? null : OwnerOf(call, code);
        Refusal.Unless(inviter != null && inviter != call.UID, "error_InviteCodeInvalid");
        Player host = call.FindPlayer(inviter) ?? throw new Refusal("error_InviteCodeInvalid");
        call.Own<InviteCode>().invitedBy = inviter;
        if (++call.Work.Get<InviteCode>(inviter).guests > MostWelcome)
        {
            Invitations.Ask(call, host, message: "");
            return;
        }
        if (Friendship.MakeRoom(call, host, call.Player))
            Friendship.Agree(call, host);
        if (call.Tables.Own<Neighbourhood>().invitation is not { } gift)
            return;
        foreach (Player one in (Player[])[call.Player, host])
            one.SendGift(Goods.Of(gift.type, gift.id, gift.amount), "Note_from", gift.words);
    }

    private static string? OwnerOf(Call call, string code) =>
        call.Work.Owners<InviteCode>($"json ->> '{nameof(InviteCode.code)}' = @1", code).FirstOrDefault();
}
