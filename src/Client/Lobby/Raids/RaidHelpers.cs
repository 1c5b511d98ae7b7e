using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The helpers for raids, by the names that captions and tables use for them.</summary>
public static class RaidHelpers
{
    public static readonly string[] All = ["score_boost", "treasure_drop", "ability_boost"];

    /// <summary>The helpers on sale.</summary>
    public static IReadOnlyList<RaidBuffObject> OnSale => ClientData.GetRaidBuffObject()?.Where(static row => row.Active).ToList() ?? [];

    public static string SignOf(string? helper) => helper switch
    {
        "score_boost" => "Trophy",
        "treasure_drop" => "TreasureChest",
        "ability_boost" => "ArmFlex",
        _ => "AccountQuestion",
    };

    /// <summary>The helpers of a member of the room whose time is not over.</summary>
    public static IReadOnlyCollection<string> Of(string player) =>
        [.. HiredBy(player).Where(static buff => buff.endTime >= ClientData.ServerNow).Select(NameOf).OfType<string>()];

    /// <summary>The time for which a helper stays with the player, in words; "" when there is none.</summary>
    public static string TimeLeft(int helper) => Written(Left(ClientData.Raids.raidBuffs?.Find(buff => buff.id == helper)));

    /// <summary>The time for which a helper stays with a member of the room.</summary>
    public static TimeSpan Left(string player, string helper) => Left(HiredBy(player).Find(buff => NameOf(buff) == helper));

    /// <summary>What a member's helper does, and how long it stays.</summary>
    public static GoodsDetails DetailsOf(string player, string helper) =>
        new(Caption.Get(helper), "", $"{Caption.Get(helper + "_time")}\n{Written(Left(player, helper))}");

    /// <summary>The percentage that the player's own helper adds; 0 while it isn't hired.</summary>
    public static int ValueOf(string helper) => (ClientData.Raids.raidBuffs ?? [])
        .Where(hired => hired.endTime >= ClientData.ServerNow && NameOf(hired) == helper)
        .Select(static hired => ClientData.GetRaidBuffObject()?.FirstOrDefault(row => row.id == hired.id)?.value ?? 0)
        .FirstOrDefault();

    private static List<RaidBuff> HiredBy(string player) =>
        ClientData.Raids.raidBuffInfoCaches?.Find(one => one.UID == player)?.raidBuffs ?? [];

    private static string? NameOf(RaidBuff hired) => ClientData.GetRaidBuffObject()?.FirstOrDefault(row => row.id == hired.id)?.name;

    private static TimeSpan Left(RaidBuff? hired) => (hired?.endTime ?? DateTime.MinValue) - ClientData.ServerNow;

    private static string Written(TimeSpan left) => left <= TimeSpan.Zero ? ""
        : left.TotalDays >= 1 ? Caption.Get("RaidBuffUpTo24HR") : $"{left:hh\\:mm\\:ss}";

    /// <summary>Asks the player, and hires a helper for some hours.</summary>
    /// <param name="hired">Called when the helper has been paid.</param>
    public static void AskToHire(RaidBuffObject helper, int hours, Action hired) => Message.AskPrice(
        Caption.Get("PurchaseRaidBuff"), QuestionFor(helper, hours), () => Hire(helper, hours, hired));

    /// <summary>Asks the player for how many hours to hire a helper.</summary>
    /// <param name="hired">Called when the helper has been paid.</param>
    public static void AskForHours(RaidBuffObject helper, Action hired) => Message.AskAmount(
        Caption.Get("PurchaseRaidBuff"), QuestionFor(helper, 1),
        Math.Clamp(Goods.Gem(0).Held / Math.Max(1, helper.price), 1, RaidRules.MostHours), hours => Hire(helper, hours, hired),
        hours => QuestionFor(helper, hours), isPaid: true);

    private static string QuestionFor(RaidBuffObject helper, int hours) => Caption.Get(
        "PurchaseRaidBuffCaption", Caption.Get(helper.name), Caption.Get("Gem"), $"{RaidRules.PriceOf(helper, hours)}", $"{hours}");

    private static void Hire(RaidBuffObject helper, int hours, Action hired) =>
        CoroutineHub.GetInstance().StartRoutine(Pay(helper, hours, hired));

    private static IEnumerator Pay(RaidBuffObject helper, int hours, Action hired)
    {
        Reply<RaidBuffsBought> reply = new();
        yield return Server.Order(new BuyRaidBuff { buffID = helper.id, buffNum = hours }, reply);
        if (reply.Value is not { } bought)
            yield break;
        ClientData.Raids.raidBuffs = bought.raidBuffs;
        OwnedGoods.SetAnyNum("gem", 0, bought.gem);
        hired();
    }
}
