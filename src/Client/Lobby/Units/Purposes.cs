using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The purposes for which the pages about units open the list.</summary>
public static class Purposes
{
    /// <summary>The keys that break the limits of units.</summary>
    private static readonly int[] LimitKeys = [19, 20, 21];

    private static UserDataObject? Account => ClientData.instance.userData;

    /// <summary>Chooses a unit for a place of the selected team, in front or as a supporter.</summary>
    public static Purpose Place(TeamKind kind, int place)
    {
        TeamArrangement team = kind[Account, UserDataObject.Selected];
        (int current, int front) =
            (team[place], place >= TeamArrangement.Behind ? team[place - TeamArrangement.Behind] : TeamArrangement.Nobody);
        return new(AddressFor(kind), front < 0 ? "Choose_place" : "Choose_supporter")
        {
            Teams = kind,
            Note = front < 0 ? Caption.Get("Team_place", $"{place + 1}") : Caption.Get("Team_behind", Caption.GetUnitName(front)),
            IsPlace = true,
            Again = () => Place(kind, place),
            Backs = ShownUnit.Own(front),
            Current = ShownUnit.Own(current),
            Supporter = who => Companions.SupporterAt(kind, who, place),
            IsListed = who => who.Id != current && (current >= 0 || who.Id != front),
            Refusal = who => WhyNot(who, front < 0 ? Duty.Away : WhyNoSupporter(kind)),
            Act = new(
                front < 0 ? "Choose_placeDo" : "Choose_supporterDo", (chosen, leave) => Companions.Put(kind, chosen[0], place, leave),
                front < 0 ? "AccountArrowLeft" : "ShieldAccount"),
            Other = current < 0 ? null
                : new("Choose_nobody", (_, leave) => Companions.TakeOut(kind, place, leave), Enamel: Enamel.Paper, NeedsChoice: false),
        };
    }

    /// <summary>Chooses a supporter for a unit, in all teams of its kind.</summary>
    public static Purpose Supporter(ShownUnit front, Action? then = null) => new("/changedefenderpage/", "Choose_supporter")
    {
        Teams = front.Teams,
        Lesson = "OpenDefender",
        Note = Caption.Get("Team_behind", front.Name),
        IsPlace = true,
        Backs = front,
        Current = front.Supporter is { } behind ? ShownUnit.Of(behind) : null,
        IsListed = who => who.Id != front.Id && who.Id != front.Supporter?.id,
        Refusal = who => WhyNot(who, WhyNoSupporter(front.Teams)),
        Act = new("Choose_supporterDo", (chosen, leave) => Companions.SetDefender(front, chosen[0], leave + then), "ShieldAccount"),
        Other = front.Supporter is null ? null
            : new(
                "Choose_nobody", (_, leave) => Companions.SetDefender(front, null, leave + then), Enamel: Enamel.Paper, NeedsChoice: false),
    };

    /// <summary>Dismisses any number of units for goodwill.</summary>
    public static Purpose Dismissal => new("/dismissunitpage/", "Choose_dismiss")
    {
        TakesMany = true,
        Shows = UnitSigns.Worth,
        IsListed = static who => UnitDataObject.CanDismiss(who.Id) && who.Unit is { locked: false },
        Refusal = static who => WhyNot(who, Duty.Away | Duty.AtWar | Duty.Holds | Duty.Alone),
        AskFirst = static (who, choose) => Companions.AskToRelease(who, "Dismiss_SetDefender", choose),
        Act = new("Unit_dismiss", static (chosen, _) => Companions.Dismiss(chosen, ReloadList), "HomeExportOutline", Enamel.Coral),
    };

    /// <summary>Protects units from dismissal, or removes that protection.</summary>
    public static Purpose Locks => new("/lockedunitspage/", "Choose_locks")
    {
        Note = Caption.Get("Choose_locksNote"),
        TakesMany = true,
        Shows = UnitSigns.Lock,
        IsListed = static who => UnitDataObject.CanDismiss(who.Id),
        Act = new("Choose_locksDo", static (chosen, _) => Companions.Lock(chosen, true, ReloadList), "Lock"),
        Other = new("Choose_unlock", static (chosen, _) => Companions.Lock(chosen, false, ReloadList), Enamel: Enamel.Paper),
    };

    /// <summary>Uses keys that break the limit of a unit. The list stays open as long as there are keys and somebody left.</summary>
    public static Purpose LimitKey(int item) => new("/usekeypage/", "Choose_key")
    {
        Note = Caption.Get("Choose_keysLeft", Goods.Item(item).Name, Written(ClientData.instance.GetItemNum(item))),
        Shows = UnitSigns.Limit,
        Items = LimitKeys,
        IsListed = who => ClientData.GetItemData(item)?.FitsLimitOf(who.Kind) == true && who.Unit?.limit < UnitObject.MostLimitBreaks,
        Act = new("Choose_keyDo", (chosen, leave) => UseKey(item, chosen[0], leave), "Key"),
    };

    private static void UseKey(int item, ShownUnit who, Action leave)
    {
        ItemUse.Confirm(Caption.Get("ConfirmItemUseToUnitMsg", who.Name, Goods.Item(item).Name), Use);

        void Use() => CoroutineHub.GetInstance().StartOnce(nameof(ItemUse), ItemUse.Run(item, 1, new ItemTarget(who.Id), isUsed =>
        {
            if (!isUsed)
                return;
            if (ClientData.instance.GetItemNum(item) > 0 && LimitKey(item).HasAnybody)
                GoOn<SelectListPage>(leave, () => SelectListPage.Open(LimitKey(item)));
            else
                leave();
        }));
    }

    /// <summary>Chooses a unit to improve, and opens the page for it.</summary>
    /// <param name="way">The address of one of the <see cref="GrowthPage.Ways"/>.</param>
    public static Purpose Growth(string way) => new("/useexpbookpage/", "Choose_books")
    {
        // The player's own figure has no devotion.
        IsListed = who => way != "/devotionpage/" || !UnitDataObject.IsMyMainUnit(who.Id),
        Act = new(
            "Choose_booksDo", (chosen, leave) => GoOn<UnitDetailPage>(leave, () => UnitDetailPage.OpenGrowth(chosen[0], way)),
            "BookOpenVariant"),
    };

    /// <summary>Chooses units to learn a skill, one after the other. The list stays open as long as there is somebody left.</summary>
    public static Purpose Learner(int skill) => Bearers(Goods.Skill(skill)) with
    {
        Title = "Choose_learner",
        IsListed = who => CanLearn(who, skill) && !who.Skills.Contains(skill),
        Act = new(
            "Choose_learnerDo", (chosen, leave) => EquipSkillPage.Open(chosen[0].Unit!, skill: skill, then: () =>
            {
                Notice.Show(Caption.Get("Skill_taught", chosen[0].Name, Goods.Skill(skill).Name));
                if (!Learner(skill).HasAnybody)
                    leave();
            }),
            "School"),
    };

    /// <summary>Shows the units that could use a skill or a weapon, without a choice.</summary>
    public static Purpose Bearers(Goods goods) => new("/equippableunitspage/", "Choose_bearers")
    {
        Note = goods.Kind == GoodsKind.Weapon ? Caption.Get("Loss_level", goods.Name, "1") : goods.Name,
        Weapon = goods.Kind == GoodsKind.Weapon ? Thing.NewWeapon(goods.Id) : null,
        IsListed = who => goods.Kind == GoodsKind.Skill ? CanLearn(who, goods.Id) || who.Skills.Contains(goods.Id)
            : ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(goods.Id)?.CanBeCarriedBy(who.Kind, who.Kind.GetCluster()) == true,
    };

    /// <summary>Some units have skills of their own in all places.</summary>
    private static bool CanLearn(ShownUnit who, int skill) =>
        who.Kind.CanEquipSkill(skill) && who.Unit is { } unit && UnitArmsPage.FirstFreePlace(unit) >= 0;

    /// <summary>Why a unit cannot be chosen because of some duties; "" if it has none of them.</summary>
    public static string WhyNot(ShownUnit who, Duty from)
    {
        Duty has = (Account?.DutiesOf(who.Id) ?? Duty.None) & from;
        return has.HasFlag(Duty.Away) ? Caption.Get("Duty_away")
            : has.HasFlag(Duty.AtWar) ? Caption.Get("Legion_atWar")
            : has.HasFlag(Duty.Holds) ? Caption.Get("Duty_holds")
            : has.HasFlag(Duty.Alone) ? Caption.Get("Duty_alone")
            : "";
    }

    /// <summary>The duties that keep a unit from supporting another one.</summary>
    private static Duty WhyNoSupporter(TeamKind kind) => kind == TeamKind.Suppression ? Duty.Away | Duty.Holds : Duty.Away;

    private static string AddressFor(TeamKind kind) =>
        kind == TeamKind.Arena || kind == TeamKind.ArenaDefence ? "/changearenateammatepage/"
        : kind == TeamKind.GuildDungeon || kind == TeamKind.GuildWar ? "/changeknightteammatepage/"
        : kind == TeamKind.Legion ? "/changelegionteammatepage/"
        : "/changeteammatepage/";

    /// <summary>Leaves the list for another page. A window that waits for the list to close waits for that page instead.</summary>
    private static void GoOn<TPage>(Action leave, Action open) where TPage : UIFramePage, new()
    {
        IReadOnlyList<UIFramePage> before = UIFrameManager.OpenPages;
        leave();
        UIFramePage[] windows = [.. UIFrameManager.OpenPages.Except(before).OfType<LobbyPanel>()];
        if (windows.Length > 0 && UIFrameManager.GetOrAddPage<TPage>() is { } next)
            UIFrameManager.Leave(next, windows);
        open();
    }

    private static void ReloadList() => UIFrameManager.GetPage<SelectListPage>()?.Reload();
}
