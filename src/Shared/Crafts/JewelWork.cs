using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Crafts;

/// <summary>Which jewels fit where, and what the next level of one costs.</summary>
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

        /// <summary>The same jewel one level higher, which names its price; null for the highest.</summary>
        public JewelryDataObject? NextLevel(IEnumerable<JewelryDataObject> all) => all.FirstOrDefault(other => other.itemID == jewel.nextLvItemID);
    }
}
