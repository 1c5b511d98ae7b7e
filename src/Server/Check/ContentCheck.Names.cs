using System.Globalization;
using System.Text.Json;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

/// <summary>
/// Checks what stands under the same keys in all tables: goods, dates, pictures, sounds, effects. A key means the same everywhere, so each
/// is described once.
/// </summary>
public sealed partial class ContentCheck
{
    /// <summary>Conditions look like goods, but their numbers mean other things.</summary>
    private const string Conditions = "conditionList";

    /// <summary>What players pay, in contrast to all other goods in tables, which they get.</summary>
    private static readonly string[] Prices =
        ["prices", "lvUpCost", "costList", "upgrade", "hire", "unlockItem", "addJewelryPay", "removeJewelryPay", "Requirements"];

    /// <summary>Stands for no goods, or no model.</summary>
    private const string None = "0";

    private const string DateForm = "yyyy-MM-dd";

    private static readonly string[] Dates = [DateForm, DateForm + " HH:mm", DateForm + " HH:mm:ss"];

    private static readonly (string Begin, string End)[] Periods =
        [("dateBegin", "dateEnd"), ("beginTime", "endTime"), ("activityBeginTime", "activityEndTime")];

    /// <summary>The kinds of activities that change something.</summary>
    private static readonly string[] Activities =
    [
        ShopPrices.SaleOf(false), ShopPrices.SaleOf(true), LotteryDraws.Sale, SpellGrowth.BonusActivity, StageCost.Activity,
        LevelInfoObject.KarmaActivity,
    ];

    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private void CheckNames()
    {
        foreach (string path in content.Below("StaticData").Concat(content.Below("Server")).Concat(Scripts.SelectMany(content.Below)))
        {
            if (content.Read(path)?.TrimStart() is not ['[' or '{' or '/', ..] text)
                continue;
            try
            {
                using JsonDocument table = JsonDocument.Parse(text, Lenient);
                CheckNames(path, table.RootElement, "");
            }
            catch (JsonException problem)
            {
                faults.Add($"{path}: {Json.Tell(problem)}");
            }
        }
        foreach (string path in News)
        {
            foreach ((string key, string value) in Web.News.HeadOf(content.Read(path)!.Split('\n')))
            {
                if (key.ToLowerInvariant() is "from" or "to")
                    NeedsDate(path, key, value);
            }
        }
    }

    private IEnumerable<string> News =>
        content.Below(ContentFolder.News).Where(static path => Path.GetExtension(path) is ".md" or ".html");

    /// <param name="key">The key under which the part stands.</param>
    private void CheckNames(string path, JsonElement part, string key)
    {
        if (part.ValueKind == JsonValueKind.Array)
        {
            foreach (JsonElement entry in part.EnumerateArray())
                CheckNames(path, entry, key);
        }
        if (part.ValueKind != JsonValueKind.Object)
            return;
        string who = part.TryGetProperty("id", out JsonElement id) ? $"{path} {id}" : path;
        CheckGoods(who, part, key);
        CheckPeriod(who, part);
        foreach (JsonProperty inner in part.EnumerateObject().Where(static inner => inner.Name != Conditions))
        {
            if (inner.Value.ValueKind == JsonValueKind.String)
                CheckName(who, inner.Name, inner.Value.GetString()!);
            else if (inner.Name is "costType" or "rewardType" && inner.Value.ValueKind == JsonValueKind.Array)
                Array.ForEach([.. inner.Value.EnumerateArray()], word => NeedsKind(who, inner.Name, word.ToString()));
            else if (inner.Name is "amount" or "price" or "rewardGolds" && inner.Value.ToString().Contains('-'))
                faults.Add($"{who}: an amount cannot be {inner.Value} ({inner.Name})");
            CheckNames(path, inner.Value, inner.Name);
        }
    }

    /// <summary>All tables write goods in the same way: a word or a number for the kind, an id or value, and an amount.</summary>
    private void CheckGoods(string who, JsonElement part, string key)
    {
        if (!part.TryGetProperty("type", out JsonElement type))
            return;
        if (!part.TryGetProperty("amount", out _))
        {
            if (key is "content" or "value" or "myGriftBox" or "drops" or "gifts")
                faults.Add($"{who}: without an amount, players get nothing ({key})");
            return;
        }
        if (type.ValueKind == JsonValueKind.String)
            NeedsKind(who, "type", type.GetString()!);
        GoodsKind? kind = type.ValueKind == JsonValueKind.Number ? (GoodsKind)type.GetInt32() : Goods.KindOf(type.ToString());
        if (kind is null || !(part.TryGetProperty("value", out JsonElement number) || part.TryGetProperty("id", out number))
            || number.ValueKind != JsonValueKind.Number || !number.TryGetInt32(out int id))
            return;
        NeedsGoods(who, new Goods(kind.Value, id));
        if (!Prices.Contains(key))
            given.Add(new Ledger.Good(kind.Value, id));
    }

    private void NeedsKind(string who, string key, string word)
    {
        if (word is not ("" or None) && Goods.KindOf(word) is null)
            faults.Add($"{who}: there are no goods of the kind '{word}' ({key})");
    }

    /// <summary>Checks the time in which something is open. Without dates it always is.</summary>
    private void CheckPeriod(string who, JsonElement part)
    {
        if (part.TryGetProperty("dateBegin", out _) != part.TryGetProperty("dateEnd", out _))
            faults.Add($"{who}: it is never open without both dateBegin and dateEnd");
        if (part.TryGetProperty("weekdays", out JsonElement days) && days.ValueKind == JsonValueKind.Array && days.GetArrayLength() > 0
            && part.TryGetProperty("dateBegin", out JsonElement date) && date.ToString() == "")
            faults.Add($"{who}: without dates it is open every day, not only on its weekdays");
        foreach ((string first, string last) in Periods)
        {
            if (!part.TryGetProperty(first, out JsonElement begin) || !part.TryGetProperty(last, out JsonElement end)
                || begin.ToString() == "" || end.ToString() == "")
                continue;
            if (TryRead(begin.ToString(), out DateTime from) && TryRead(end.ToString(), out DateTime until) && until <= from)
                faults.Add($"{who}: it ends ({end}) before it begins ({begin})");
            int opens = part.TryGetProperty("hourBegin", out JsonElement hour) && hour.TryGetInt32(out int early) ? early : 0;
            int closes = part.TryGetProperty("hourEnd", out hour) && hour.TryGetInt32(out int late) ? late : 0;
            if (first == "dateBegin" && (opens < 0 || closes > 24 || closes <= opens))
                faults.Add($"{who}: it is never open, from hour {opens} to {closes}; a whole day is from 0 to 24");
        }
    }

    private void NeedsDate(string who, string key, string text)
    {
        if (!TryRead(text, out _))
            faults.Add($"{who}: '{text}' is no date such as 2026-12-24 or 2026-12-24 18:00 ({key})");
    }

    private static bool TryRead(string text, out DateTime date) =>
        DateTime.TryParseExact(text, Dates, CultureInfo.InvariantCulture, DateTimeStyles.None, out date);

    /// <summary>Checks a text that names something, by the key under which it stands.</summary>
    private void CheckName(string who, string key, string text)
    {
        if (text is "" or None)
            return;
        switch (key)
        {
            case "dateBegin" or "dateEnd" or "beginTime" or "endTime" or "activityBeginTime" or "activityEndTime" or "startTime":
                NeedsDate(who, key, text);
                break;
            case "imgUrl" or "bannerURL" or "bgUrl" or "url_2d" or "url" or "quest_pic":
                if (!text.StartsWith("http", StringComparison.Ordinal))
                    NeedsAsset(who, key, "", text);
                break;
            case "background" or "bundleAsset":
                NeedsAsset(who, key, "UI/BG/", text);
                break;
            case "BGM" or "bgmPath" or "music":
                NeedsAsset(who, key, "BGM/", text);
                break;
            case "sound":
                NeedsAsset(who, key, "SFX/", text);
                break;
            case "theme":
                NeedsAsset(who, key, "Tiles/", text + "/Object");
                break;
            case "model_main" or "model_sub" or "model_view":
                NeedsAsset(who, key, "", text);
                break;
            // Weapons have a picture of their own, by its number.
            case "sign" or "icon" when !char.IsAsciiDigit(text[0]) && !assets.HasIcon(text):
                faults.Add($"{who}: there is no icon '{text}' ({key})");
                break;
            case "hitFX" or "targetFX" or "songFX" or "buffFX" or "FXName" or "fxName" or "path" when !content.Has(text + Ending):
                faults.Add($"{who}: there is no '{text}' ({key})");
                break;
            case "tutorialFileName":
                NeedsStory(who, text);
                break;
            case "currency" or "price_type":
                NeedsKind(who, key, text);
                break;
            case "coinType":
                string[] coin = text.Split('_');
                NeedsKind(who, key, coin[0]);
                if (coin.Length > 1 && !(int.TryParse(coin[1], out int item) && items.Has(item)))
                    faults.Add($"{who}: there is no '{text}' ({key})");
                break;
            case var _ when key.StartsWith("type_", StringComparison.Ordinal) && key is not ("type_name" or "type_desc")
                || key.EndsWith("_Type", StringComparison.Ordinal):
                NeedsKind(who, key, text);
                break;
        }
    }

    /// <param name="folder">The usual folder of such assets; a text with a folder of its own does without it.</param>
    private void NeedsAsset(string who, string key, string folder, string text)
    {
        if (!assets.Has(folder + text) && !assets.Has(text))
            faults.Add($"{who}: there is no '{text}' ({key})");
    }
}
