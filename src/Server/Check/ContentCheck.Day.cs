using Vellmarch.Server.Accounts;
using Vellmarch.Server.Avatars;
using Vellmarch.Server.Gateway;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.Lotteries;
using Vellmarch.Server.Shop;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

/// <summary>
/// Lives a day in the world: a new player looks in, gets every present and reward, buys one of everything, rings each bell and wins each
/// stage. What breaks off there would do so for everybody.
/// </summary>
public sealed partial class ContentCheck
{
    private void LiveADay()
    {
        using TrialServer server = new(new() { DataFolder = "", ContentFolder = folder, AssetsFolder = "", BelievesVictories = true });
        new Day(this, server.Parts).Live();
    }

    private sealed class Day(ContentCheck check, ServerParts server)
    {
        private readonly string uid = server.Database.Do(static work => AccountBook.Add(work, new string('a', 64), 0));
        private readonly Session session = new("day", "", DateTimeOffset.UtcNow);

        public void Live()
        {
            foreach (int month in Enumerable.Range(1, 12))
                check.Attempt($"The calendar in month {month}", () => Festival.DateTables(server.Tables, new DateTime(2027, month, 1)));
            check.Attempt("What players download", () => _ = server.MasterData.Archive);
            AvatarStyleObject[] looks = [.. server.Tables.Rows<AvatarStyleObject>().Where(static look => look.itemID < 0)];
            Try("A new player", new CreateAvatar(new Requests.CreateAvatar
            {
                name = "Wren", gender = 0, clothesID = First(AvatarPart.clothes), faceID = First(AvatarPart.face),
                hairID = First(AvatarPart.hair), hairColorID = First(AvatarPart.hairColor), skinColorID = First(AvatarPart.skinColor),
                eyesColorID = First(AvatarPart.eyesColor),
            }));
            Try("The first visit", new GetUserData(new Requests.GetUserData()));
            GetPresents();
            GoShopping();
            WinStages();

            int First(AvatarPart part) => Array.Find(looks, look => look.avatarPart == part && look.gender <= 0)?.index ?? 0;
        }

        private void GetPresents()
        {
            foreach (RewardInfo reward in server.Tables.Rows<RewardInfo>())
                Try($"RewardInfo.txt {reward.id}", call => call.Player.Give(reward.content ?? []));
            foreach (LoginRewardObject day in server.Tables.OwnRows<LoginRewardObject>())
                Try("DailyRewards.json", call => call.Player.Give(day.Goods));
            foreach (LoginExtraReward campaign in server.Tables.OwnRows<LoginExtraReward>())
            {
                foreach (LoginExtraRewardObj present in campaign.content ?? [])
                    Try($"LoginCampaigns.json {campaign.campaignID}, day {present.day}", call => call.Player.Give(present.Goods));
            }
            foreach (GiftBoxContent pack in server.Tables.Rows<GiftBoxContent>())
                Try($"GiftBox_C.json {pack.id}", call => call.Player.Give(new Goods(GoodsKind.Pack, pack.id)));
        }

        private void GoShopping()
        {
            ShopTable shop = server.Tables.Own<ShopTable>();
            foreach (ShopItem goods in shop.goods.Concat(shop.karmaGoods))
                Try($"Shop.json {goods.type} {goods.id}", call =>
                {
                    Enrich(call, goods.Price);
                    BuyStuff.Buy(call, goods.type, goods.id, 1, "", shop.karmaGoods.Contains(goods));
                });
            foreach ((ShopTable.Store store, ShopTable.Slot slot) in
                shop.stores.SelectMany(static one => one.slots, static (one, slot) => (one, slot)))
                Try($"Shop.json, store {store.zone.id}, {slot.content.shopID}", call =>
                {
                    Enrich(call, slot.content.Price);
                    Stores.Buy(call, store, slot.content.shopID, 1);
                });
            foreach (LotteryRow bell in server.Tables.OwnRows<LotteryRow>())
                Try($"Lotteries.json {bell.lottery.lotteryID}", call =>
                {
                    Enrich(call, bell.lottery.Price);
                    bool inTen = bell.lottery.Allows(10);
                    new Lottery(new Requests.Lottery { lotteryID = bell.lottery.lotteryID, combo = inTen }).Run(call);
                });
        }

        private void WinStages()
        {
            foreach (int area in server.Tables.Areas.Select(static area => area.groupId))
            {
                foreach (QuestObject stage in server.Tables.Stages(area))
                {
                    foreach (int difficulty in Enumerable.Range(0, stage.levels?.Length ?? 0))
                        Try($"QuestData/{area}.txt {stage.id}, difficulty {difficulty}", call => Win(call, area, stage.id, difficulty));
                }
            }
        }

        private void Win(Call call, int area, int stage, int difficulty)
        {
            FinishAll(call);
            new CreateStage(new Requests.CreateStage
            {
                region = area, questID = stage, difficulty = difficulty, userUnits = new() { [uid] = [call.Player.Units[0].id] },
            }).Run(call);
            new CommitBattleResult(new Requests.CommitBattleResult
            {
                areaID = area, areaProgress = stage, result = "true", turnCount = 1, skillLog = "[]", openedCount = 9,
            }).Run(call);
        }

        /// <summary>Opens all areas, as if everything had been won before.</summary>
        private void FinishAll(Call call)
        {
            call.Player.Account.AP = "9999";
            call.Player.Account.stageCache = null;
            foreach (QuestGroupObject other in server.Tables.Areas)
            {
                int stages = server.Tables.Stages(other.groupId).Count;
                (call.Player.Account.questProgress ??= [])[StageRules.Key(other.groupId)] = stages;
                (call.Player.Account.questComplete ??= [])[StageRules.Key(other.groupId)] = [2 * stages, .. Enumerable.Repeat(3, stages)];
            }
        }

        private static void Enrich(Call call, Goods price) => call.Player.Give(price with { Amount = Math.Max(price.Amount, 1) * 10 });

        private void Try(string who, Command command) => Try(who, call => command.Run(call));

        private void Try(string who, Action<Call> act)
        {
            try
            {
                server.Database.Do(work =>
                {
                    act(new Call(server, session, uid, work, "http://localhost"));
                    return true;
                });
            }
            catch (Refusal refusal) when (refusal.Word != Refusal.BadRequest)
            {
                // Not now, or not for somebody like this: that is the world's own rule.
            }
            catch (Exception problem)
            {
                check.faults.Add($"{who} fails in play: {problem.Message}");
            }
        }
    }
}
