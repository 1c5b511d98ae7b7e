using System.Globalization;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Overlays;

/// <summary>The details of a unit's skills, for slips that explain them.</summary>
public static class SkillDetails
{
    private const string And = ", ";
    private const int Always = 1000;

    /// <summary>The usual number of chances to chase that a blow takes from its target.</summary>
    private const int UsualChase = 1;

    /// <summary>A skill's name, and how often whoever has learned it has improved it.</summary>
    /// <param name="knows">The unit whose owner that is; null for the player.</param>
    public static string NameOf(int skill, ShownUnit? knows = null) =>
        (knows?.LevelOf(skill) ?? ClientData.instance.GetSkill(skill).GetLv())
        is > 1 and int level ? $"{Goods.Skill(skill).Name} +{Written(level - 1)}" : Goods.Skill(skill).Name;

    /// <summary>A skill at the level of whoever has learned it.</summary>
    /// <param name="knows">The unit whose owner that is; null for the player.</param>
    public static GoodsDetails Of(Skill skill, ShownUnit? knows = null)
    {
        int level = knows?.LevelOf(skill.id) ?? ClientData.instance.GetSkill(skill.id).GetLv();
        GoodsDetails brief = GoodsDetails.Of(Goods.Skill(skill.id));
        string[] kinds =
            [Caption.GetSkillType(skill.skillType), Caption.Get($"Element_{(int)skill.Element}"),
                Caption.Get("Weapon_level", Written(level))];
        List<string> lines =
            [string.Join(And, kinds.Where(static kind => kind != "")), Caption.Get($"Skill_Info_{skill.id}")];
        if (string.Join(And, FactsOf(skill, level)) is { Length: > 0 } facts)
            lines.Add(char.ToUpper(facts[0], CultureInfo.CurrentCulture) + facts[1..] + ".");
        lines.AddRange(EffectsOf(skill));
        // A unit's own skills are in no store, so none is counted.
        string own = knows?.IsOwn != false && ClientData.instance.GetSkillNum(skill.id) > 0 ? brief.Own : "";
        return new GoodsDetails(NameOf(skill.id, knows), own, string.Join('\n', lines))
        {
            Signs = [.. SignsOf(skill, level)],
        };
    }

    /// <summary>The effects that a skill gives, a line for each.</summary>
    public static IEnumerable<string> EffectsOf(Skill skill)
    {
        // Songs and zones give theirs anew each turn.
        bool isRenewed = skill.IsSong || skill.IsBuffZone;
        return ClientData.Tables.battleTables.GetSkillProvideBuffIDList(skill).Select(buff => EffectOf(buff, isRenewed));
    }

    /// <summary>The strength, chance, reach and rest of a skill, with their signs. Those that mean nothing are left out.</summary>
    public static IEnumerable<(string Icon, string Value)> SignsOf(Skill skill, int level)
    {
        if (skill.HasStrength)
            yield return ("Sword", Caption.Get("Percent", Written(skill.GetPowerByLv(level))));
        if (skill.GetOccurrenceByLv(level) is > 0 and < Always and int odds)
            yield return ("DiceMultiple", Caption.Get("Percent", (odds / 10f).ToString("0.#", CultureInfo.InvariantCulture)));
        yield return ("ArrowExpandHorizontal", Written(skill.Range));
        if (skill.TurnsOfRest > 0)
            yield return ("TimerSand", Written(skill.TurnsOfRest));
    }

    /// <summary>The inborn gift of a kind of unit, and its effect on a unit that it supports.</summary>
    public static GoodsDetails OfGift(UnitDataObject kind)
    {
        PassiveSkill? gift = ClientData.Tables.battleTables.Passives.FirstOrDefault(passive => passive.id == kind.passiveSkill);
        List<string> lines = [.. gift?.DetailedList ?? [Caption.GetPassiveSkillInfo(kind.passiveSkill)]];
        if (kind.DefenderBuff >= 0)
            lines.Add(Caption.Get("Skill_behind", Caption.GetBuffInfo(kind.DefenderBuff)));
        if (kind.change is { } form)
        {
            string name = Caption.GetOr($"UnitChangeName_{kind.id}", Caption.Get("UnitChangeName_Default"));
            string about = Caption.GetOr($"UnitChangeInfo_{kind.id}", Caption.Get("UnitChangeInfo_Default"));
            string facts = Caption.Get("SkillFact_form", Written(form.turn), Written(Math.Max(0, form.CDTime - form.turn)));
            lines.Add($"{name}: {about} {facts} {PriceOf(form.itemID, form.itemNum)}".TrimEnd());
        }
        return new GoodsDetails(
            Caption.GetPassiveSkillName(kind.passiveSkill), string.Join(And, (kind.race ?? []).Select(Caption.GetRaceKey)),
                string.Join('\n', lines));
    }

    /// <summary>The skill of a unit that leads a legion, and what the effects mean that it gives.</summary>
    public static GoodsDetails OfOrder(UnitDataObject? kind)
    {
        int order = kind?.legionSkill ?? -1;
        IEnumerable<int> effects =
            (ClientData.Tables.battleTables.GetPassive(order)?.GetLegionEffects(PassiveSkill.TriggerTime.UseInLegionWar) ?? [])
            .Where(static effect => effect.effectType == PassiveSkill.Type.Buff).SelectMany(static effect => effect.param ?? []);
        return new GoodsDetails(Caption.GetLegionSkillName(order), "", string.Join('\n', effects.Where(static buff => buff >= 0).Distinct()
            .Select(static buff => $"{Caption.GetBuffName(buff)}: {Caption.GetBuffInfo(buff)}")
            .Prepend(Caption.GetLegionSkillInfo(order))));
    }

    /// <summary>The natural skill of a unit, which devotion opens; null for units without one.</summary>
    public static GoodsDetails? OfNature(UnitDataObject? kind)
    {
        if (kind?.naturalSkill is not { } own || Skill.GetSkill(own.skillID) is not { } skill)
            return null;
        string price = PriceOf(own.itemID, own.itemNum);
        return Of(skill) with
        {
            Own = UnitDataObject.IsMyMainUnit(kind.id)
                ? Caption.Get("Devotion_natureOfWayleader")
                : Caption.Get("Devotion_nature", Written(DevotionTree.PointsForNature)),
            Info = (price == "" ? "" : price + "\n") + Of(skill).Info,
        };
    }

    private static string PriceOf(int item, int count) =>
        item >= 0 && count > 0 ? Caption.Get("Devotion_naturePrice", Written(count), Goods.Item(item).Name) : "";

    /// <summary>An effect that a skill gives, and how long it lasts. The words about a nap and a fuse say that already.</summary>
    private static string EffectOf(int id, bool isRenewed)
    {
        Buff? buff = ClientData.Tables.battleTables.GetBuff(id);
        (string name, string about) = (Caption.GetBuffName(id), Caption.GetBuffInfo(id));
        return isRenewed || buff is null or { type: Buff.Type.Disable or Buff.Type.Countdown } || buff.GetDurationTurns() < 1
            ? $"{name}: {about}"
            : Caption.Get("SkillFact_effect", name, Written(buff.GetDurationTurns()), about);
    }

    /// <summary>What is special about a skill, and what it takes and brings.</summary>
    private static IEnumerable<string> FactsOf(Skill skill, int level)
    {
        if (skill.GetOccurrenceByLv(level) == 0)
            yield return Caption.Get("SkillFact_aimed");
        if (skill.CastRestrictions > 0)
            yield return Caption.Get("SkillFact_times", Written(skill.CastRestrictions));
        if (skill.MoraleCost > 0)
            yield return Caption.Get("SkillFact_cost", Written(skill.MoraleCost));
        if (skill.MoraleAdd > 0 && !skill.IsSong && !skill.IsBuffZone)
            yield return Caption.Get("SkillFact_gain", Written(skill.MoraleAdd));
        if (skill.TargetChaseDesc > UsualChase)
            yield return Caption.Get("SkillFact_chase", Written(skill.TargetChaseDesc));
    }
}
