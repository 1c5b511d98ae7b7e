using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Values that follow from the account, the master tables and the clock.</summary>
public static partial class AccountRules
{
    /// <summary>Result when no copies need to be bought.</summary>
    private const int Enough = -1;

    extension(UserDataObject)
    {
        /// <summary>Action points that a player of a level can gather.</summary>
        public static int GetMaxAPFromLevel(int level) => ClientData.GetLevelInfo(level)?.apLimit ?? 0;

        /// <summary>How many copies of a skill to buy when there are too few; -1 for none.</summary>
        /// <param name="checkMin">The least number of copies that is enough.</param>
        /// <param name="supplyMin">The number of copies to fill up to.</param>
        public static int needSupplySkill(int checkMin, int supplyMin, int sID, bool isFixed)
        {
            if (sID < 0 || isFixed)
                return Enough;
            int copies = ClientData.instance.GetSkillNum(sID);
            return copies < checkMin ? supplyMin - copies : Enough;
        }
    }

    extension(UserDataObject account)
    {
        // Kept by the client, since these outlast the account document.

        /// <summary>The player's progress with each title.</summary>
        public List<AchievementTitleStatus>? titleStatus
        {
            get => ClientData.instance.Titles;
            set => ClientData.instance.Titles = value ?? [];
        }

        public List<KnightsGuildBuilding> GuildBuildings => ClientData.Guild.Buildings;

        /// <summary>The player's guild.</summary>
        public KnightsGuildObject? KnightsGuild
        {
            get => ClientData.Guild.Own;
            set => ClientData.Guild.Own = value;
        }

        /// <summary>The player's level is the highest of his own figures.</summary>
        public int GetPlayerLevel()
        {
            int level = 1;
            foreach (UnitObject unit in account.units ?? [])
            {
                if (UnitDataObject.IsMyMainUnit(unit.id))
                    level = Math.Max(level, unit.GetLv());
            }
            return level;
        }

        public int GetAPMax() => UserDataObject.GetMaxAPFromLevel(account.GetPlayerLevel());

        /// <summary>The number of weapons for which the player has room.</summary>
        public int GetWeaponMax() =>
            ClientData.Tables.constDesignTable is { } constants ? account.WeaponPlaces(constants) : account.weaponSlotsLimit;

        /// <summary>Seconds until an ally can be borrowed again; 0 or less when it can.</summary>
        public int GetAllyCoolDownSec(string allyUID)
        {
            if (account.allyCoolDownSecs?.Find(entry => entry.allyUID == allyUID) is not { } borrowed)
                return 0;
            return ClientData.Tables.World.AllyRest
                + (int)(ClientData.ServerTimeToLocalTime(borrowed.sec) - ClientData.ServerNow).TotalSeconds;
        }

        /// <summary>Skills of the selected team that run low and that a shop sells, with the copies to buy; null without a team.</summary>
        /// <param name="teams">Null for the teams that go on quests.</param>
        /// <param name="places">The places that the stage has for the team.</param>
        public Dictionary<int, int>? CheckSkillPossessed(int checkMin, int supplyMin, TeamKind? teams = null, int places = int.MaxValue) =>
            account.GetShortSkills(checkMin, supplyMin, teams ?? TeamKind.Quests, places)?.Where(static need => IsSold(need.Key))
                .ToDictionary();

        /// <summary>Skills of the selected team that run low, even if no shop sells them.</summary>
        public Dictionary<int, int>? GetShortSkills(int checkMin, int supplyMin, TeamKind teams, int places)
        {
            if (teams[account, UserDataObject.Selected].Front is not { Count: > 0 } team)
                return null;
            Dictionary<int, int> needed = [];
            foreach (int id in team.Take(places))
            {
                if (account.GetUnitObjByID(id) is not { } unit || unit.Kind is not { } kind)
                    continue;
                int[] slots = unit.SkillIds;
                for (int slot = 0; slot < slots.Length; slot++)
                {
                    int need = UserDataObject.needSupplySkill(checkMin, supplyMin, slots[slot], slot < (kind.fixedSkill?.Length ?? 0));
                    if (need > 0)
                        needed.TryAdd(slots[slot], need);
                }
            }
            return needed;
        }

        public int GetGotAchievementTitleCount() =>
            account.titleStatus?.Count(status => status.status == AchievementTitleStatusType.DoneAndReceived) ?? 0;

        /// <summary>The player's progress with a title; a blank status for one that was never begun.</summary>
        public AchievementTitleStatus GetAchievementTitle(int titleID) =>
            account.titleStatus?.Find(status => status.titleID == titleID) ?? new AchievementTitleStatus { titleID = titleID };
    }

    extension(Talent talent)
    {
        [FixedName]
        public bool IsDevotionPointMax() => talent.devotionPoint >= ClientData.GetConstValue(ConstDesignTable.ConstID.Devotion_PointMax);
    }

    extension(WeaponObject weapon)
    {
        /// <summary>The skill that the weapon gives.</summary>
        public int skill => weapon.SkillWith(ClientData.GetJewelryData);
    }

    /// <summary>Whether a shop sells a skill for gold or goodwill.</summary>
    public static bool IsSold(int skill) =>
        ClientData.Shops.GetShopTradeContentByMultiShops(ShopItemType.Skill, skill)?.currency is "gold" or "karma";
}
