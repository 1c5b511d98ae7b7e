using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The promotion of a unit: its successor, and the price.</summary>
public sealed partial class TransferPage : GrowthPage
{
    public override string URL => "/transferpage/";

    protected override void Show(UnitObject unit)
    {
        UnitPromotionObject? way = ClientData.GetPromotionObject(unit.id);
        nothing.SetShown(way is null);
        after.SetShown(way is not null);
        needs.SetShown(way is not null);
        Commit.SetShown(way is not null);
        Note.Text = "";
        if (way is null)
            return;
        Teacher.Explain(way.isAwaken ? "OpenAwaken" : "OpenTransfer", this);
        // Weapon, tuning and devotion are kept, so both units are compared without them.
        UnitObject now = new() { id = unit.id, exp = unit.exp, limit = unit.limit };
        UnitObject then = new() { id = way.promote, exp = way.isAwaken ? unit.exp : 0, limit = way.isAwaken ? unit.limit : 0 };
        successor = ShownUnit.Of(then);
        face.Fill(successor);
        if (way.isAwaken)
            changes.Compare(now, then);
        else
            // The successor begins again, so only what both can become tells which is better.
            changes.Compare(Grown(now), Grown(then));
        outlook.Text = Caption.Get(way.isAwaken ? "Promotion_after" : "Promotion_again", $"{Grown(then).GetLv()}", $"{Grown(now).GetLv()}");
        int[] known = Known, learned = SkillsAfter(unit, way);
        for (int i = 0; i < skills.Length; i++)
        {
            skills[i].SetShown(i < learned.Length);
            if (i < learned.Length)
                skills[i].ShowSkill(learned[i], known.Contains(learned[i]) ? "" : Caption.Get("Promotion_new"));
        }
        ShowView(views.Current);
        gift.ShowTrait(
            "Creation", Caption.Get($"P_Skill_{then.Kind?.passiveSkill}"), Caption.Get($"P_Skill_Info_{then.Kind?.passiveSkill}"),
            Caption.Get("Unit_gift"), then.Kind is { } kind ? () => SkillDetails.OfGift(kind) : null);
        needTitle.Caption = way.isAwaken ? "AwakenCondition" : "TransferCondition";
        Commit.Caption = way.isAwaken ? "Promotion_awaken" : "Promotion_become";
        ListNeeds(way);
        bool hasSuccessor = way.isAwaken && ClientData.instance.GetUnit(way.promote) is not null;
        Hindrance? duty = ClientData.instance.userData?.WhyNotFree(unit.id, Duty.Away | Duty.AtWar);
        bool isReady = duty is null && (way.isAwaken ? !hasSuccessor : unit.limit >= LimitMarks.Most);
        Commit.Enabled = isReady;
        // The key is less prominent while something is missing.
        bool hasAll = needs.Records.All(static cost => cost.IsHeld);
        Commit.Enamel = hasAll ? Enamel.Gold : Enamel.Paper;
        Note.Text = isReady ? Caption.Get(hasAll ? "Promotion_ready" : "Promotion_missing")
            : duty is not null ? duty.Words
            : hasSuccessor ? Caption.Get("Promotion_owned")
            : Caption.Get("Promotion_limits", $"{unit.limit}");
    }

    private static UnitObject Grown(UnitObject unit) =>
        unit.Kind?.MakeUpAtBest(LimitMarks.Most, ClientData.Tables.UnitExperience) ?? unit;

    /// <summary>Shows the values or the skills of the successor.</summary>
    private void ShowView(int view)
    {
        values.SetShown(view == 0);
        taught.SetShown(view > 0);
    }

    protected override void Take()
    {
        if (ClientData.GetPromotionObject(Unit.id) is not { } way)
            return;
        Companions.AskToRelease(
            ShownUnit.Own(Unit.id), way.isAwaken ? "Awaken_SetDefender" : "Transfer_SetDefender", () => AskToPromote(way));
    }

    private static void AskToPromote(UnitPromotionObject way)
    {
        // The name stays, so only the title tells what changes.
        string text = Caption.Get(
            way.isAwaken ? "Promotion_askAwaken" : "Promotion_ask", Unit.GetLocalName(), Caption.GetUnitTitle(way.promote));
        (int? now, int? then) = (Unit.Kind?._class, ClientData.GetUnitData(way.promote)?._class);
        string craft = now == then ? "" : "\n" + Caption.Get("Promotion_craft", Caption.Get($"class_{now}"), Caption.Get($"class_{then}"));
        string lent = !way.isAwaken && ClientData.instance.AvatarData?.supportFriendUnit == Unit.id
            ? "\n" + Caption.Get("Promotion_lent", Unit.GetLocalName()) : "";
        Message.AskLoss(
            Caption.Get(way.isAwaken ? "Promotion_awaken" : "Promotion_become"), text + craft + WhatStaysBehind(way) + lent,
            () => Promote(way));
    }

    private static int[] Known => [.. ShownUnit.Own(Unit.id)?.Skills ?? []];

    private static int[] SkillsAfter(UnitObject unit, UnitPromotionObject way) =>
        unit.Kind is { } before && ClientData.GetUnitData(way.promote) is { } after
            ? Promotion.SkillsAfter(unit, before, after, after.CanEquipSkill) : [];

    /// <summary>Names the skills and the weapons that the new kind has no use for, one line each.</summary>
    private static string WhatStaysBehind(UnitPromotionObject way)
    {
        string[] skills = [.. Known.Except(SkillsAfter(Unit, way)).Select(static id => Goods.Skill(id).Name)];
        string[] weapons =
        [
            .. (ClientData.instance.userData?.GetEquipments(Unit.id) ?? []).Select(static weapon => Thing.Of(weapon))
                .Where(weapon => !EquipWeaponPage.CanCarry(ClientData.GetUnitData(way.promote), weapon)).Select(Losses.Describe),
        ];
        return Line("Promotion_forgets", skills) + Line("Promotion_leaves", weapons);

        static string Line(string caption, string[] names) =>
            names.Length == 0 ? "" : "\n" + Caption.Get(caption, Unit.GetLocalName(), string.Join(", ", names));
    }

    private static void Promote(UnitPromotionObject way)
    {
        Belongings before = Belongings.Now();
        int kept = way.isAwaken ? Unit.limit : 0;
        // The unit's page follows the account, in which the successor replaces this unit.
        UnitDetailPage? page = UIFrameManager.GetPage<UnitDetailPage>();
        page?.Successor = way.promote;
        // The story of an arrival would be told to somebody who has been there for long.
        Orders.Send(new PromoteUnit { unitId = way.id }, _ => Reveal.Play(
        [
            .. RewardEntry.Of([Goods.Unit(way.promote)], before)
                .Select(entry => entry with { IsNew = false, Kept = kept, Greeting = "Promotion_greeting" }),
        ]), refused: () => page?.Successor = TeamArrangement.Nobody);
    }

    private void ListNeeds(UnitPromotionObject way) => needs.Records =
    [
        .. way.GetItems().Select(static item => Goods.Item(item.id, item.amount)),
        .. ((Goods[])[Goods.Gold(way.gold), Goods.Gem(way.gem), Goods.Karma(way.kp)]).Where(static cost => cost.Amount > 0),
    ];
}
