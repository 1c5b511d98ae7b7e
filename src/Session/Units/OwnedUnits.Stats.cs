using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>
/// The values of owned units as lists and details show them: those of their kind at their level, plus weapon, devotion and tuning.
/// </summary>
public static partial class OwnedUnits
{
    extension(UnitObject unit)
    {
        public int GetHp(UnitDataObject? data) => unit.Value(data, Property.MaxHP);

        public int GetAttack(UnitDataObject? data) => unit.Value(data, Property.Attack);

        public int GetDefence(UnitDataObject? data) => unit.Value(data, Property.Deffence);

        public int GetHitRate(UnitDataObject? data) => unit.Value(data, Property.HitRate);

        public int GetDodge(UnitDataObject? data) => unit.Value(data, Property.Dodge);

        public int GetCritHit(UnitDataObject? data) => unit.Value(data, Property.Critical);

        public int GetMagicPower(UnitDataObject? data) => unit.Value(data, Property.MagicPower);

        public int GetMove(UnitDataObject? data) => unit.Value(data, Property.MOV);

        /// <summary>The bonus of the unit's weapon to a property.</summary>
        public int GetWeaponValue(int type) => unit.GetWeaponValues().GetValueOrDefault(type);

        /// <summary>The bonus of devotion to a property.</summary>
        [FixedName]
        public int GetDevotionTalentValue(int type) => unit.Kind is { } kind ? unit.GetDevotion(kind).AddedTo((Property)type) : 0;

        /// <summary>The buffs from devotion; null without any.</summary>
        [FixedName]
        public List<int>? GetDevotionTalentBuff() => unit.Kind is { } kind && unit.GetTalent(kind) is { } talent
            ? ClientData.Tables.Talents.GetTalentBuff(talent, kind.talent)
            : null;

        /// <summary>The bonus of tuning to a property.</summary>
        [FixedName]
        public int GetTemperamentValue(int targetType) => unit.FindTuning()?.GetTemperament((TemperamentType)targetType) ?? 0;

        /// <summary>A value by its sort key in lists; -1 for an unknown key.</summary>
        public int GetPropertyByStr(string str) => str switch
        {
            "Level" => unit.GetLv(),
            "UnitClass" => unit.GetClassCluster(null),
            "UnitElem" => unit.GetElement(),
            "Dodge" => unit.GetDodge(null),
            "Attack" => unit.GetAttack(null),
            "Defence" => unit.GetDefence(null),
            "MagicPower" => unit.GetMagicPower(null),
            "Accuracy" => unit.GetHitRate(null),
            "CriticalHit" => unit.GetCritHit(null),
            "Move" => unit.GetMove(null),
            "LimitBreak" => unit.limit,
            "MoveType" => unit.GetMoveType(null),
            "HP" => unit.GetHp(null),
            "Rare" => unit.Kind?.rare ?? -1,
            _ => -1,
        };

        /// <summary>The value of a property; -1 for one that units do not have in the lobby.</summary>
        public int GetProperty(Property p) => p switch
        {
            Property.HP or Property.MaxHP => unit.GetHp(null),
            Property.MOV => unit.GetMove(null),
            Property.Attack => unit.GetAttack(null),
            Property.Deffence => unit.GetDefence(null),
            Property.HitRate => unit.GetHitRate(null),
            Property.Dodge => unit.GetDodge(null),
            Property.Critical => unit.GetCritHit(null),
            Property.MagicPower => unit.GetMagicPower(null),
            Property.Lv => unit.GetLv(),
            Property.Rare => unit.Kind?.rare ?? -1,
            >= Property.SS_PAtk and <= Property.SS_CriRate => UnitValues.InBattle(unit, null, p),
            _ => -1,
        };

        private bool IsOwn => ClientData.instance.userData is { } account && unit.userID == account.UID;

        /// <summary>What is known of the account of the unit's owner; null for units that nobody owns.</summary>
        internal UserDataObject? Owner =>
            unit.IsOwn ? ClientData.instance.userData : ClientData.Players.FindOtherPlayer(unit.userID, unit.id);

        private Talent? GetTalent(UnitDataObject kind) => unit.Owner?.DevotionTo(kind);

        private DevotionTree GetDevotion(UnitDataObject kind) => ClientData.Tables.Talents.GetTree(unit.GetTalent(kind), kind.talent);

        private Dictionary<int, int> GetWeaponValues() => ClientData.instance.weaponSystem.GetWeaponAttr(unit.Owner?.WeaponOf(unit));

        private UnitTotals GetTotals(UnitDataObject kind) =>
            new(kind, unit.GetLv(), unit.GetWeaponValues(), unit.GetDevotion(kind), unit.FindTuning());

        private int Value(UnitDataObject? data, Property property) => (data ?? unit.Kind) is { } kind ? unit.GetTotals(kind)[property] : 0;

        /// <summary>
        /// The record that holds the unit's tuning, which is in the owner's account, since this one may be a copy that a page has changed.
        /// </summary>
        private UnitObject? FindTuning() => unit.Owner?.GetUnitObjByID(unit.id);
    }
}
