using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Shared.Wire;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Weapons;

public sealed class ReformWeapon(Requests.ReformWeapon asked) : WeaponCommand
{
    public override object Run(Call call)
    {
        WeaponObject weapon = Find(call, asked.weaponUID, asked.unitID);
        Unless(asked.attrIdx is >= 0 and < WeaponWork.ReformChoices, WeaponErrorCode.BasicAttrIdxWrong);
        List<int> done = weapon.reform ??= [];
        Unless(weapon.CanBeReformed(call.Tables.Constants), WeaponErrorCode.CantReformWeapon);
        Dictionary<string, object> cost = Pay(call, Design(call, weapon).GetForgeCost(done.Count));
        done.Add(asked.attrIdx);
        return new Requests.ReformWeapon.Answer([done.Count - 1, asked.attrIdx], cost);
    }
}

public sealed class ResetReform(Requests.ResetReform asked) : WeaponCommand
{
    public override object Run(Call call)
    {
        WeaponObject weapon = Find(call, asked.weaponUID, asked.unitID);
        Unless(weapon.reform is { Count: > 0 }, WeaponErrorCode.NotNeedResetReform);
        Dictionary<string, object> cost = Pay(call, call.Tables.Constant(ConstID.ResetReformCostID));
        weapon.reform.Clear();
        return new Requests.ResetReform.Answer(asked.weaponUID, cost);
    }
}

public sealed class EnchantWeapon(Requests.EnchantWeapon asked) : WeaponCommand
{
    public override object Run(Call call)
    {
        WeaponObject weapon = Find(call, asked.weaponUID, asked.unitID);
        List<EnchantData> slots = weapon.enchant ??= [];
        int slot = Math.Min(asked.enchantIdx, slots.Count);
        Unless(asked.times is 1 or 10 && weapon.CanBeEnchanted(call.Tables.Constants, slot), WeaponErrorCode.CantEnchantWeapon);
        Dictionary<string, object> cost = Pay(call, Design(call, weapon).replace_cost, asked.times);

        List<EnchantData> rolls = [.. Enumerable.Range(0, asked.times).Select(static _ =>
        {
            Property value = Chance.Pick(WeaponWork.EnchantedValues);
            (int least, int most) = WeaponWork.GetEnchantedRange(value);
            return new EnchantData { type = (int)value, value = Random.Shared.Next(least, most + 1) };
        })];
        if (slot == slots.Count)
            slots.Add(new EnchantData());
        weapon.pending = new PendingEnchantment { slot = slot, former = slots[slot], rolls = rolls };
        // Until the player has chosen, nothing is lost: neither the former enchantment nor, in an empty slot, the best of the new ones.
        if (slots[slot].type == 0)
            slots[slot] = rolls.MaxBy(static roll => (float)roll.value / WeaponWork.GetEnchantedRange((Property)roll.type).Most)!;
        return new Requests.EnchantWeapon.Answer(slot, rolls, cost);
    }
}

public sealed class RevertEnchant(Requests.RevertEnchant asked) : WeaponCommand
{
    private const int Newest = 999;

    public override object Run(Call call)
    {
        WeaponObject weapon = Find(call, asked.weaponUID, asked.unitID);
        List<EnchantData> choices = weapon.pending?.Choices ?? [];
        EnchantData? chosen = asked.revertIdx == Newest ? choices.LastOrDefault() : choices.ElementAtOrDefault(asked.revertIdx);
        Unless(
            chosen is not null && (asked.seen is null || (asked.seen.type, asked.seen.value) == (chosen.type, chosen.value)),
            WeaponErrorCode.NoRevertEnchantData);
        int slot = weapon.pending!.slot;
        (weapon.enchant![slot], weapon.pending) = (chosen, null);
        return new Requests.RevertEnchant.Answer(slot, chosen);
    }
}
