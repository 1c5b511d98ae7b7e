using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using CommandType = Vellmarch.Battle.StageCommand.CommandType;

namespace Vellmarch.Tests.Battle;

/// <summary>A battle of random units with random skills on a random stage of the world. The same seed gives the same battle.</summary>
internal sealed class RandomBattle
{
    private const int UnitsPerSide = 4, SkillsPerUnit = 4, Level = 30;

    private static readonly UnitDataObject[] Kinds = [.. World.Data.Units.Where(static kind => kind.maxHP > 0)];
    private static readonly UnitDataObject[] Changing = Array.FindAll(Kinds, static kind => kind.change is not null);
    private static readonly SkillDataObject[] Skills = Rules.Content.Read<SkillDataObject>("Skill");

    private readonly Random random;
    private readonly BattleInfo preview = new();
    private readonly LitCells field;
    private readonly List<Point> lit = [];

    public RandomBattle(int number)
    {
        random = new Random(number);
        QuestObject place = Pick(World.Stages).Quest;
        Quest = new QuestObject
        {
            id = place.id, width = place.width, height = place.height, map = place.map, map_element = place.map_element,
            map_decors = place.map_decors, map_buffs = place.map_buffs, props = place.props, useServerEffect = place.useServerEffect,
            MaxTurn = 20,
        };
        Settings = new StageSettingData { randTableSeed = number, stageID = Quest.id };
        Settings.playerData.Add(new MultiPlayUserData { UID = "player" });
        Board board = new(Quest);
        field = new LitCells(board);
        Point middle = Pick(board.Cells);
        Point[] cells = board.Cells.OrderBy(cell => cell.ManhattanDistance(middle)).Take(4 * UnitsPerSide).ToArray();
        for (int i = 0; i < 2 * UnitsPerSide; i++)
        {
            GameState.Turn side = i < UnitsPerSide ? GameState.Turn.Player : GameState.Turn.Enemy;
            Settings.units.Add(Make(side, default));
            Settings.units[^1].where = UnitSaveData.Whereabouts.Behind;
            Settings.units.Add(Make(side, Pick(cells)));
            Settings.units[^1].supporter = Settings.units.Count - 2;
        }
        if (random.Next(3) == 0)
            (Quest.playerAction, Quest.actionRestorePerTurn) = (random.Next(1, 5), random.Next(4));
    }

    public QuestObject Quest { get; }

    public StageSettingData Settings { get; }

    /// <summary>Chooses a random order that is allowed.</summary>
    public StageCommand Choose(StageBattle battle)
    {
        if (battle.IsOver)
            return new StageCommand { type = CommandType.Retry };

        Unit unit = Pick(battle.Ready.ToList());
        field.Place(battle.Units, battle.props);
        for (int tries = 0; tries < 12; tries++)
        {
            CommandType type = random.Next(3) > 0 ? CommandType.Skill : (CommandType)random.Next((int)CommandType.SupportBuff + 1);
            Skill skill = Pick(unit.Skills).skill;
            StageCommand order = new() { type = type, subUnitIdx = unit.initIdx, sklID = skill.id };
            if (type is CommandType.Skill or CommandType.Move)
            {
                if (type == CommandType.Skill)
                    field.LightUpSkillCells(unit, unit.gridPos, skill, lit);
                else
                    field.LightUpWay(unit, lit);
                if (type == CommandType.Skill && lit.Exists(cell => field.GetUnit(cell) is not null))
                    lit.RemoveAll(cell => field.GetUnit(cell) is null);
                if (lit.Count == 0)
                    continue;
                Point aim = Pick(lit);
                order = order with { objCellX = aim.X, objCellY = aim.Y };
            }
            if (type != CommandType.Activated && battle.WhyNot(order) is null)
                return order;
        }
        return StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount);
    }

    /// <summary>Asks for everything that the player can look up, which must not change the battle.</summary>
    public void LookAround(StageBattle battle)
    {
        foreach (Unit unit in battle.Units)
        {
            (Unit other, Skill skill) = (Pick(battle.Units), Pick(unit.Skills).skill);
            battle.Rules.ProbeResultValue(unit, unit.gridPos, other, other.gridPos, 1, skill, isAI: random.Next(2) == 0, preview);
            battle.Rules.Foretell(unit, unit.gridPos, other, 1, skill, preview);
            battle.Rules.ForetellJoint(unit, battle.Rules.ProbeComboAttackers(unit, unit.gridPos, other, skill), other, skill, preview);
            battle.CanAim(unit, skill, other.gridPos);
            battle.CanWalk(unit, other.gridPos + new Point(1, 0));
            battle.Rules.GetShownBuffs(unit, []);
        }
    }

    private UnitSaveData Make(GameState.Turn side, Point cell) => new()
    {
        ID = Pick(random.Next(6) == 0 ? Changing : Kinds).id, Lv = Level, team = (int)side, gridPos = cell,
        ownerUID = side == GameState.Turn.Player ? "player" : Unit.ComputerOwner,
        isLeader = random.Next(3) == 0,
        skillIDs = [.. Enumerable.Range(0, SkillsPerUnit).Select(_ => MakeSkill())],
    };

    private UnitSaveData.EquipSkillData MakeSkill() => new() { id = Pick(Skills).id, num = random.Next(-1, 5), lv = random.Next(1, 6) };

    private T Pick<T>(IReadOnlyList<T> all) => all[random.Next(all.Count)];
}
