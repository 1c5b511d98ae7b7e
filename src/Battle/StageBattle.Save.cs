using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Whereabouts = Vellmarch.Battle.UnitSaveData.Whereabouts;

namespace Vellmarch.Battle;

/// <summary>Saves and restores battles. They can be saved after every order, and then continue exactly as before.</summary>
public partial class StageBattle
{
    public virtual StageSaveData Save() => new()
    {
        settings = Settings,
        stageCommands = [.. stageCommands],
        TurnCount = gameState.TurnCount,
        earlierTurns = gameState.earlierTurns,
        CurrentTurn = gameState.CurrentTurn,
        playerActionRemain = gameState.playerActionRemain,
        Units = SaveUnits(static _ => true),
        unitDep = unitsToDeploy.ConvertAll(Settings.units.IndexOf),
        toldStories = [.. toldStories.Order()],
        Chests = [.. Chests],
        OpenedChest = OpenedChest,
        ZoneBuffs =
        [
            .. Zones.All.Select(static zone => new StageSaveData.ZoneBuffObject
            {
                buffId = zone.Row.id, unitPlaceId = zone.unitPlaceId, x = zone.Middle.X, y = zone.Middle.Y,
                during = zone.buffTurn, cells = [.. zone.Cells],
            }),
        ],
        unitPlaceBuffId = unitPlaceBuffId,
        Morales = [.. morale],
        AliveTactics = AliveTactics is { SongSKill: { } song, UseUnit: { } singer }
            ? new StageSaveData.AliveSongSave
            {
                SongSkill = song.id, UseUnit = singer.UniqueBattleFieldID,
                UseUnitPoint = AliveTactics.UseUnitPoint, ActiveTurn = AliveTactics.ActiveTurn,
            }
            : null,
        skills = skillStocks.ConvertAll(Copy),
        items = itemStocks.ConvertAll(Copy),
        serverEffectWhenStartOfTurn = serverEffectWhenStartOfTurn,
        numNonEnemyDeath = numNonEnemyDeath,
        randomIndex = Rules.Dice.Table.Index,
        unitHeadCount = unitHeadCount,
        lastBattleID = lastBattleID,
        buffClock = Rules.BuffClock,
        isOver = IsOver,
        hasWon = HasWon,
    };

    public static StageBattle Resume(IBattleData data, QuestObject quest, StageSaveData save)
    {
        StageBattle battle = Make(data, quest, save.settings);
        battle.Restore(save);
        return battle;
    }

    protected virtual void Restore(StageSaveData save)
    {
        saveState = SaveState.EndOfAction;
        stageCommands.AddRange(save.stageCommands);
        absent.UnionWith(stageCommands.Where(static order => order.type == StageCommand.CommandType.PlayerLeft)
            .Select(order => Settings.playerData[order.objUnitIdx].UID));
        (gameState.TurnCount, gameState.earlierTurns, gameState.CurrentTurn) = (save.TurnCount, save.earlierTurns, save.CurrentTurn);
        gameState.SetPlayerActionData(save.playerActionRemain, quest.actionRestorePerTurn);
        save.Morales.CopyTo(morale, 0);
        (skillStocks, itemStocks) = (save.skills.ConvertAll(Copy), save.items.ConvertAll(Copy));
        RestoreUnits(save.Units);

        unitsToDeploy.AddRange(save.unitDep.Select(place => Settings.units[place]));
        toldStories.UnionWith(save.toldStories);
        Chests.AddRange(save.Chests);
        OpenedChest = save.OpenedChest;
        foreach (StageSaveData.ZoneBuffObject zone in save.ZoneBuffs)
        {
            if (Rules.Tables.GetPlaceZoneBuff(zone.buffId) is not { } row)
                continue;
            Point middle = new(zone.x, zone.y);
            Zones.Lay(new GroundZones.GridBuff(row, middle, zone.cells) { buffTurn = zone.during, unitPlaceId = zone.unitPlaceId });
        }
        unitPlaceBuffId = save.unitPlaceBuffId;
        if (save.AliveTactics is { } song && Rules.Tables.GetSkill(song.SongSkill) is { } skill
            && Units.Find(unit => unit.UniqueBattleFieldID == song.UseUnit) is { } singer)
            AliveTactics.StartSinging(skill, singer, song.UseUnitPoint, song.ActiveTurn);
        serverEffectWhenStartOfTurn = save.serverEffectWhenStartOfTurn;
        (numNonEnemyDeath, unitHeadCount, lastBattleID) = (save.numNonEnemyDeath, save.unitHeadCount, save.lastBattleID);
        Rules.BuffClock = save.buffClock;
        Rules.Dice.Table.OverrideIdx(save.randomIndex);
        (IsOver, HasWon) = (save.isOver, save.hasWon);
        saveState = SaveState.None;
        _ = TakeTold();
    }

    /// <summary>Records some of the units, each with its partner and other forms.</summary>
    internal List<UnitSaveData> SaveUnits(Func<Unit, bool> who)
    {
        List<(Unit Unit, Whereabouts Where)> all =
        [
            .. props.Select(static unit => (unit, Whereabouts.Field)),
            .. Units.Select(static unit => (unit, Whereabouts.Field)),
            .. DeadUnits.Select(static unit => (unit, Whereabouts.Fallen)),
            .. SupportUnits.Select(static unit => (unit, Whereabouts.Behind)),
            .. BeforeUnits.Values.SelectMany(static forms => forms).Select(static unit => (unit, Whereabouts.Before)),
        ];
        all.RemoveAll(one => !who(one.Unit));
        for (int i = 0; i < all.Count; i++)
        {
            if (all[i].Unit.ChangedUnit is { } form && PlaceOf(form) < 0)
                all.Add((form, Whereabouts.Kept));
        }
        return all.ConvertAll(one =>
        {
            UnitSaveData data = UnitSaveData.Of(one.Unit);
            (data.where, data.supporter, data.changed) = (one.Where, PlaceOf(one.Unit.supporterUnit), PlaceOf(one.Unit.ChangedUnit));
            return data;
        });

        int PlaceOf(Unit? unit) => unit is null ? -1 : all.FindIndex(one => one.Unit == unit);
    }

    /// <summary>Restores the units of a save and the links between them. Nothing rolls.</summary>
    private void RestoreUnits(List<UnitSaveData> saved)
    {
        List<Unit> units = saved.ConvertAll(MakeUnit);

        // Partners first: the units in front of them read their bonuses.
        foreach (int i in Enumerable.Range(0, units.Count).OrderByDescending(i => saved[i].where == Whereabouts.Behind))
        {
            (UnitSaveData data, Unit unit) = (saved[i], units[i]);
            if (data.supporter >= 0)
                unit.supporterUnit = units[data.supporter];
            foreach ((int property, int value) in data.progress?.support ?? [])
                unit.Support[(Vellmarch.Shared.Tables.Battle.Property)property] = value;
            unit.InitUnit(true);
            data.OverwriteUnit(unit);
        }
        for (int i = 0; i < units.Count; i++)
        {
            if (saved[i].where is Whereabouts.Field or Whereabouts.Fallen)
                units[i].supporterUnit?.frontUnit = units[i];
            ListOf(saved[i].where, units[i])?.Add(units[i]);
        }
        TieForms(saved, units);
    }

    /// <summary>The list to which a unit belongs; null for a form that is only known to its other one.</summary>
    private List<Unit>? ListOf(Whereabouts where, Unit unit)
    {
        switch (where)
        {
            case Whereabouts.Fallen:
                return DeadUnits;
            case Whereabouts.Behind:
                return SupportUnits;
            case Whereabouts.Before:
                if (!BeforeUnits.TryGetValue(unit.UniqueBattleFieldID, out List<Unit>? forms))
                    BeforeUnits[unit.UniqueBattleFieldID] = forms = [];
                return forms;
            case Whereabouts.Kept:
                return null;
            default:
                return unit.isProp ? props : Units;
        }
    }

    /// <summary>Restores the links between units and their other forms.</summary>
    private static void TieForms(List<UnitSaveData> saved, IReadOnlyList<Unit?> units)
    {
        for (int i = 0; i < units.Count; i++)
        {
            if (saved[i].changed < 0 || units[i] is not { } unit || units[saved[i].changed] is not { } form)
                continue;
            unit.ChangedUnit = form;
            form._revertChange = unit._change;
        }
    }
}
