using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>Battles can be saved after every order and go on as if nothing had been.</summary>
public partial class StageBattle
{
    public StageSaveData Save() => new()
    {
        settings = Settings,
        TurnCount = gameState.TurnCount,
        CurrentTurn = gameState.CurrentTurn,
        playerActionRemain = gameState.playerActionRemain,
        Units = [.. Units.Select(UnitSaveData.Of)],
        DeadUnits = [.. fallen.Select(UnitSaveData.Of)],
        BeforeUnits = [.. BeforeUnits.Values.Where(static forms => forms.Count > 0).Select(static forms => forms.Select(UnitSaveData.Of).ToList())],
        serverEffects = serverEffects,
        ZoneBuffs = [.. Zones.All.Select(static zone => new StageSaveData.ZoneBuffObject { buffId = zone.Row.id, middle = zone.Middle, during = zone.buffTurn, cells = [.. zone.Cells] })],
        Morales = [.. morale],
        AliveTactics = AliveTactics.isSinging
            ? new StageSaveData.AliveSongSave { SongSkill = AliveTactics.SongSKill!.id, singer = AliveTactics.UseUnit!.UniqueBattleFieldID, UseUnitPoint = AliveTactics.UseUnitPoint, ActiveTurn = AliveTactics.ActiveTurn }
            : null,
        numNonEnemyDeath = numNonEnemyDeath,
        randomIndex = Rules.Dice.Table.Index,
        unitHeadCount = unitHeadCount,
        buffClock = Rules.BuffClock,
        isOver = IsOver,
        hasWon = HasWon,
    };

    public static StageBattle Resume(IBattleData data, QuestObject quest, StageSaveData save)
    {
        var battle = Make(data, quest, save.settings);
        battle.saveState = SaveState.EndOfAction;
        (battle.gameState.TurnCount, battle.gameState.CurrentTurn) = (save.TurnCount, save.CurrentTurn);
        battle.gameState.SetPlayerActionData(save.playerActionRemain, quest.playerAction > 0 ? quest.actionRestorePerTurn : GameState.NoLimit);
        save.Morales.CopyTo(battle.morale, 0);
        battle.Units.AddRange(save.Units.Select(unit => unit.Make(battle.Rules)));
        battle.fallen.AddRange(save.DeadUnits.Select(unit => unit.Make(battle.Rules)));
        foreach (var saved in save.BeforeUnits)
        {
            List<Unit> forms = [.. saved.Select(unit => unit.Make(battle.Rules))];
            battle.BeforeUnits[forms[0].UniqueBattleFieldID] = forms;
            forms.Add(battle.Units.Concat(battle.fallen).First(unit => unit.UniqueBattleFieldID == forms[0].UniqueBattleFieldID));
            for (var i = 1; i < forms.Count; i++)
                (forms[i - 1].ChangedUnit, forms[i].BeforeUnit) = (forms[i], forms[i - 1]);
            forms.RemoveAt(forms.Count - 1);
        }

        battle.serverEffects = save.serverEffects;
        foreach (var zone in save.ZoneBuffs)
        {
            if (battle.Rules.Tables.GetPlaceZoneBuff(zone.buffId) is { } row)
                battle.Zones.Lay(row, zone.middle, zone.cells, zone.during);
        }

        if (save.AliveTactics is { } song && battle.Units.Find(unit => unit.UniqueBattleFieldID == song.singer) is { } singer)
            battle.AliveTactics.StartSinging(battle.Rules.Tables.GetSkill(song.SongSkill)!, singer, song.UseUnitPoint, song.ActiveTurn);
        battle.numNonEnemyDeath = save.numNonEnemyDeath;
        battle.unitHeadCount = save.unitHeadCount;
        battle.Rules.BuffClock = save.buffClock;
        battle.Rules.Dice.Table.OverrideIdx(save.randomIndex);
        battle.saveState = SaveState.None;
        (battle.IsOver, battle.HasWon) = (save.isOver, save.hasWon);
        _ = battle.Told();
        return battle;
    }
}
