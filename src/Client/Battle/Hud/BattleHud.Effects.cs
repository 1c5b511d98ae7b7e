using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The names of units, and the effects on them.</summary>
public abstract partial class BattleHud
{
    private const string Gifted = "Creation", Bonded = "Handshake", Supported = "AccountMultiple", Changed = "AccountSwitch";

    /// <param name="id">The battle id of a unit or a partner.</param>
    public string NameOf(int id) => stage.UnitOf(id) is { } unit ? stage.Battle.NameOf(unit) : "";

    /// <summary>The player to whom a unit belongs: in a raid everybody who fights, otherwise whoever has lent it.</summary>
    internal string PlayerOf(SeenUnit seen) => stage.Shared is null ? LenderOf(seen)
        : stage.UnitOf(seen.ID)?.ownerUID is { Length: > 0 } owner
            ? stage.Battle.Settings.playerData.Find(player => player.UID == owner)?.avatarData?.name ?? ""
            : "";

    internal string LenderOf(SeenUnit seen) => stage.UnitOf(seen.ID)?.isBorrowed == true ? stage.Visit.Ally?.avatar?.name ?? "" : "";

    /// <summary>The effects on a unit: its passive skill, the bonuses from its team, a temporary form, and its buffs.</summary>
    private protected List<Effect> EffectsOf(SeenUnit seen)
    {
        List<Effect> effects = [];
        Unit? unit = stage.UnitOf(seen.ID);
        if (unit is { passiveSkills: { id: > 0 and var passive, DetailedList: var lines } })
            effects.Add(new Effect(passive, Caption.GetPassiveSkillName(passive), string.Join(' ', lines), Sign: Gifted));
        foreach ((int property, int value) in unit?.sympathy.Where(static felt => felt.Value > 0) ?? [])
            effects.Add(new Effect(unit!.passiveSkills.id, Caption.Get("PassiveSympathyName_Default"),
                Caption.Get("PassiveSympathyInfo_Default", Caption.GetUnitProp(property), Written(value)), Sign: Bonded));
        if (unit?.supporterUnit is { } partner)
            effects.Add(new Effect(
                partner.UnitID, NameOf(partner.UniqueBattleFieldID), Caption.Get("Battle_partner", $"{partner.Lv}"), Sign: Supported));
        if (unit?.GetChangeCountDown() is > 0 and var turns)
            effects.Add(new Effect(seen.UnitID, Caption.GetOr($"UnitChangeName_{seen.UnitID}", Caption.Get("UnitChangeName_Default")),
                Caption.GetOr($"UnitChangeInfo_{seen.UnitID}", Caption.Get("UnitChangeInfo_Default")), Turns: turns, Sign: Changed,
                Picture: ExtIconsMap.GetSprite(IconType.UnitChangeStatus, unit.GetChangeData(revert: true)!.statusIconID)));
        foreach (Happening.Buffed buff in seen.Buffs)
        {
            Buff? row = stage.Battle.Rules.Tables.GetBuff(buff.Buff);
            // One alone has no number, but the last use of one that will be used up does.
            effects.Add(new Effect(buff.Buff, Caption.GetBuffName(buff.Buff), Caption.GetBuffInfo(buff.Buff),
                row?.effectType != Buff.EffectType.debuff, buff.Number > 1 || row?.GetActivationTimes() > 0 ? buff.Number : 0, buff.Turns,
                GiverOf(unit, buff.Buff)));
        }
        return effects;
    }

    /// <summary>Lists the effects on a unit over the field, for battles that show no card of it.</summary>
    internal void OpenEffects(SeenUnit unit)
    {
        if (IsSheetOpen || EffectsOf(unit) is not { Count: > 0 } effects)
            return;
        Effects.Show(effects);
        Open(Effects);
    }

    /// <summary>Lists all effects of the game.</summary>
    private void ShowEveryEffect()
    {
        CloseMenu();
        Effects.Show([.. stage.Battle.Rules.Tables.Buffs.Where(static buff => Caption.GetOr($"Buff_Name_{buff.id}", "") != "")
            .Select(buff =>
            new Effect(
                buff.id, Caption.GetBuffName(buff.id), Caption.GetBuffInfo(buff.id),
                buff.effectType != Buff.EffectType.debuff, Turns: TurnsOf(buff)))]);
        // Like the menu, so that it stays while the pointer moves, and closes in legion battles as well.
        Open(Effects);
    }

    /// <summary>How many turns an effect lasts; 0 for one that only songs give, since it lasts as long as they do.</summary>
    private int TurnsOf(Buff buff)
    {
        BattleTables tables = stage.Battle.Rules.Tables;
        Skill[] givers = [.. tables.Skills.Where(skill => tables.BuffsOf(skill).Contains(buff.id))];
        return givers.Length > 0 && givers.All(static skill => skill.IsSong) ? 0 : buff.GetDurationTurns();
    }

    private string GiverOf(Unit? unit, int buff)
    {
        int from = unit?.buffs.FindLast(one => one.id == buff)?.UniqueBattleFieldIDFrom ?? 0;
        if (from <= 0 || from == unit!.UniqueBattleFieldID)
            return "";
        return NameOf(from) is { Length: > 0 } giver ? giver : stage.Visit.Waves?.findCasterName(from) ?? "";
    }
}
