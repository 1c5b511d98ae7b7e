using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Server.Settings;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Avatars;

public sealed class CreateAvatar(Requests.CreateAvatar asked) : Look
{
    public override object? Run(Call call)
    {
        bool isNew = call.FindPlayer(call.UID) is null;
        Refusal.Unless(isNew || call.Work.Find<AvatarObject>(call.UID) is not { name.Length: > 0 }, "error_AvatarExists");
        Refusal.Unless(asked.gender is AvatarObject.Female or AvatarObject.Male);
        AvatarObject avatar = new()
        {
            UID = call.UID,
            name = AvatarNames.Check(asked.name),
            gender = asked.gender,
            titleID = -1,
            createdAt = call.Now.Date.ToString("s"),
        };
        Dress(
            call, avatar, asked.clothesID ?? 0, asked.faceID, asked.hairID, asked.hairColorID, asked.skinColorID, asked.eyesColorID);
        call.Work.Put(call.UID, avatar);
        // Whoever has lost only the figure keeps the account.
        Player player = isNew ? Player.Begin(call, UnitDataObject.FigureOf(asked.gender)) : call.Player;
        Neighbours.Live(call);
        avatar.publicID = player.Account.publicID;
        avatar.supportFriendUnit = avatar.displayUnit = player.Units[0].id;
        if (isNew && asked.inviteCode is { Length: > 0 } code)
            InviteCodes.Use(call, code);
        return "ok";
    }
}
