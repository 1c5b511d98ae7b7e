using Vellmarch.Server.Guilds;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.Lotteries;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Server.Raids;
using Vellmarch.Server.Settings;
using Vellmarch.Server.Shop;
using Vellmarch.Server.Stages;
using Vellmarch.Server.Themes;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Files;

/// <summary>The tables below content/Server, which clients never get: each by the type of its content.</summary>
public static class OwnTables
{
    public static readonly IReadOnlyDictionary<Type, string> Files = new Dictionary<Type, string>
    {
        [typeof(List<ActivityDataObject>)] = "Activities.json",
        [typeof(List<BattleEffect>)] = "BattleEffects.json",
        [typeof(ClubTable)] = "Club.json",
        [typeof(List<LoginRewardObject>)] = "DailyRewards.json",
        [typeof(List<AreaDrops>)] = "Drops.json",
        [typeof(List<Festival>)] = "Festivals.json",
        [typeof(List<GetSpecialGift.GiftCode>)] = "GiftCodes.json",
        [typeof(List<NeighbourGuild>)] = "Guilds.json",
        [typeof(HomeLink)] = "HomeLink.json",
        [typeof(List<LegionMissionDataObject>)] = "LegionMissions.json",
        [typeof(List<DropItem>)] = "LetterBox.json",
        [typeof(List<LoginExtraReward>)] = "LoginCampaigns.json",
        [typeof(List<LotteryRow>)] = "Lotteries.json",
        [typeof(Neighbourhood)] = "Neighbourhood.json",
        [typeof(List<PublicNotice>)] = "Notices.json",
        [typeof(List<Person>)] = "People.json",
        [typeof(List<ThemeRoad>)] = "Places.json",
        [typeof(List<RaidArea>)] = "Raids.json",
        [typeof(ShopTable)] = "Shop.json",
        [typeof(Starter)] = "Starter.json",
        [typeof(List<SympathyRule>)] = "Sympathy.json",
        [typeof(Dictionary<string, string>)] = "Words.json",
    };
}
