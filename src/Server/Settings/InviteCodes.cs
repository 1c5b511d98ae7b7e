using System.Security.Cryptography;
using Vellmarch.Server.Accounts;
using Vellmarch.Server.Friends;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Rules;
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

    /// <summary>The event that tells a later guest what has become of their code. It carries the host's name.</summary>
    private const string LateGuest = "lateGuest";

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
        code = PlayerText.CodeIn(code).ToUpperInvariant();
        // Players whose code was never made have an empty one.
        string? inviter = code == "" ? null : OwnerOf(call, code);
        Refusal.Unless(inviter != null && inviter != call.UID, "error_InviteCodeInvalid");
        Player host = call.FindPlayer(inviter) ?? throw new Refusal("error_InviteCodeInvalid");
        call.Own<InviteCode>().invitedBy = inviter;
        bool isWelcome = ++call.Work.Get<InviteCode>(inviter).guests <= SocialLimits.WelcomeGuests;
        if (isWelcome && Friendship.MakeRoom(call, host, call.Player))
            Friendship.Agree(call, host);
        else if (Invitations.Ask(call, host, message: "") && !isWelcome)
            call.Player.Announce(LateGuest, host.Avatar.name ?? "");
        if (!isWelcome || call.Tables.Own<Neighbourhood>().invitation is not { } gift)
            return;
        foreach (Player one in (Player[])[call.Player, host])
            one.SendGift(Goods.Of(gift.type, gift.id, gift.amount), "Note_from", gift.words);
    }

    private static string? OwnerOf(Call call, string code) =>
        call.Work.Owners<InviteCode>($"json ->> '{nameof(InviteCode.code)}' = @0", code).FirstOrDefault();
}
