using Vellmarch.Server.Accounts;
using Vellmarch.Server.Arena;
using Vellmarch.Server.Chat;
using Vellmarch.Server.Expeditions;
using Vellmarch.Server.Friends;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Legion;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.Lotteries;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Server.Raids;
using Vellmarch.Server.Settings;
using Vellmarch.Server.Shop;
using Vellmarch.Server.Spells;
using Vellmarch.Server.Stages;
using Vellmarch.Server.Titles;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Storage;

/// <summary>
/// The names under which records are stored. They are texts that never change, so that a type can get another name and players keep what
/// they have.
/// </summary>
public static class StoredKinds
{
    private static readonly Dictionary<string, Type> Types = new()
    {
        ["Acquaintance"] = typeof(Acquaintance),
        ["AvatarObject"] = typeof(AvatarObject),
        ["Calendar"] = typeof(DaysOfPlay),
        ["CastleCamp"] = typeof(CastleCamp),
        ["CastleSoldier"] = typeof(CastleSoldier),
        ["CastleWar"] = typeof(CastleWar),
        ["ChatRoom"] = typeof(ChatRoom),
        ["DevotionMail"] = typeof(DevotionMail),
        ["DrawLog"] = typeof(DrawLog),
        ["DungeonVisit"] = typeof(DungeonVisit),
        ["GiftBox"] = typeof(GiftBox),
        ["GuildDungeon"] = typeof(GuildDungeon),
        ["GuildHall"] = typeof(GuildHall),
        ["GuildLetters"] = typeof(GuildLetters),
        ["Household"] = typeof(Household),
        ["Invitations"] = typeof(Invitations),
        ["InviteCode"] = typeof(InviteCode),
        ["Journeys"] = typeof(Journeys),
        ["KnightsGuildObject"] = typeof(KnightsGuildObject),
        ["LastLook"] = typeof(ChatRoom.LastLook),
        ["LastPost"] = typeof(PostComment.LastPost),
        ["LastVisit"] = typeof(LastVisit),
        ["LegionState"] = typeof(LegionState),
        ["MadeAccount"] = typeof(GetFreeAcountID.MadeAccount),
        ["Newcomer"] = typeof(Newcomer),
        ["Notices"] = typeof(Notices),
        ["OpenStage"] = typeof(OpenStage),
        ["PendingEnchantment"] = typeof(PendingEnchantment),
        ["Purchases"] = typeof(Purchases),
        ["PushData"] = typeof(PushData),
        ["PvPStanding"] = typeof(PvPStanding),
        ["RaidBuffs"] = typeof(RaidBuffs),
        ["RaidScore"] = typeof(RaidScore),
        ["SoldWeapons"] = typeof(SoldWeapons),
        ["Spellbook"] = typeof(Spellbook),
        ["TitleBook"] = typeof(TitleBook),
        ["UsedCodes"] = typeof(GetSpecialGift.UsedCodes),
        ["UserDataObject"] = typeof(UserDataObject),
        ["Victories"] = typeof(Victories),
        ["Village"] = typeof(Neighbours.Village),
        ["War"] = typeof(War),
    };

    private static readonly Dictionary<Type, string> Names = Types.ToDictionary(static kind => kind.Value, static kind => kind.Key);

    public static IReadOnlyDictionary<string, Type> All => Types;

    public static string NameOf(Type type) => Names.GetValueOrDefault(type)
        ?? throw new InvalidOperationException($"{type} needs a name in {nameof(StoredKinds)} before it can be stored.");
}
