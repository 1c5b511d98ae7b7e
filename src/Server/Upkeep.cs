using Vellmarch.Server.Arena;
using Vellmarch.Server.Expeditions;
using Vellmarch.Server.Files;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Legion;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using Vellmarch.Server.Storage;
using Vellmarch.Server.Titles;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server;

/// <summary>
/// Mends records when they are read from the file, and brings those of earlier versions into their present shape. They depend on the tables
/// and on other records of their owners, which may have changed since they were stored; a place that is gone must not keep anybody from
/// playing.
/// </summary>
public sealed class Upkeep(Tables tables)
{
    /// <summary>Drops what is gone, and adds what is new. A second time changes nothing.</summary>
    public void Mend(Work work, string owner, object record)
    {
        switch (record)
        {
            case UserDataObject account:
                Mend(work, owner, account);
                break;
            case LastVisit { hasOwnCompanies: false } visit:
                if (work.Find<UserDataObject>(owner) is { } player)
                    EmptyCompanies(player);
                visit.hasOwnCompanies = true;
                break;
            case Journeys journeys when Knows<ExpeditionInfoObject>():
                // No page lists them any more, and their parties would never return.
                journeys.away.RemoveAll(journey => tables.Find<ExpeditionInfoObject>(journey.id) is null);
                break;
            case GuildHall hall:
                Mend(work, owner, hall);
                break;
            case War war:
                Mend(owner, war);
                break;
            case Victories victories:
                victories.Mend();
                break;
            case OpenStage { awaited: { } raid } open:
                open.leftRaids.Add(raid);
                open.awaited = null;
                break;
            case PvPStanding standing:
                standing.offers.RemoveAll(offer => tables.Stage(offer.areaID, offer.questID) is null);
                break;
        }
    }

    /// <summary>
    /// Whether a table has rows. One that is missing counts as empty, and until it is back nobody may lose what it would name.
    /// </summary>
    private bool Knows<T>(string? path = null) where T : class => tables.Rows<T>(path).Count > 0;

    private void Mend(Work work, string owner, UserDataObject account)
    {
        if (account.stageCache is { } stage && (stage.ContinuousWaves ?? []).Append(stage.questID)
            .Any(id => tables.Stage(stage.region, id) is null))
        {
            // Nobody can win there any more.
            if (work.Find<OpenStage>(owner)?.isPaid == true)
                account.AddAP(stage.cost);
            account.stageCache = null;
        }
        // Earlier versions kept the last enchantments beside the account.
        PendingEnchantment? cast = work.Find<PendingEnchantment>(owner);
        foreach (WeaponObject weapon in (account.weapons ?? []).Concat((account.equipments ?? []).Values.SelectMany(static own => own)))
        {
            weapon.OwnSkill = tables.Weapons.GetWeaponDesignData(weapon.id)?.skill_1 ?? weapon.OwnSkill;
            if (cast is not null && weapon.uuid == cast.weapon && cast.slot < weapon.enchant?.Count)
                (weapon.pending, cast.weapon) = (cast, null);
        }
        if (cast is not null)
            work.Remove<PendingEnchantment>(owner);
        foreach (CorpsOfLegionData legion in Knows<CorpsDataObject>() ? account.corpsOfLegion ?? [] : [])
            DropLostTroops(account, legion);
        // No page lists these areas any more, and nobody could call the companies back that hold them.
        if (Knows<QuestGroupObject>())
        {
            IEnumerable<string> known = tables.Areas.Select(static row => StageRules.Key(row.groupId));
            foreach (string area in (account.suppressComplete ?? []).Keys.Except(known).ToArray())
                account.suppressComplete!.Remove(area);
        }
        if ((account.units ?? []).Find(unit => tables.Unit(unit.id) is not null) is { } standIn)
        {
            foreach (UnitObject unit in account.units!.Where(unit => tables.Unit(unit.id) is null))
                DropFromCompanies(account, unit.id, standIn.id);
        }
        foreach (UnitObject unit in account.units ?? [])
        {
            // The kind may know another skill by heart now. What was taught moves on, or goes back among the player's pages.
            if (tables.Unit(unit.id) is not { fixedSkill: { } own } kind || unit.SkillIds.AsSpan().StartsWith(own))
                continue;
            unit.SkillIds = Promotion.SkillsAfter(unit, kind, kind, static _ => true);
            foreach (int skill in own)
                Player.LearnSkill(account, skill);
        }
        UnitObject[] away = [.. (account.units ?? []).Where(static unit => unit.expedition)];
        if (away.Length == 0)
            return;
        HashSet<int> travelling = [.. (work.Find<Journeys>(owner)?.away ?? []).SelectMany(static journey => journey.units)];
        foreach (UnitObject unit in away)
            unit.expedition = travelling.Contains(unit.id);
    }

    /// <summary>
    /// Takes those troops out of a legion that the world no longer has, since nobody could march with them. The player keeps them: they may
    /// come back.
    /// </summary>
    private void DropLostTroops(UserDataObject account, CorpsOfLegionData legion)
    {
        for (int i = (legion.corps?.Count ?? 0) - 1; i >= 0; i--)
        {
            if (account.GetCorpsData(legion.corps![i]) is not { } owned || Troops.RowOrNone(tables, owned.id, owned.level) is not null)
                continue;
            legion.corps.RemoveAt(i);
            if (i < legion.corpsHP?.Count)
                legion.corpsHP.RemoveAt(i);
        }
    }

    /// <summary>
    /// Takes a companion whom the world no longer has out of all companies: their place would stay empty in battle, though it looks taken.
    /// The player keeps them, too.
    /// </summary>
    private static void DropFromCompanies(UserDataObject account, int unit, int standIn)
    {
        foreach (TeamStore kind in TeamStore.Stores)
        {
            if (kind.TeamsWith(account, unit).Count > 0 || kind.TeamsBehind(account, unit).Count > 0)
                kind.TakeOut(account, unit, standIn);
        }
    }

    /// <summary>
    /// Empties the companies that a player once looked at and never filled. The game had put somebody from another one there, who could not
    /// leave again; for areas to hold, the best who was free.
    /// </summary>
    private static void EmptyCompanies(UserDataObject account)
    {
        foreach (TeamStore kind in TeamStore.Stores.Where(static kind => kind.SharesUnits))
        {
            TeamBook book = kind.Read(account);
            HashSet<int> kept = [0, book.Current, .. kind == TeamStore.Suppression ? account.HoldingTeams() : []];
            foreach (string team in (book.Teams ?? []).Keys.Except(kept.Select(kind.KeyOf)).ToArray())
            {
                if (book.Teams![team] is not [var alone])
                    continue;
                // A pair is the same in all teams, and does not say that somebody has filled this one.
                List<int>? behind = kind.Links is null ? book.Supporters?.GetValueOrDefault(kind.SupportKeyOf(team)) : null;
                bool isNowhereElse = alone >= 0 && book.Teams.Values.Count(members => members?.Contains(alone) == true) == 1;
                if (behind?.Exists(static id => id >= 0) == true || (isNowhereElse && kind != TeamStore.Suppression))
                    continue;
                book.Teams.Remove(team);
                book.Supporters?.Remove(kind.SupportKeyOf(team));
            }
        }
    }

    private void Mend(Work work, string guild, GuildHall hall)
    {
        foreach (KnightsGuildBuilding building in Yard.Beginnings(tables, guild))
        {
            if (!hall.buildings.Exists(known => known.building_id == building.building_id))
                hall.buildings.Add(building);
        }
        // Only a guild whose hall was lost has members, but none here. Finding them takes long on a server with many accounts.
        if (hall.members.Count == 0 && work.Find<KnightsGuildObject>(guild) is { memberAmount: > 0 })
            hall.members.AddRange(work.Owners<UserDataObject>($"json ->> '{nameof(UserDataObject.guildID)}' = @0", guild));
        if (hall.daysAlone is not null)
            return;
        hall.daysAlone = 0;
        // Earlier versions knew no guests, or took all neighbours for some, who stay for good. Only so many come without being invited.
        List<string> neighbours = hall.members.FindAll(uid => Neighbours.Find(tables, uid) is not null);
        if (hall.guests.Count == 0 || !neighbours.Except(hall.guests).Any())
            hall.guests = [.. neighbours.Skip(GuildNeighbours.Company)];
    }

    private void Mend(string owner, War war)
    {
        if (tables.OwnRows<LegionMissionDataObject>().Find(mission => War.IsOf(mission, owner)) is not { } mission
            || !Knows<QuestObject>(QuestObject.FileOf(mission.areaID)))
            return;
        foreach (List<QuestStatus> places in (List<QuestStatus>[])[war.strongholds, war.former?.strongholds ?? []])
            places.RemoveAll(place => tables.Stage(mission.areaID, place.questID) is null);
    }
}
