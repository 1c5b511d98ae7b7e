using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;
using SkillBehaviour = Vellmarch.Shared.Tables.Battle.Skill.SkillBehaviour;
using Usage = Vellmarch.Shared.Tables.Battle.Skill.Usage;

namespace Vellmarch.Tests.Battle.Computer;

/// <summary>
/// What the computer does with a unit in small situations. On the maps u is the unit, which walks three cells; f is an ally and w a
/// wounded one, e an enemy, t a tougher one and r such a one who is nearly down, k the unit that the player must protect and z the cell to
/// hold. The expected result is the map with the unit on its new cell and an exclamation mark on the target cell, and the letter of the
/// skill.
/// </summary>
public class MannersTests
{
    private const int KindOfPupil = 50;

    /// <summary>
    /// An attack, a stronger one, one that has to rest, a ranged one, two with an area, healing, a buff for allies, a song and a summoning.
    /// </summary>
    private static readonly Dictionary<char, SkillDataObject> Skills = new()
    {
        ['b'] = Attack(1, Skill.Type.BattleTech, range: 1),
        ['m'] = Attack(2, Skill.Type.BattleTech, range: 1, power: 2000, SkillBehaviour.Priority1),
        ['d'] = Attack(9, Skill.Type.BattleTech, range: 1, power: 2000, SkillBehaviour.Priority1, static blow => blow.CDTime = 3),
        ['s'] = Attack(3, Skill.Type.Archery, range: 3, with: static shot => shot.isReduceMelee = true),
        ['x'] = Attack(4, Skill.Type.Alchemy, range: 3, with: static flask =>
            (flask.pattern, flask.effectedRange) = (Skill.AttackPattern.BombAE, 1)),
        ['a'] = Attack(10, Skill.Type.Alchemy, range: 2, more: SkillBehaviour.Priority3, with: static flask =>
            (flask.pattern, flask.effectedRange, flask.CDTime) = (Skill.AttackPattern.BombAE, 1, 3)),
        ['h'] = Help(5, Skill.Type.WhiteMagic, Usage.Heal, SkillBehaviour.Heal, power: 1000),
        ['g'] = Help(6, Skill.Type.Tactical, Usage.Buff, SkillBehaviour.ToTeammate),
        ['o'] = Help(7, Skill.Type.Song, Usage.Buff, SkillBehaviour.Song),
        ['c'] = Help(8, Skill.Type.Summon, Usage.None, SkillBehaviour.Summon, power: KindOfPupil),
    };

    [Theory]
    // Aggressive: attacks where it does most damage, with the better skill and at the weaker enemy, or else moves closer.
    [InlineData(AIType.Aggresive, "b", "u...t.. ....e..", "...u!.. ....e.. b")]
    [InlineData(AIType.Aggresive, "bm", "u..t.... ........", "..u!.... ........ m")]
    [InlineData(AIType.Aggresive, "s", "u....e...", "..u..!... s")]
    [InlineData(AIType.Aggresive, "x", "u...... .....ee .......", "....... ..u..!e ....... x")]
    [InlineData(AIType.Aggresive, "b", "u........ ........e", "...u..... ........e")]
    [InlineData(AIType.Aggresive, "b", "u#....... .#.....e. .........", ".#....... .#.....e. .u.......")]
    [InlineData(AIType.Aggresive, "bc", "u...f.... ........e", "..!uf.... ........e c")]

    // Who falls doesn't strike back: that is worth more than damage.
    [InlineData(AIType.Aggresive, "b", "e.u.r...", "e..u!... b")]

    // A skill that has to rest is saved for those whom a plain blow doesn't fell.
    [InlineData(AIType.Aggresive, "bd", "u..r....", "..u!.... b")]
    [InlineData(AIType.Aggresive, "bd", "u..e....", "..u!.... d")]

    // Leaves a foe to friends who hold the only cell before it.
    [InlineData(AIType.Aggresive, "b", "u...fe###### .########### ...........t", "....fe###### .########### .u.........t")]

    // Who only shoots keeps off foes, whether it can shoot now or not.
    [InlineData(AIType.Aggresive, "s", "uff.e...", "uff.e...")]
    [InlineData(AIType.Aggresive, "s", "tu..e... ........", "t.u.!... ........ s")]

    // Passive: waits until an enemy comes near, and sings or summons meanwhile.
    [InlineData(AIType.Passive, "b", "u....e...", "u....e...")]
    [InlineData(AIType.Passive, "b", "u...e....", "...u!.... b")]
    [InlineData(AIType.Passive, "bo", "u..f..... ........e", "!..f..... ........e o")]
    [InlineData(AIType.Passive, "bc", "u..f..... ........e", "u..f..... !.......e c")]

    // Healers: heal first; then one type attacks and the other waits.
    [InlineData(AIType.HealerAttack, "bh", "u..w.e..", ".u.!.e.. h")]
    [InlineData(AIType.HealerAttack, "bh", "u..f...e.", "..uf...e.")]
    [InlineData(AIType.HealerDefense, "bh", "u..f...e.", "u..f...e.")]

    // By health: keeps the better skills until it is hurt.
    [InlineData(AIType.SkillByHPRate, "bm", "u...e....", "...u!.... b")]
    [InlineData(AIType.SkillByHPRate, "bm", "u...e....", "...u!.... m", 20)]

    // For automatic play: strikes who is near, heals, or comes nearer.
    [InlineData(AIType.ForAutoPlay, "bh", "u...e....", "...u!.... b")]
    [InlineData(AIType.ForAutoPlay, "bh", "u..w....e", ".u.!....e h")]
    [InlineData(AIType.ForAutoPlay, "bh", "u........ ........e", "...u..... ........e")]

    // Driven: walks to the cell to hold or the unit to protect, and attacks enemies in the way.
    [InlineData(AIType.Driven, "b", "e........ u.......z", "e........ ...u....z")]
    [InlineData(AIType.Driven, "b", "..e..k... u........", "..e..k... ...u.....")]
    [InlineData(AIType.Driven, "b", "u..e...k.", "..u!...k. b")]

    // Combo: attacks where an ally can join in, and alone rather than not at all.
    [InlineData(AIType.EscapeCombo, "b", ".e... u.... ...ef", ".e... ..... ..u!f b")]
    [InlineData(AIType.EscapeCombo, "b", "....u...e ........e", ".......u! ........e b")]
    public void Manners(AIType type, string skills, string map, string expected, int health = 100) =>
        Assert.Equal(expected, Play(type, BehaviourType.DamageDealer, skills, map, health));

    /// <summary>Units that choose skills by their type, in different roles.</summary>
    [Theory]
    [InlineData(BehaviourType.DamageDealer, "bm", "u...e...", "...u!... m")]
    [InlineData(BehaviourType.DamageDealer, "bd", "u...e...", "...u!... d")]
    [InlineData(BehaviourType.DamageDealer, "bd", "u...r...", "...u!... b")]
    [InlineData(BehaviourType.DamageDealer, "bad", "u...re..", "..u.!e.. a")]
    [InlineData(BehaviourType.DamageDealer, "bg", "u....... ...f...e", "...!.... ...f...e g")]
    [InlineData(BehaviourType.DamageDealer, "bo", "u....... ...f...e", "!....... ...f...e o")]
    [InlineData(BehaviourType.DamageDealer | BehaviourType.Defense, "b", "u....... ...f...e", "........ ..uf...e")]
    [InlineData(BehaviourType.DamageDealer | BehaviourType.Idle, "b", "u....... ...f...e", "u....... ...f...e")]
    [InlineData(BehaviourType.Supporter, "bh", "u..w.... ....e...", ".u.!.... ....e... h")]
    [InlineData(BehaviourType.Supporter, "bh", "u..f.... ....e...", "..uf.... ....e...")]
    [InlineData(BehaviourType.Supporter, "bg", "u..f.... ...f....", "..uf.... ...!.... g")]
    [InlineData(BehaviourType.Supporter, "bc", "u..f.... .......e", ".!uf.... .......e c")]
    [InlineData(BehaviourType.Special, "bh", "u..f.... ...e....", "...f.... ..u!.... b")]
    [InlineData(BehaviourType.Special, "bh", "u..w.... .......e", "..u!.... .......e h")]
    public void Parts(BehaviourType part, string skills, string map, string expected) =>
        Assert.Equal(expected, Play(AIType.SkillBySkillType, part, skills, map));

    [Fact]
    public void A_singer_goes_on_singing_and_one_of_the_players_units_takes_the_cell_that_wins()
    {
        const int Song = 2;
        Skirmish skirmish = new("A..B...... .........c ..........", new SkillDataObject
        {
            id = Song, type = Skill.Type.Song, usage = Usage.Teammate | Usage.Buff, occurrence = 1000,
        });
        skirmish.Kind('A').fixedSkill = [Skirmish.Blow, Song];
        (skirmish.Quest.conditionTypes, skirmish.Quest.conditions) = ([QuestConditionType.OccupySpot], [new() { list = [5, 2] }]);
        AI computer = new(skirmish.Battle);
        Assert.Equal(new Point(5, 1), computer.Decide(skirmish['B'])[0].Cell);

        skirmish.Strike('A', 'A', Song);
        skirmish.Pass();
        skirmish.Pass();
        Assert.Equal([StageCommand.CommandType.Activated], computer.Decide(skirmish['A']).Select(static order => order.type));
    }

    /// <summary>The player's side loses when a foe stands where A stands.</summary>
    [Theory]
    [InlineData("..A..c.... ..B.......", true)]
    [InlineData("..A......c ..B.......", false)]
    [InlineData("..AB.c....", true)]
    public void One_of_the_players_units_stays_on_the_cell_that_a_foe_could_take(string map, bool stays)
    {
        Skirmish skirmish = new(map);
        skirmish.Kind('A').UnitType = skirmish.Kind('B').UnitType = (int)BehaviourType.DamageDealer;
        skirmish.Quest.conditionTypes = [QuestConditionType.WipeEnemyInTurns, QuestConditionType.DefendSpot];
        skirmish.Quest.conditions = [new() { list = [99] }, new() { list = [2, 0] }];
        AI computer = new(skirmish.Battle);
        Assert.Equal(stays, computer.Decide(skirmish['A'])[0].type != StageCommand.CommandType.Move);
        Assert.Equal(StageCommand.CommandType.Move, computer.Decide(skirmish['B'])[0].type);
    }

    /// <summary>The player's side loses when a foe stands on the third or sixth cell of the first row. B only reaches the third.</summary>
    [Fact]
    public void Of_two_cells_that_foes_could_take_nobody_holds_the_only_one_that_another_reaches()
    {
        Skirmish skirmish = new("B..A... ....c..");
        skirmish.Quest.conditionTypes = [QuestConditionType.WipeEnemyInTurns, QuestConditionType.DefendSpot];
        skirmish.Quest.conditions = [new() { list = [99] }, new() { list = [2, 0, 5, 0] }];
        AI computer = new(skirmish.Battle);
        Assert.Equal([new Point(5, 0), new Point(2, 0)], "AB".Select(letter => computer.Decide(skirmish[letter])[0].Cell));
    }

    /// <summary>The player's side wins on a cell of the first row. B takes it though A is nearer, but passes no foe from afar.</summary>
    [Theory]
    [InlineData("A...B.. ....c..", 1, StageCommand.CommandType.Move, 1, 0)]
    [InlineData("A...B.... ....c....", 8, StageCommand.CommandType.Skill, 4, 1)]
    public void Whoever_can_take_the_cell_that_wins_does(string map, int goal, StageCommand.CommandType expected, int x, int y)
    {
        Skirmish skirmish = new(map);
        (skirmish.Quest.conditionTypes, skirmish.Quest.conditions) = ([QuestConditionType.OccupySpot], [new() { list = [goal, 0] }]);
        StageCommand order = new AI(skirmish.Battle).Decide(skirmish['B'])[0];
        Assert.Equal((expected, new Point(x, y)), (order.type, order.Cell));
    }

    [Fact]
    public void Who_finds_a_friend_before_a_foe_goes_round_a_wall_instead_of_waiting_behind_them()
    {
        Skirmish skirmish = new("A..Bc.. .###... .......");
        (skirmish.Kind('A').move, skirmish.Kind('A').UnitType) = (5, (int)BehaviourType.DamageDealer);
        Assert.Equal(new Point(3, 2), new AI(skirmish.Battle).Decide(skirmish['A'])[0].Cell);
    }

    [Fact]
    public void Nobody_ends_a_walk_where_the_ground_takes_their_blows()
    {
        const int Quiet = 8;
        Buff ban = new() { id = Quiet, type = Buff.Type.InvalidateSkillType, invalidSkillType = [(int)Skill.Type.BattleTech] };
        Skirmish skirmish = new("A..b....", Make.Tables(buffs: [ban], skills: [Skirmish.Attack(Skirmish.Blow)]));
        skirmish.Kind('A').UnitType = (int)BehaviourType.DamageDealer;
        Point beside = new(2, 0);
        skirmish.Battle.Zones.Lay(new GroundZones.GridBuff(new PlaceZoneBuff { buffs = [Quiet] }, beside, [beside]) { buffTurn = 3 });
        Assert.Equal(new Point(1, 0), new AI(skirmish.Battle).Decide(skirmish['A'])[0].Cell);
    }

    private static SkillDataObject Attack(
        int id, Skill.Type type, int range, int power = 1000, SkillBehaviour more = 0, Action<SkillDataObject>? with = null)
    {
        SkillDataObject row = new() { id = id, type = type, range = range, power = power };
        (row.usage, row.behaviour) = (Usage.Enemy | Usage.Damage, SkillBehaviour.Offense | more);
        with?.Invoke(row);
        return row;
    }

    private static SkillDataObject Help(int id, Skill.Type type, Usage usage, SkillBehaviour behaviour, int power = 0) =>
        new() { id = id, type = type, range = 2, power = power, usage = Usage.Teammate | usage, behaviour = behaviour, buffIDs = [1] };

    private static string Play(AIType type, BehaviourType part, string skills, string map, int health = 100)
    {
        DrawnMap drawn = new(map);
        TestData data = new(new BattleTables([.. Skills.Values], [], [new Buff { id = 1 }], []));
        drawn.Quest.conditionTypes = [QuestConditionType.WipeEnemyInTurns, QuestConditionType.DefendVIP];
        drawn.Quest.conditions = [new() { list = [99] }, new() { list = ['k'] }];
        StageSettingData settings = new() { randTableSeed = 1 };
        foreach ((char letter, Point cell) in drawn.Letters)
        {
            if (letter == 'z')
            {
                drawn.Quest.conditionTypes[1] = QuestConditionType.DefendSpot;
                drawn.Quest.conditions[1].list = [cell.X, cell.Y];
                continue;
            }
            data.Units[letter] = new UnitDataObject
            {
                id = letter, _class = 1, move = 3, size = 1, maxHP = 1000, maxAtk = 100, maxMag = 100, maxHit = 100,
                maxDef = letter is 't' or 'r' ? 80 : 50, UnitType = letter == 'u' ? (int)part : 0,
                fixedSkill = [.. (letter == 'u' ? skills : "b").Select(static skill => Skills[skill].id)],
            };
            settings.units.Add(new UnitSaveData
            {
                ID = letter, Lv = 90, gridPos = cell, aiType = type,
                HP = letter switch { 'u' => 10 * health, 'w' => 300, 'r' => 20, _ => 1000 },
                team = (int)(letter is 'u' or 'f' or 'w' ? GameState.Turn.Enemy : GameState.Turn.Player),
            });
        }
        StageBattle battle = StageBattle.Begin(data, drawn.Quest, settings, out _);
        Unit unit = battle.Units.Find(static unit => unit.UnitID == 'u')!;
        List<StageCommand> orders = new AI(battle).Decide(unit);
        Point stand = orders[0].type == StageCommand.CommandType.Move ? orders[0].Cell : unit.gridPos;
        Point aim = orders[^1].type == StageCommand.CommandType.Skill ? orders[^1].Cell : Point.None;
        char skill = Skills.FirstOrDefault(one => one.Value.id == orders[^1].sklID).Key;
        string after = drawn.With(cell => cell == aim ? '!' : cell == stand ? 'u' : cell == unit.gridPos ? '.' : null);
        return aim.IsValid ? $"{after} {skill}" : after;
    }
}
