using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Check;

/// <summary>Checks skills with their effects, units, and their equipment.</summary>
public sealed partial class ContentCheck
{
    private void CheckBattle()
    {
        HashSet<string> clips =
            [.. Rows<ClassConfig>("ClassConfig.txt", static row => row.id).Rows.SelectMany(static row => (row.animation ?? []).Keys)];
        PlaceZoneBuff[] zones = Read<PlaceZoneBuff[]>("StaticData/ZoneBuff.txt") ?? [];

        foreach (SkillDataObject skill in skills.Rows.Where(static row => row.id > 0))
        {
            string who = skills.Name(skill);
            NeedsCaption(who, $"Skill_{skill.id}");
            if (skill.maxLevel > 1 && !new Skill(skill).CanGrow)
                faults.Add($"{who}: ink would be wasted on it, since it has neither strength nor a chance ('maxLevel')");
            if (skill.animName is { Length: > 0 } clip && !clips.Contains(clip))
                faults.Add($"{who}: nobody knows the movement '{clip}'");
            if (skill.cutscene is { Length: > 0 } scene && !content.Has($"FX/Cutscene/{scene}{Ending}"))
                faults.Add($"{who}: there is no cutscene '{scene}'");
            skills.Needs(who, "trigger skill", skill.triggerSkillArray.Append(skill.triggerSkill), least: 1);
            if (skill.name?.Contains(Skill.SwitchMark) == true)
                skills.Needs(who, "skill in its place", skill.sbuffIDs, least: 1);
            else
                buffs.Needs(who, "its own buff", skill.sbuffIDs?.Select(Math.Abs), least: 1);
            if (skill.type != Skill.Type.BuffZone)
                buffs.Needs(who, "buff", skill.buffIDs?.Select(Math.Abs), least: 1);
            else if (skill.buffIDs is [var zone and > 0, ..] && zone > zones.Length)
                faults.Add($"{who}: there is no zone {zone}");
        }
        foreach (PassiveSkill passive in passives.Rows.Where(static row => row.id > 0))
            NeedsCaption(passives.Name(passive), $"P_Skill_{passive.id}");
        for (int i = 0; i < zones.Length; i++)
        {
            buffs.Needs($"ZoneBuff.txt {zones[i].id}", "buff", zones[i].buffs, least: 1);
            if (zones[i].id != i + 1)
                faults.Add($"ZoneBuff.txt {zones[i].id} stands in the place {i + 1}, by which skills name it");
        }
    }

    private void CheckPeople()
    {
        Table<ClassObject> classes = Rows<ClassObject>("Class.txt", static row => row.id);
        Table<ClassConfig> looks = Rows<ClassConfig>("ClassConfig.txt", static row => row.id);
        Table<Race> races = Rows<Race>("UnitRace.txt", static row => row.id);
        Table<UnitPromotionObject> promotions = Rows<UnitPromotionObject>("UnitPromotion.txt", static row => row.id);
        ExtIconsMap icons = Read<ExtIconsMap>("StaticData/ExtIcons.txt") ?? new();

        foreach (LevelInfoObject level in Read<LevelInfoObject[]>("StaticData/LevelInfo.txt") ?? [])
        {
            if (level.apLimit <= 0)
                faults.Add($"LevelInfo.txt {level.Level}: players of this level have no oil without an apLimit");
        }
        foreach (ClassObject one in classes.Rows)
            skills.Needs(classes.Name(one), "name for its support", one.supportSkillID, least: 1);
        // Devotion belongs to a companion's name. The forms of one share it, and nobody has both main figures.
        NeedsOnce("Unit.txt, name", units.Rows
            .Where(static unit => unit.id == unit.origID && !UnitDataObject.IsMonster(unit.order) && !UnitDataObject.IsMyMainUnit(unit.id))
            .Select(static unit => unit.name));
        foreach (UnitDataObject unit in units.Rows)
        {
            string who = units.Name(unit);
            NeedsCaption(who, $"unit_{unit.id}");
            classes.Needs(who, "class", unit._class);
            looks.Needs(who, "class", unit._class);
            races.Needs(who, "race", unit.race);
            passives.Needs(who, "passive skill", unit.passiveSkill);
            passives.Needs(who, "skill in the legion", unit.legionSkill);
            skills.Needs(who, "skill", unit.fixedSkill?.Append(unit.ChaseSkill));
            buffs.Needs(who, "buff", unit.BreakBuff?.Append(unit.DefenderBuff));
            weapons.Needs(who, "weapon", unit.weapon, least: 1);
            NeedsIcon(who, IconType.Border, unit.border);
            NeedsIcon(who, IconType.UnitExtraTag, unit.extraTag);
            if (unit.naturalSkill is { } natural)
            {
                skills.Needs(who, "natural skill", natural.skillID);
                items.Needs(who, "item of the natural skill", natural.itemID);
            }
            if (unit.change is { } change)
            {
                units.Needs(who, "other form", change.unitID);
                items.Needs(who, "item of the other form", change.itemID);
                NeedsIcon(who, IconType.UnitChange, change.iconID);
                NeedsIcon(who, IconType.UnitChangeStatus, change.statusIconID);
            }
            NeedsFigure(who, unit);
            if (unit.order > 0 && unit.origID != unit.id && !promotions.Rows.Any(promotion => promotion.promote == unit.id))
                faults.Add($"{who} counts as unit {unit.origID} ('origID'), though nobody is promoted to it");
            if (unit.talent is { Length: > 0 } talent && content.Read($"StaticData/Talent/{talent}.txt") is null)
                faults.Add($"{who}: there is no devotion table '{talent}'");
        }
        foreach (UnitPromotionObject promotion in promotions.Rows)
        {
            string who = promotions.Name(promotion);
            units.Needs(who, "unit", [promotion.id, promotion.promote]);
            items.Needs(who, "item", promotion.GetItems().Select(static item => item.id));
        }

        void NeedsIcon(string who, IconType kind, int id)
        {
            if (id >= 0 && icons.GetEntries(kind)?.Any(icon => icon.id == id) != true)
                faults.Add($"{who}: ExtIcons.txt has no {kind} {id}");
        }
    }

    /// <summary>Checks that a unit can be seen, and that a companion has words for every occasion.</summary>
    private void NeedsFigure(string who, UnitDataObject unit)
    {
        if (unit.GetModelPath(-1) is not { Length: > 0 } model || !assets.Has(Path.ChangeExtension(model, null)))
            faults.Add($"{who} has no figure: there is no model '{unit.GetModelPath(-1)}'");
        if (unit.order <= 0 || UnitDataObject.IsMyMainUnit(unit.id))
            return;
        if (!HasPortrait(unit.image))
            faults.Add($"{who} has no picture");
        foreach (string lines in (string[])["BaseDialog/", "BattleDialog/", "GreetingDialog/gt_", "StoryDialog/"])
        {
            if (!content.Has($"{lines}{unit.CV_Dialog}{Ending}"))
                faults.Add($"{who} has no lines: {lines}{unit.CV_Dialog}{Ending} is missing");
        }
    }

    private void CheckThings()
    {
        foreach (ItemDataObject item in items.Rows)
            NeedsCaption(items.Name(item), $"Item_{item.id}");
        foreach (WeaponDesignData weapon in weapons.Rows)
        {
            NeedsCaption(weapons.Name(weapon), $"Weapon_{weapon.id}");
            int[] taught = [weapon.skill_1, weapon.skill_2, weapon.skill_3, weapon.skill_4, weapon.skill_5];
            skills.Needs(weapons.Name(weapon), "skill", taught, least: 1);
            int[] prices = [.. Enumerable.Range(0, WeaponWork.MostReforms).Select(weapon.GetForgeCost), weapon.replace_cost];
            costs.Needs(weapons.Name(weapon), "price", prices, least: 1);
        }
        foreach (JewelryDataObject jewel in Read<JewelryDataObject[]>("StaticData/Jewelry.txt") ?? [])
        {
            string who = $"Jewelry.txt {jewel.itemID}";
            items.Needs(who, "item", [jewel.itemID, jewel.nextLvItemID]);
            buffs.Needs(who, "buff", [.. jewel.buffIDs ?? [], .. jewel.sBuffIDs ?? [], .. jewel.initBuffIDs ?? []], least: 1);
        }
        CheckTalents();
        foreach (SpellObject song in Rows<SpellObject>("Spellbook.txt", static row => row.id).Rows)
        {
            skills.Needs($"Spellbook.txt {song.id}", "skill", song.harvestId);
            items.Needs($"Spellbook.txt {song.id}", "page", song.pagingCollection);
            if (song.lyrics?.Length > SpellObject.MostLines)
                faults.Add($"Spellbook.txt {song.id}: the book has no room for more than {SpellObject.MostLines} lines");
        }
    }

    /// <summary>
    /// Checks devotion talents. A node is identified by its number and the value it raises, and follows one that raises the same value.
    /// </summary>
    private void CheckTalents()
    {
        foreach (string path in content.Below("StaticData/Talent"))
        {
            TalentNode[] nodes = Read<TalentNode[]>(path) ?? [];
            foreach (TalentNode node in nodes)
            {
                string who = $"{path}: node {node.id} of {node.abilityType}";
                if (nodes.Count(other => (other.id, other.abilityType) == (node.id, node.abilityType)) > 1)
                    faults.Add($"{who} stands there twice");
                if (!node.IsRoot && !nodes.Any(other => other.IsBefore(node)))
                    faults.Add($"{who} comes after nothing");
                buffs.Needs(who, "buff", node.BuffAdd);
            }
        }
    }
}
