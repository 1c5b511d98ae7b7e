using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>Which sockets a jewel fits, and the price of its next level.</summary>
public static class JewelWork
{
    private const int AnyWeapon = -1;

    extension(JewelryDataObject jewel)
    {
        /// <param name="socket">Counted from 0.</param>
        public bool Fits(WeaponDesignData weapon, int socket, WeaponCraft craft) =>
            socket >= 0 && socket < weapon.jewelryColors?.Length
            && (jewel.weaponType <= AnyWeapon || jewel.weaponType == (int)weapon.type)
            && craft.JewelryCanEmbedToSlot(jewel.color, weapon.jewelryColors[socket]);

        /// <summary>The price of this level from the one below, including the jewel that is raised.</summary>
        public List<JewelartLvUpCost> PriceFrom(JewelryDataObject lower) =>
        [
            .. (jewel.lvUpCost ?? []).Append(new JewelartLvUpCost { type = "item", value = lower.itemID, amount = 1 })
                .GroupBy(static part => (part.type, part.value))
                .Select(static same =>
                    new JewelartLvUpCost { type = same.Key.type, value = same.Key.value, amount = same.Sum(static part => part.amount) }),
        ];

        /// <summary>The same jewel one level higher, whose row holds the price; null for the highest.</summary>
        public JewelryDataObject? NextLevel(IEnumerable<JewelryDataObject> all) =>
            all.FirstOrDefault(other => other.itemID == jewel.nextLvItemID);
    }
}
