using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;

namespace Vellmarch.Tests.Battle;

/// <summary>
/// A small battle on a drawn map. Capital letters are the player's units, small ones the enemy's. All have 1000 health, walk three cells
/// and have one attack that takes about half of it.
/// </summary>
internal sealed class Skirmish
{
    public const int Blow = 1, Health = 1000;

    private readonly DrawnMap map;
    private StageBattle? battle;

    public Skirmish(string text, params SkillDataObject[] more)
        : this(text, Make.Tables(skills: [Attack(Blow), .. more]))
    {
    }

    public Skirmish(string text, BattleTables tables)
    {
        Data = new TestData(tables);
        map = new DrawnMap(text);
        foreach ((char letter, Point cell) in map.Letters)
        {
            Kind(letter);
            (GameState.Turn side, string owner) = char.IsUpper(letter)
                ? (GameState.Turn.Player, "me") : (GameState.Turn.Enemy, Unit.ComputerOwner);
            Settings.units.Add(new UnitSaveData { ID = letter, Lv = 90, gridPos = cell, team = (int)side, ownerUID = owner });
        }
    }

    public TestData Data { get; }

    public QuestObject Quest => map.Quest;

    public StageSettingData Settings { get; } = new() { randTableSeed = 1, playerData = [new MultiPlayUserData { UID = "me" }] };

    public IReadOnlyList<Happening> Opening { get; private set; } = [];

    /// <summary>The battle, which begins when this is first read; until then all settings can be changed.</summary>
    public StageBattle Battle => battle ??= Begin();

    public Unit this[char letter] => Battle.Units.Concat(Battle.DeadUnits).First(unit => unit.UnitID == letter);

    public UnitDataObject Kind(int id) => Data.Units.TryGetValue(id, out UnitDataObject? kind)
        ? kind
        : Data.Units[id] = new UnitDataObject
        {
            id = id, _class = 1, move = 3, size = 1, maxHP = Health, maxAtk = 100, maxMag = 100, maxHit = 100, maxDef = 50,
            fixedSkill = [Blow],
        };

    public UnitSaveData Setting(char letter) => Settings.units.First(unit => unit.ID == letter);

    public IReadOnlyList<Happening> Strike(char unit, char target, int skill = Blow) =>
        Battle.Do(StageCommand.BakeSkillCommand(this[unit].initIdx, this[target].gridPos, skill, Battle.gameState.TurnCount));

    public IReadOnlyList<Happening> Walk(char unit, int x, int y) =>
        Battle.Do(StageCommand.BakeMoveCommand(this[unit].initIdx, new Point(x, y), Battle.gameState.TurnCount));

    /// <summary>Ends the turn of the current side without any action.</summary>
    public List<Happening> Pass()
    {
        List<Happening> news = [];
        GameState.Turn side = Battle.gameState.CurrentTurn;
        while (!Battle.IsOver && Battle.gameState.CurrentTurn == side && Battle.Ready.FirstOrDefault() is { } unit)
            news.AddRange(Battle.Do(StageCommand.BakeActivatedCommand(unit.initIdx, Battle.gameState.TurnCount)));
        return news;
    }

    public static SkillDataObject Attack(int id, Action<SkillDataObject>? with = null)
    {
        SkillDataObject row = new()
        {
            id = id, type = Skill.Type.BattleTech, power = 1000, range = 1, occurrence = 1000,
            usage = Skill.Usage.Enemy | Skill.Usage.Damage,
        };
        with?.Invoke(row);
        return row;
    }

    private StageBattle Begin()
    {
        StageBattle begun = StageBattle.Begin(Data, Quest, Settings, out IReadOnlyList<Happening> opening);
        begun.Rules.Dice = new Dice(new RandomTable([0.5f, 0.5f]));
        Opening = opening;
        return begun;
    }
}
