using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

/// <summary>Makes the player that gives the orders of a side.</summary>
internal delegate Func<Unit, List<StageCommand>> Leader(StageBattle battle);

/// <summary>Plays companies through the stages of the world.</summary>
internal sealed class World(string content)
{
    private readonly string folder = Path.Combine(content, "StaticData");
    private readonly TableData data = new(Path.Combine(content, "StaticData"));

    /// <summary>Who may come to help.</summary>
    private static readonly int[] Strangers = [2024, 2012, 2032, 2000];

    public TableData Data => data;

    /// <summary>The zones in which a whole guild fights one boss.</summary>
    public List<GuildDungeonDesignData> Zones { get; } =
        Json.Read<List<GuildDungeonDesignData>>(File.ReadAllText(Path.Combine(content, "StaticData", "Guild_Dungeon_C.json")))!;

    /// <summary>How many levels companies are above their stage.</summary>
    public int Ahead { get; init; }

    /// <summary>The difficulty of all stages that have it, from 0 on.</summary>
    public int Difficulty { get; set; }

    public static Leader Computer { get; } = static battle =>
    {
        AI computer = new(battle);
        return unit => computer.Decide(unit);
    };

    public static Leader Simple { get; } = static battle => new GreedyPlayer(battle).Decide;

    public static Leader New { get; } = static battle => new Newcomer(battle).Decide;

    /// <summary>Only ends turns.</summary>
    public static Leader Waiting { get; } =
        static battle => unit => [StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount)];

    /// <summary>Keeps away from all foes, and never strikes.</summary>
    public static Leader Running { get; } = static battle => new Runner(battle).Decide;

    public Leader Careful => battle => new CarefulPlayer(data, battle).Decide;

    /// <summary>The stages that a company goes to, and the prologue, with the area of each.</summary>
    public (int Area, QuestObject Quest)[] GetStages() =>
    [
        .. from file in Directory.GetFiles(Path.Combine(folder, "QuestData"))
           let name = Path.GetFileNameWithoutExtension(file)
           where name.All(char.IsAsciiDigit)
           let area = int.Parse(name, CultureInfo.InvariantCulture)
           orderby area
           from quest in ReadStages(area)
           where area == 0 || HasRoomForCompany(quest)
           select (area, quest),
    ];

    /// <summary>The stages of an area; the bosses of guilds have the health of their zone.</summary>
    private List<QuestObject> ReadStages(int area)
    {
        List<QuestObject> stages = [.. data.ReadQuests(area)];
        foreach (GuildDungeonDesignData zone in Zones.Where(zone => zone.PVE_quest_id == area))
            DungeonBoss.Wound(stages, zone, zone.Boss_hp);
        return stages;
    }

    /// <summary>Plays one battle to its end. In raids, four players have a unit each.</summary>
    /// <param name="company">
    /// Kinds of units, the leader first. Their weapons have a third of their level, and their skills what ink has made of them by then.
    /// Where a friend has room, a stranger helps, as in the game.
    /// </param>
    /// <param name="own">Leads the player's side.</param>
    /// <param name="others">Leads all other units.</param>
    /// <param name="below">How many levels lower than usual the company is.</param>
    /// <param name="lowered">The level to which the company is lowered for the bonus, or 0. Weapons and skills stay as they are.</param>
    /// <param name="told">Called with each order and its result.</param>
    /// <param name="equip">Changes what somebody of the company has.</param>
    public Outcome Play(
        (int Area, QuestObject Quest) stage,
        int seed,
        int[] company,
        Leader own,
        Leader others,
        int below = 0,
        int lowered = 0,
        Action<StageCommand, IReadOnlyList<Happening>>? told = null,
        Action<UnitSaveData>? equip = null)
    {
        bool isRaid = stage.Area is >= 7000 and < 8000;
        if (isRaid)
            company = company[..RaidRules.MostMembers];
        UserDataObject account = MakeAccount("U", isRaid ? company[..1] : company);
        int difficulty = Math.Clamp(Difficulty, 0, Math.Max(0, (stage.Quest.levels?.Length ?? 0) - 1));
        int level = Math.Max(1, (stage.Quest.levels?.ElementAtOrDefault(difficulty) ?? 1) + Ahead - below);
        int helper = Strangers.First(id => !company.Contains(id) && stage.Quest.enemys?.Any(foe => foe.id == id) != true);
        StageParty party = new()
        {
            areaID = stage.Area, randTableSeed = seed, account = account, team = [.. account.units!.Select(static unit => unit.id)],
            mode = isRaid ? GameMode.CoOp : GameMode.MainQuest, difficulty = difficulty,
            ally = isRaid ? null : new StageParty.Other(MakeAccount("H", helper), null, [helper], []),
            fellows = isRaid ? [.. company[1..].Select(static id => new StageParty.Other(MakeAccount($"U{id}", id), null, [id], []))] : [],
        };
        StageSettingData settings = StageSetUp.Make(data, stage.Quest, party);
        foreach (UnitSaveData unit in settings.units.Where(unit =>
            HasRoomForCompany(stage.Quest) && (unit.isBorrowed || unit.team == (int)GameState.Turn.Player && company.Contains(unit.ID))))
        {
            unit.Lv = lowered > 0 ? Math.Min(level, lowered) : level;
            unit.wo = ArmOf(unit.ID, level);
            if (!unit.isBorrowed)
                equip?.Invoke(unit);
        }
        foreach (MultiPlayUserData player in settings.playerData.Where(static player => player.UID != "H"))
            player.skillLvList = [.. company.SelectMany(id => data.GetUnitData(id)!.fixedSkill!).Distinct().Select(
                id => new SkillObject { id = id, lv = Math.Min(10, 1 + level / 5) })];
        StageBattle battle = StageBattle.Begin(data, stage.Quest, settings, out _);
        (Func<Unit, List<StageCommand>> lead, Func<Unit, List<StageCommand>> leadOthers) = (own(battle), others(battle));
        while (!battle.IsOver)
        {
            Unit unit = battle.Ready.First();
            foreach (StageCommand order in unit.Side == GameState.Turn.Player ? lead(unit) : leadOthers(unit))
            {
                if (battle.IsOver)
                    break;
                IReadOnlyList<Happening> news = battle.Do(order);
                told?.Invoke(order, news);
            }
        }
        float left = battle.Units.Where(static unit => unit.GetFaction() == Faction.Player).Sum(static unit => (float)unit.HP / unit.MaxHP);
        int began = settings.units.Count(static unit => unit.team == (int)GameState.Turn.Player);
        return new Outcome(battle.HasWon, Math.Min(battle.gameState.TurnCount, battle.gameState.TurnLimit), left / began);
    }

    /// <summary>The weapon with which a companion comes, at a third of their level.</summary>
    public WeaponObject ArmOf(int unit, int level) => new() { id = data.GetUnitData(unit)!.weapon, lv = Math.Max(1, level / 3) };

    private static bool HasRoomForCompany(QuestObject quest) =>
        quest.allies?.Any(static slot => slot.id == UnitSlot.TeamMember) == true;

    private static UserDataObject MakeAccount(string uid, params int[] units) => new()
    {
        UID = uid, units = [.. units.Select(static id => new UnitObject { id = id, skill1 = -1, skill2 = -1, skill3 = -1 })],
    };

    /// <param name="Health">The share of its health that the company has left.</param>
    public readonly record struct Outcome(bool HasWon, float Turns, float Health)
    {
        /// <summary>How many battles in a hundred were won, the turns that they took, and the health that was left.</summary>
        public static string Sum(IReadOnlyCollection<Outcome> all)
        {
            float won = 100f * all.Count(static one => one.HasWon) / all.Count;
            (float turns, float health) = (all.Average(static one => one.Turns), 100 * all.Average(static one => one.Health));
            return string.Create(CultureInfo.InvariantCulture, $"{won,5:0.0} {turns,4:0.0} {health,3:0}");
        }
    }
}
