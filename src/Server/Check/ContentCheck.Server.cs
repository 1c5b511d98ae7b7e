using Vellmarch.Server.Guilds;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.Lotteries;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Server.Raids;
using Vellmarch.Server.Settings;
using Vellmarch.Server.Shop;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

/// <summary>Checks the tables that only the server reads, and those of the legions.</summary>
public sealed partial class ContentCheck
{
    private void CheckServer()
    {
        if (Read<Starter>("Server/Starter.json") is { } starter)
        {
            units.Needs("Starter.json", "unit", starter.units);
            items.Needs("Starter.json", "item", starter.items.Select(static item => item.id));
            if (starter.story != "")
                NeedsStory("Starter.json", starter.story);
        }
        HashSet<string> people = CheckNeighbours();
        foreach (AreaDrops row in Read<AreaDrops[]>("Server/Drops.json") ?? [])
        {
            if (!stagesOfAreas.ContainsKey(row.area))
                faults.Add($"Drops.json: there is no area {row.area}");
            foreach (int stage in row.stages)
                NeedsStage("Drops.json", row.area, stage);
            if (row.drops.Exists(static drop => drop.C_probability <= 0))
                faults.Add($"Drops.json {row.area}: something never drops");
            if (Array.Exists([row.chests, row.rewards, row.hidden], static count => count is < 0 or > AreaDrops.Most))
                faults.Add($"Drops.json {row.area}: a stage has 0 to {AreaDrops.Most} chests, rewards and hidden finds");
            foreach (AreaDrops.Certain drop in row.always.Where(static drop => Goods.KindOf(drop.type) == GoodsKind.Item))
                items.Needs($"Drops.json {row.area}", "item", drop.value);
        }
        foreach (RaidArea row in Read<RaidArea[]>("Server/Raids.json") ?? [])
        {
            foreach (RaidDataObject raid in row.raids)
                NeedsStage("Raids.json", row.area, raid.id);
        }
        foreach (ArenaData season in Read<ArenaData[]>("StaticData/Arena.txt") ?? [])
            NeedsStage($"Arena.txt {season.id}", season.arenaAreaID, 1);
        foreach (int stage in (int[])[CastleSoldier.AtTheGate, CastleSoldier.OnTheBridge])
            NeedsStage("The war for the castles", CastleSoldier.Area, stage);
        GetSpecialGift.GiftCode[] codes = Read<GetSpecialGift.GiftCode[]>("Server/GiftCodes.json") ?? [];
        NeedsOnce("GiftCodes.json", codes.Select(static gift => GetSpecialGift.Bare(gift.code)));
        foreach (GetSpecialGift.GiftCode gift in codes)
        {
            NeedsCaption($"GiftCodes.json {gift.code}", gift.message);
            if (gift.gifts.Count == 0)
                faults.Add($"GiftCodes.json {gift.code} brings no gifts");
            if (gift.code.Length > SocialLimits.GiftCode)
                faults.Add($"GiftCodes.json {gift.code}: players can enter {SocialLimits.GiftCode} letters at most");
        }
        if (Read<HomeLink>("Server/HomeLink.json") is { words: not "" } link)
            NeedsCaption("HomeLink.json", link.words);
        PublicNotice[] notices = Read<PublicNotice[]>("Server/Notices.json") ?? [];
        NeedsOnce("Notices.json", notices.Select(static news => news.id));
        foreach (PublicNotice news in notices)
        {
            NeedsCaption($"Notices.json {news.id}", news.title);
            if (news.story != "")
                NeedsStory($"Notices.json {news.id}", news.story);
            else
                NeedsCaption($"Notices.json {news.id}", news.text);
        }
        foreach (DevotionLetter letter in Read<DevotionLetter[]>("StaticData/DevotionLetters.json") ?? [])
        {
            units.Needs("DevotionLetters.json", "unit", [letter.unit]);
            NeedsStory("DevotionLetters.json", letter.story);
        }
        CheckPresents();
        CheckFestivals();
        CheckShops();
        CheckLotteries();
        CheckBattleEffects();
        CheckLegions(people);
    }

    /// <returns>The ids of the players whom the server controls.</returns>
    private HashSet<string> CheckNeighbours()
    {
        HashSet<string> people = [];
        AchievementTitle[] titles = CheckTitles();
        foreach (Person person in Read<Person[]>("Server/People.json") ?? [])
        {
            string who = $"People.json {person.uid}";
            units.Needs(who, "unit", person.units);
            NeedsCaption(who, $"Person_{person.uid}");
            NeedsCaption(who, $"Befriend_{person.voice}_1");
            if (!people.Add(person.uid))
                faults.Add($"{who} stands there twice");
            if (person.title >= 0 && !Array.Exists(titles, title => title.titleID == person.title))
                faults.Add($"{who}: there is no title {person.title}");
        }
        foreach (NeighbourGuild guild in Read<NeighbourGuild[]>("Server/Guilds.json") ?? [])
        {
            foreach (string member in guild.members.Where(member => !people.Contains(member)))
                faults.Add($"Guilds.json {guild.id}: nobody is called {member}");
        }
        if (Read<Neighbourhood>("Server/Neighbourhood.json")?.invitation is { } letter)
            NeedsCaption("Neighbourhood.json", letter.words);
        return people;
    }

    private AchievementTitle[] CheckTitles()
    {
        AchievementTitle[] titles = Rows<AchievementTitle>("Title.txt", static row => row.titleID).Rows;
        foreach (AchievementTitle title in titles)
            NeedsCaption($"Title.txt {title.titleID}", $"title_name_{title.titleID}");
        foreach (AchievementTitle title in titles.Where(static title => title.conditionList.Any(static condition =>
            condition is not { questType: "" or "unit", rank: < 0, action: "" })))
            faults.Add($"Title.txt {title.titleID} asks for something that the server cannot judge");
        foreach (AchievementTitle title in titles)
        {
            if (title.conditionList.Length > AchievementTitle.MostConditions || title.giftList.Length > AchievementTitle.MostRewards)
                faults.Add(
                    $"Title.txt {title.titleID}: players see only {AchievementTitle.MostConditions} conditions and "
                    + $"{AchievementTitle.MostRewards} rewards");
            for (int i = 0; i < title.conditionList.Length; i++)
            {
                if (title.useTC)
                    NeedsCaption($"Title.txt {title.titleID}", $"title_condition_{title.titleID}_{i}");
                else if (title.conditionList[i] is { type: "unit", maxLimit: >= 0 and not UnitObject.MostLimitBreaks })
                    faults.Add($"Title.txt {title.titleID}: only for all limits are there words; 'useTC' gives it a sentence of its own");
            }
        }
        return titles;
    }

    private void CheckPresents()
    {
        foreach (LoginRewardObject day in Read<LoginRewardObject[]>("Server/DailyRewards.json") ?? [])
            NeedsGoods("DailyRewards.json", day.Goods);
        LoginExtraReward[] campaigns = Read<LoginExtraReward[]>("Server/LoginCampaigns.json") ?? [];
        NeedsOnce("LoginCampaigns.json", campaigns.Select(static campaign => campaign.campaignID));
        foreach (LoginExtraReward campaign in campaigns)
        {
            string who = $"LoginCampaigns.json {campaign.campaignID}";
            NeedsCaption(who, campaign.message ?? "");
            if (campaign is not { campaignID.Length: > 0, time: not null, content.Count: > 0 })
                faults.Add($"{who} needs an id, a time and presents");
        }
    }

    private void CheckFestivals()
    {
        ShopTable shop = Read<ShopTable>("Server/Shop.json") ?? new ShopTable();
        LotteryRow[] lotteries = Read<LotteryRow[]>("Server/Lotteries.json") ?? [];
        foreach (Festival festival in Read<Festival[]>("Server/Festivals.json") ?? [])
        {
            string who = $"Festivals.json {festival.name}";
            NeedsCaption(who, festival.name);
            if (festival is not { firstDay: >= 1 and <= 31, days: > 0 }
                || Array.Exists(festival.months, static month => month is < 1 or > 12))
                faults.Add($"{who} needs months from 1 to 12, a first day from 1 to 31, and days");
            if (festival.area >= 0 && !stagesOfAreas.ContainsKey(festival.area)
                || festival.store >= 0 && !shop.stores.Exists(store => store.zone.id == festival.store)
                || festival.lottery >= 0 && !Array.Exists(lotteries, row => row.lottery.lotteryID == festival.lottery))
                faults.Add($"{who} has an area, a store or a lottery that there is not");
            foreach (Festival.Activity activity in festival.activities ?? [])
            {
                NeedsActivity(who, activity.what);
                NeedsCaption(who, $"Web_day_{activity.what.type}");
            }
        }
        foreach (ActivityDataObject activity in Read<ActivityDataObject[]>("Server/Activities.json") ?? [])
        {
            NeedsActivity("Activities.json", activity);
            if (activity is not { startTime.Length: > 0, duration: > 0 })
                faults.Add($"Activities.json: '{activity.type}' never begins without a startTime and a duration in seconds");
        }
        foreach (SympathyRule rule in Read<SympathyRule[]>("Server/Sympathy.json") ?? [])
        {
            if (rule.classes.Length == 0)
                faults.Add($"Sympathy.json: nobody lends {rule.property}");
        }
    }

    private void NeedsActivity(string who, ActivityDataObject activity)
    {
        if (!Activities.Contains(activity.type))
            faults.Add($"{who}: there is no activity '{activity.type}', only {string.Join(", ", Activities)}");
        if (activity.value == Unchanged)
            faults.Add($"{who}: the activity '{activity.type}' changes nothing without a value, such as 800 for four fifths");
    }

    private void CheckShops()
    {
        ShopTable shop = Read<ShopTable>("Server/Shop.json") ?? new ShopTable();
        foreach (ShopItem goods in shop.goods.Concat(shop.karmaGoods))
        {
            NeedsGoods("Shop.json", goods.Goods);
            if (goods.price <= 0)
                faults.Add($"Shop.json: {goods.Goods.Word} {goods.id} has no price");
        }
        foreach (List<ShopItem> counter in (List<ShopItem>[])[shop.goods, shop.karmaGoods])
            NeedsOnce("Shop.json", counter.Select(static goods => $"{goods.Goods.Word} {goods.id} for {goods.currency}"));
        NeedsPrice("buyUnitCap_Disc");
        NeedsPrice("buyFriendCap_Disc");
        NeedsOnce("Shop.json, stores", shop.stores.Select(static store => store.zone.id));
        foreach (ShopTable.Store store in shop.stores)
        {
            string who = $"Shop.json {store.zone.id}";
            NeedsOnce($"{who}, shopID", store.slots.Select(static slot => slot.content.shopID));
            NeedsCaption(who, store.zone.name ?? "");
            foreach (ShopTable.Slot slot in store.slots.Where(static slot => slot.period is not ("" or "day" or "month")))
                faults.Add($"{who}, {slot.content.shopID}: a limit begins again each 'day' or 'month', not each '{slot.period}'");
            foreach (ActivityStoreContent goods in store.slots.Select(static slot => slot.content))
                Attempt(who, () =>
                {
                    NeedsGoods(who, goods.Goods);
                    NeedsGoods(who, goods.Price);
                });
        }
    }

    /// <summary>Players only read the caption before they pay for more room.</summary>
    private void NeedsPrice(string caption)
    {
        if (!captions.GetValueOrDefault(caption, "").Contains("{1}", StringComparison.Ordinal))
            faults.Add($"the caption '{caption}' does not name the price, {{1}}");
    }

    private void CheckLotteries()
    {
        LotteryRow[] bells = Read<LotteryRow[]>("Server/Lotteries.json") ?? [];
        NeedsOnce("Lotteries.json", bells.Select(static row => row.lottery.lotteryID));
        foreach (LotteryRow row in bells)
        {
            string who = $"Lotteries.json {row.lottery.lotteryID}";
            NeedsCaption(who, row.lottery.caption ?? "");
            string chances = $"web/bell/{row.lottery.lotteryID}";
            if (row.lottery.URL != chances && row.lottery.URL?.StartsWith("http", StringComparison.Ordinal) != true)
                faults.Add($"{who}: its chances are at '{chances}', not at '{row.lottery.URL}' (URL)");
            if (row.pools.Count == 0 || row.pools.Exists(static pool => pool.share <= 0 || pool.ids.Count == 0))
                faults.Add($"{who}: a pool has no share or no prizes");
            if (row.extra is { } extra)
                NeedsGoods(who, extra.Goods);
            foreach (LotteryRow.Pool pool in row.pools)
            {
                foreach (int id in pool.ids.Concat((pool.later ?? []).Select(static late => late.id)))
                    NeedsGoods(who, Goods.Of(pool.type, id, pool.amount));
                foreach (LotteryRow.Latecomer late in pool.later ?? [])
                    NeedsStage(who, late.area, late.stage);
            }
        }
    }

    private void CheckBattleEffects()
    {
        foreach (BattleEffect row in Read<BattleEffect[]>("Server/BattleEffects.json") ?? [])
        {
            string who = $"BattleEffects.json {row.area}";
            if (!stagesOfAreas.ContainsKey(row.area))
                faults.Add($"{who}: there is no such area");
            foreach (int stage in row.stages)
                NeedsStage(who, row.area, stage);
            units.Needs(who, "unit", row.effect.unitID);
            buffs.Needs(who, "buff", row.effect.effect?.param);
            NeedsCaption(who, row.effect.title ?? "");
            NeedsCaption(who, row.effect.info ?? "");
        }
    }

    private void NeedsGoods(string who, Goods goods)
    {
        if (!Exists(goods))
            faults.Add($"{who}: there is no {goods.Word} {goods.Id}");
    }

    private bool Exists(Goods goods) => goods.Kind switch
    {
        GoodsKind.Item => items.Has(goods.Id),
        GoodsKind.Skill => skills.Has(goods.Id),
        GoodsKind.Unit => units.Has(goods.Id),
        GoodsKind.Weapon => weapons.Has(goods.Id),
        _ => true,
    };

    private void CheckLegions(HashSet<string> people)
    {
        HashSet<int> troops = [.. (Read<CorpsDataObject[]>("StaticData/Corps.txt") ?? []).Select(static row => row.id)];
        foreach (LegionMissionDataObject mission in Read<LegionMissionDataObject[]>("Server/LegionMissions.json") ?? [])
        {
            string who = $"LegionMissions.json {mission.id}";
            NeedsStage(who, mission.areaID, mission.questID);
            if (mission.enemyAvatarData?.UID is { } opponent && !people.Contains(opponent))
                faults.Add($"{who}: nobody is called {opponent}");
            foreach (int id in (mission.corpsOfLegion?.corps ?? []).Where(id => !troops.Contains(id) || mission.GetCorpsData(id) is null))
                faults.Add($"{who}: nothing is known of the troop {id}");
        }
        foreach (LegionTrapDataObject trap in Rows<LegionTrapDataObject>("LegionTrap.txt", static row => row.id).Rows)
        {
            foreach (LegionTrapCost cost in (trap.costList ?? []).Where(static cost => Goods.KindOf(cost.type) == GoodsKind.Item))
                items.Needs($"LegionTrap.txt {trap.id}", "item", cost.id);
            foreach (string caption in new[] { "LegionTrapName", "LegionTrapCutSceneTitle", "LegionTrapCutSceneInfo" })
                NeedsCaption($"LegionTrap.txt {trap.id}", $"{caption}_{trap.id}");
        }
        foreach (LegionFormationDataObject formation in Rows<LegionFormationDataObject>("Formation.txt", static row => row.id).Rows)
            passives.Needs($"Formation.txt {formation.id}", "passive skill", formation.passiveID);
        foreach (InhibitEffectDataObject help in Rows<InhibitEffectDataObject>("InhibitEffect.txt", static row => row.id).Rows)
            buffs.Needs($"InhibitEffect.txt {help.id}", "buff", (help.effectList ?? []).SelectMany(static effect => effect.param ?? []));
        foreach (LegionBuildingDataObject building in Rows<LegionBuildingDataObject>("LegionBuilding.txt", static row => row.id).Rows)
            NeedsCaption($"LegionBuilding.txt {building.id}", building.name ?? "");
    }
}
