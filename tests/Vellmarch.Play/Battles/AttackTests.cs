using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.World;
using Vellmarch.Shared.Tables.Battle;
using Popup = Vellmarch.Client.Battle.Hud.Popup;

namespace Vellmarch.Tests.Play;

/// <summary>What the player sees of attacks.</summary>
public class AttackTests : PlayTest
{
    private static SceneController Stage => SceneController.ins!;

    private static StageInputHandler Input => Stage.Input;

    [Fact]
    public void Blows_are_felt_when_they_land_and_a_press_ends_a_cut_in()
    {
        EnterBattle();
        Unit unit = First(0), foe = First(3);
        // Neither luck nor skill may save the foe from the blow.
        (foe.HP, foe.dodge, foe.block, unit.hitRate) = (foe.MaxHP = 9000, 0, 0, 100000);
        Assert.NotNull(unit.weapon);
        Assert.Same(unit.weapon, Stage.FigureOf(unit.UniqueBattleFieldID)!.Unit.Weapon);
        foreach (Unit friend in Stage.Battle.Units.Where(static one => one.Side == GameState.Turn.Player))
            Put(friend, FreeBeside(foe.gridPos));
        UnitFigure seen = Stage.FigureOf(foe.UniqueBattleFieldID)!;
        seen.Unit.HP = foe.HP;

        Use(unit, "Two for One", foe.gridPos);
        Player.WaitUntil("the deed", static () => Stage.Actions.IsRunning);
        Assert.True(foe.HP < 9000, "The battle has not decided it yet.");
        Assert.Equal(9000, seen.Unit.HP);
        Player.WaitUntil("the blow", () => seen.Unit.HP < 9000);
        Assert.True(Light.Ambient.R < 0.9f, "The field is not dimmed.");
        Assert.True(Player.Sees("combo"));
        Player.WaitUntil("light", static () => Input.IsListening && Light.Ambient.R >= 1);
        Assert.Equal(foe.HP, seen.Unit.HP);

        Use(First(0, isReady: true), "Tenth of a Hair", foe.gridPos);
        Player.Find("cut-in");
        Player.Wait(0.3f);
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.Wait(0.4f);
        Assert.False(Player.Sees("cut-in"));
    }

    [Fact]
    public void Quick_answers_come_first_thrown_skills_come_back_and_partners_follow()
    {
        const int MirrorPan = 26, LinkedArms = 33, Sure = 100000;
        EnterBattle();
        Unit foe = First(3);
        Unit[] team = [.. Stage.Battle.Units.Where(static one => one.Side == GameState.Turn.Player)];
        (foe.HP, foe.dodge, foe.block, foe.hitRate, foe.counterAtk) = (foe.MaxHP = 90000, 0, 0, Sure, Sure);
        PassiveSkill former = foe.passiveSkills;
        foe.passiveSkills = new PassiveSkill
        {
            property = [new()
            {
                faction = Faction.Player, timing = PassiveSkill.TriggerTime.InBattle, effectType = PassiveSkill.Type.Special,
                param = [(int)PassiveSkill.Special.Sente],
            }],
        };
        // The partner of whoever is quicker may strike as well before the attack goes on.
        Unit partner = Stage.Battle.Units.Last(static one => one.Side == GameState.Turn.Enemy);
        (partner.supportSkill, partner.supportBuff, foe.supporterUnit, team[0].chasePoint) = (1, LinkedArms, partner, 0);
        Assert.Equal([team[0], team[0], foe], SeeStruck(team[0], foe));
        Assert.True(hasPartnerCome);

        (foe.passiveSkills, foe.counterAtk, hasPartnerCome) = (former, 0, false);
        foe.Rules.HandleBuff(foe, foe, MirrorPan);
        Assert.Equal([foe, team[1]], SeeStruck(team[1], foe).Distinct());
        Assert.False(hasPartnerCome);
        foe.RemoveBuff(MirrorPan);

        team[2].supporterUnit = team[0];
        team[2].Rules.HandleBuff(team[2], team[2], LinkedArms);
        Assert.Equal([foe], SeeStruck(team[2], foe).Distinct());
        Assert.True(hasPartnerCome);
    }

    /// <summary>Whether a unit other than the attacker was introduced.</summary>
    private bool hasPartnerCome;

    /// <summary>Lets a unit attack another, and returns the units in the order in which they are seen to lose health.</summary>
    private List<Unit> SeeStruck(Unit unit, Unit foe)
    {
        unit.HP = unit.MaxHP = 90000;
        (unit.hitRate, unit.dodge, unit.block) = (100000, 0, 0);
        Put(unit, FreeBeside(foe.gridPos));
        Unit[] both = [unit, foe];
        foreach (Unit one in both)
            Stage.FigureOf(one.UniqueBattleFieldID)!.Unit.HP = one.HP;
        List<Unit> struck = [];
        int[] before = [unit.HP, foe.HP];
        Use(unit, "Road Cut", foe.gridPos);
        Player.WaitUntil("the deed", static () => Stage.Actions.IsRunning);
        Player.WaitUntil("the end of it", () =>
        {
            hasPartnerCome |= Player.Sees("cut-in");
            for (int i = 0; i < both.Length; i++)
            {
                int now = Stage.FigureOf(both[i].UniqueBattleFieldID)!.Unit.HP;
                if (now < before[i] && Stage.Actions.IsRunning)
                    struck.Add(both[i]);
                before[i] = now;
            }
            return Input.IsListening;
        });
        return struck;
    }

    [Fact]
    public void The_light_around_a_giant_that_heals_itself_is_in_sight()
    {
        EnterBattle();
        Unit healer = First(0);
        UnitFigure figure = Stage.FigureOf(healer.UniqueBattleFieldID)!;
        (healer.HP, figure.Unit.HP, figure.Unit.Row!.size) = (1, 1, 3);
        SceneObject[] before = [];
        Use(healer, "Warm Hands", healer.gridPos);
        Player.WaitUntil("the healing", () =>
        {
            if (figure.Unit.HP > 1)
                return true;
            before = [.. Scenes.Active.Roots];
            return false;
        });
        figure.Unit.Row.size = 1;
        SceneObject light = Assert.Single(Scenes.Active.Roots.Except(before), static one => one.Get<Effect>() is not null);
        Assert.InRange(Vector3.Distance(light.Position, figure.Object.Position), 1.5f, 3);
    }

    [Fact]
    public void After_a_victory_somebody_of_the_company_has_the_last_word()
    {
        EnterBattle();
        foreach (Unit foe in Stage.Battle.Units.Where(static one => one.Side == GameState.Turn.Enemy))
            (foe.HP, foe.attack, foe.magicPower) = (1, 0, 0);
        Stage.IsAuto = true;
        Player.WaitUntil("the victory", () => Player.Sees("victory"));
        Box words = Player.Find("speech").WorldBox;
        Assert.False(words.Overlaps(Stage.Hud.Victory.Taken), "It covers the victory.");
        Assert.Equal(Screen.Visible, Screen.Visible.Join(words));
    }

    [Fact]
    public void Words_stay_until_they_can_have_been_read()
    {
        EnterBattle();
        foreach (Unit unit in Stage.Battle.Units)
            unit.HP = unit.MaxHP = 3000;
        Stage.IsAuto = true;
        HashSet<Popup> heard = [];
        while (!Stage.Battle.IsOver)
        {
            Player.Step();
            heard.UnionWith(Scenes.Active.Roots.SelectMany(static root => root.GetAllBelow<Popup>()));
            Assert.All(heard, static words => Assert.True(words || words.IsRead, words.Text));
        }
        Assert.NotEmpty(heard);
    }

    [Fact]
    public void Friends_step_aside_for_walkers_and_foes_do_not()
    {
        EnterBattle();
        UnitFigure walker = Stage.FigureOf(First(0).UniqueBattleFieldID)!;
        UnitFigure friend = Stage.Figures.First(one => one != walker && one.Unit.Team == 0),
            foe = Stage.Figures.First(static one => one.Unit.IsFoe);
        (Vector3 home, Vector3 theirs) = (friend.Object.Position, foe.Object.Position);
        walker.StartRoutine(walker.Walk([friend.Unit.Cell, foe.Unit.Cell, walker.Unit.Cell], Stage.Figures));
        Player.WaitUntil("a step aside", () => friend.Object.Position == home + new Vector3(0.2f, 0, 0.2f));
        for (float passed = 0f; passed < 2.5f; passed += 0.1f)
        {
            Player.Wait(0.1f);
            Assert.Equal(theirs, foe.Object.Position);
        }
        Assert.Equal(home, friend.Object.Position);
    }

    [Fact]
    public void In_a_war_both_legions_strike_at_once_and_those_who_are_beaten_are_gone()
    {
        const int War = 6201;
        EnterLobby();
        StageRoad.Enter(new StageVisit(new ActionShots.EvenLegions(), War, 1));
        Player.WaitUntil("the second exchange", static () => SceneController.ins?.Battle.gameState.TurnCount > 2);
        int count = Stage.Figures.Count;
        foreach (Unit unit in Stage.Battle.Units.Where(static one => one.Side == GameState.Turn.Enemy))
            unit.HP = 1;
        Player.WaitUntil("those who are beaten", () => Stage.Figures.Count < count);
        Assert.DoesNotContain(Stage.Figures, static one => one.Unit.HP <= 0);
    }

    [Fact]
    public void What_others_do_can_be_left_out_and_signs_around_units_can_be_switched_off()
    {
        EnterBattle();
        Unit singer = First(0);
        Use(singer, "Walking Song", singer.gridPos);
        Player.WaitUntil("the next one", () => Input.IsListening && Input.FocusedUnit != singer);
        UnitFigure friend = Stage.FigureOf(First(0, isReady: true).UniqueBattleFieldID)!;
        Assert.NotEqual(0, SignsAround(friend));
        ClientData.instance.systemSetting.isDisableBuffFX = true;
        friend.Refresh();
        Assert.Equal(0, SignsAround(friend));

        Player.Press("end turn");
        Player.Press("yes");
        Player.Find("waiting");
        Player.Press("menu");
        Player.Find("retreat");
        // A press beside the menu closes it, whatever lies there.
        Pointer.Click(Player.Find("skip others"));
        Player.WaitUntilGone("retreat");
        Player.Press("skip others");
        Player.WaitUntil("the curtain", static () => Clock.Scale > 2);
        // Nothing opens behind the curtain, where the player would not see it.
        Player.Tap(Keys.Back);
        Player.WaitUntil("the next turn", static () => Input.IsListening);
        Player.Step();
        Assert.False(Player.Sees("waiting"));
        Assert.Equal((2, 1), (Stage.Battle.gameState.TurnCount, Clock.Scale));
        Assert.All(Stage.Battle.Units, static unit => Assert.Equal(
            (unit.gridPos, unit.HP), Stage.FigureOf(unit.UniqueBattleFieldID)!.Unit is var figure ? (figure.Cell, figure.HP) : default));
        Player.Press("end turn");
        Player.Find("yes");
    }

    private static int SignsAround(UnitFigure figure) => figure.Object.GetAllBelow<Effect>().Count(static effect => effect.IsGiving);

    private static Unit First(int team, bool isReady = false) =>
        Stage.Battle.Units.First(unit => unit.Team == team && !(isReady && unit.IsActived));

    private static Point FreeBeside(Point cell) =>
        Stage.Field.Cells.Where(static other => Stage.Battle.GetUnit(other) is null).MinBy(other => other.ManhattanDistance(cell));

    private static void Put(Unit unit, Point cell)
    {
        unit.gridPos = unit.lastGridPos = cell;
        Stage.FigureOf(unit.UniqueBattleFieldID)?.Place(cell);
    }

    private void Use(Unit unit, string name, Point target)
    {
        EquipSkill skill = new(ClientData.Tables.battleTables.Skills.First(one => one.IDName == name));
        unit.Skills.Add(skill);
        Input.SelectUnitBypass(unit);
        Input.SelectSkill(skill);
        Input.CellClicked(target);
        Player.Wait(0.2f);
        Input.CellClicked(target);
    }
}
