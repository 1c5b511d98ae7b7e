using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Legions;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The unit, skill or quest that an item is used on; -1 for those that do not apply.</summary>
public readonly record struct ItemTarget(int Unit = -1, int Skill = -1, int Quest = -1)
{
    public static readonly ItemTarget None = new(-1);
}

/// <summary>
/// Uses items, from any page: lets the player choose from boxes that ask for it, sends the request, refreshes the account and
/// shows the result or the error.
/// </summary>
public static class ItemUse
{
    /// <summary>Asks whether to use items that have no page of their own, and uses them.</summary>
    /// <param name="ended">Called with whether they were used, once the player has agreed.</param>
    public static void Ask(int item, int count, ItemTarget target, Action<bool>? ended = null) =>
        CoroutineHub.GetInstance().StartOnce(nameof(Ask), Asking(item, count, target, ended));

    private static IEnumerator Asking(int item, int count, ItemTarget target, Action<bool>? ended)
    {
        ItemDataObject? row = ClientData.GetItemData(item);
        if (row?.Effect == ItemEffect.BringsLegionPoints && ClientData.Legion.legionStatus is null)
            yield return LegionWar.FetchStatus();
        // A box with a choice of content asks the player itself.
        if (row is { selectable: true })
            Use();
        else
            Confirm(QuestionFor(item, count, target), Use);

        void Use() => CoroutineHub.GetInstance().StartRoutine(Run(item, count, target, ended));
    }

    /// <summary>Asks before something is used up.</summary>
    public static void Confirm(string question, Action use) => Message.AskPrice(Caption.Get("ConfirmItemUseTitle"), question, use);

    /// <param name="ended">Called with whether the item was used.</param>
    public static IEnumerator Run(int item, int count, ItemTarget target, Action<bool>? ended = null) =>
        Run([(item, count)], target, ended);

    /// <summary>Uses several items in one request: all of them or none.</summary>
    public static IEnumerator Run(IReadOnlyList<(int Item, int Count)> items, ItemTarget target, Action<bool>? ended = null)
    {
        UseItem request = UseItem.Of(items) with { unitID = target.Unit, skillID = target.Skill, questID = target.Quest };
        if (items is [var box] && ClientData.GetItemData(box.Item) is { selectable: true })
        {
            int? chosen = null;
            yield return Offer(box.Item, isPreview: false, place => chosen = place);
            yield return Wait.UntilPlayer(() => chosen is not null);
            if (chosen < 0)
            {
                ended?.Invoke(false);
                yield break;
            }
            request = request with { selectedIdx = chosen };
        }
        Belongings before = Belongings.Now();
        Reply<string> reply = new();
        yield return Orders.Run(request, reply);
        if (reply.IsGood)
            ScreenEffect.Play(ClientData.GetItemData(items[0].Item)?.fxName ?? "");
        // March points are no part of the account, which has just come.
        if (reply.IsGood && ClientData.GetItemData(items[0].Item)?.Effect == ItemEffect.BringsLegionPoints)
            yield return LegionWar.FetchStatus();
        ended?.Invoke(reply.IsGood);
        if (reply.IsGood && WhatCame(reply.Result, items, target, before) is { Count: > 0 } came)
            Reveal.Play(came);
    }

    /// <summary>The question before items are used that have no page of their own. It names what would be wasted.</summary>
    public static string QuestionFor(int item, int count, ItemTarget target) =>
        WasteOf(item, count, target) is { Length: > 0 } waste ? waste
            : Skill.GetSkill(target.Skill) is { } skill
                ? Caption.Get("ConfirmItemUseToUnitMsg", Goods.Skill(skill.id).Name, Goods.Item(item, count).InWords)
            : Caption.Get("ConfirmItemUseMsg", Goods.Item(item, count).InWords);

    /// <summary>
    /// Asks about points or experience for which there is no room; "" if all of it finds some, and for items that bring none.
    /// </summary>
    public static string WasteOf(int item, int count, ItemTarget target)
    {
        if (ClientData.GetItemData(item) is not { } row || ClientData.instance.userData is not { } account)
            return "";
        int points = row.basicValue * count;
        (int has, int brings, int most) = row.Effect switch
        {
            // Some items fill everything, however much that is.
            ItemEffect.BringsActionPoints =>
                (account.GetAP(), item == APRecoverPage.WholeLamp ? account.GetAPMax() : points, account.GetAPMax()),
            ItemEffect.BringsLegionPoints when ClientData.Legion.legionStatus is { } status =>
                (status.legionPoint, points, ClientData.GetConstValue(ConstDesignTable.ConstID.LegionPointLimit)),
            ItemEffect.ImprovesSkill when Skill.GetSkill(target.Skill) is { } skill && ClientData.instance.GetSkill(skill.id) is { } own =>
                (own.exp, row.GetSkillExp((int)skill.Element, count), own.GetLevelExp(skill.MaxLevel)),
            _ => (0, 0, int.MaxValue),
        };
        return WasteOf(Goods.Item(item, count), has, brings, most);
    }

    /// <summary>The same for items that bring so many points where there are some already.</summary>
    public static string WasteOf(Goods used, int has, int brings, int most)
    {
        int gain = (int)Refill.Gain(has, brings, most);
        // Where there is no room at all, the server takes none.
        return gain == 0 || gain >= brings ? "" : Caption.Get("ItemUse_waste", used.InWords, Written(brings), Written(gain));
    }

    /// <summary>Shows the content of a box without opening it.</summary>
    public static IEnumerator LookInto(int box) => Offer(box, isPreview: true, static _ => { });

    /// <summary>Opens a box from which the player takes one thing.</summary>
    private static IEnumerator Offer(int box, bool isPreview, Action<int> taken)
    {
        Reply<string> reply = new();
        yield return Server.Do(UseItem.Of([(box, 1)]) with { type = "ask" }, reply);
        if (!reply.IsGood || !Json.TryRead(reply.Result, out ItemDataObject.ExtraGiftBox? answer)
            || answer.myGriftBox is not { Length: > 0 } content
            || UIFrameManager.GetOrAddPage<SelectableRewardPage>() is not { } page)
        {
            taken(-1);
            yield break;
        }
        UIFrameManager.GoURL(page.URL);
        page.Setup(box, [.. content.Select(static goods => new Thing(goods.Goods))], isPreview, taken);
    }

    /// <summary>The rewards of the used items. A key brings none, but raises the limit of a unit.</summary>
    private static List<RewardEntry> WhatCame(
        string answer, IReadOnlyList<(int Item, int Count)> items, ItemTarget target, Belongings before)
    {
        if (ClientData.GetItemData(items[0].Item)?.Effect == ItemEffect.BreaksLimit && ClientData.instance.GetUnit(target.Unit) is { } unit)
            return [new RewardEntry(Goods.Unit(unit.id), unit.limit)];
        return answer.StartsWith('[') && Json.TryRead(answer, out List<GiftContent>? came) ? RewardEntry.Of(came, before) : [];
    }
}
