/*
 * Checks the text of the battle log at two levels: single entries that are filled in by hand and
 * serialized, and the whole log of a small battle with one blow from each side. The battle's log
 * is asked for twice, since the viewer decides which units are marked as friends.
 */
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Action = Vellmarch.Battle.SimpleBLogEntry.Action;
using Subject = Vellmarch.Battle.SimpleBLogEntry.Subject;

namespace Vellmarch.Tests.Battle;

/// <summary>The short battle log, a few letters for each event.</summary>
public class BattleLogTests
{
    /// <summary>
    /// An f after the letter marks a friend and a d the defender. A skill entry leaves out its
    /// subject, so unit 7 is missing from u301s12. In the last row 40000 wraps round to 16 bits,
    /// 40000 - 65536 = -25536, and action 9 has no letter, so the value 63 follows directly.
    /// </summary>
    [Theory]
    [InlineData("u301s12", Subject.Unit, 301, Action.Skill, 12, Subject.Unit, 7)]
    [InlineData("uf601d250u301", Subject.Unit, 601, Action.Damage, 250, Subject.Unit, 301, true)]
    [InlineData("u301h80uf310", Subject.Unit, 301, Action.Heal, 80, Subject.Unit, 310, false, true)]
    [InlineData("bf15d30u301", Subject.Buff, 15, Action.Damage, 30, Subject.Unit, 301, true)]
    [InlineData("ud4b9o0", Subject.Unit, 4, Action.Buff, 9, Subject.Other, 0, false, false, true)]
    [InlineData("p1c-1-1", Subject.PassiveSkill, 1, Action.Change, -1, Subject.None, -1)]
    [InlineData("u-2553663u4", Subject.Unit, 40000, (Action)9, 63, Subject.Unit, 4)]
    public void Entries_are_a_few_letters_and_numbers(
        string expected, Subject caster, int casterID, Action action, int value, Subject subject, int subjectID,
        bool isFriend = false, bool subjectIsFriend = false, bool isDefender = false)
    {
        SimpleBLogEntry entry = new() { inierIsFriend = isFriend, subjIsFriend = subjectIsFriend, inierIsDefender = isDefender };
        entry.Set(caster, casterID, action, value, subject, subjectID);
        Assert.Equal(expected, entry.Serialize());
    }

    [Fact]
    public void A_battle_is_written_down_as_one_of_its_players_saw_it()
    {
        Skirmish skirmish = new("Ab.. ....");
        StageBattle battle = skirmish.Battle;
        // The blows must come in this order, as the log lists them so. Units are logged by the
        // code of their letter: A is 65, b is 98.
        int wound = Strike('A', 'b');
        int answer = Strike('b', 'A');
        Assert.Equal($";t0,u65s1,u65d{wound}uf98,t3,uf98s1,uf98d{answer}u65,t0", battle.GetLogStr("me"));
        // Without a viewer nobody is a friend, so b loses its f and all else stays the same.
        Assert.Equal($";t0,u65s1,u65d{wound}u98,t3,u98s1,u98d{answer}u65,t0", battle.GetLogStr(null));

        // Takes the damage from what happened, so the expected text holds no fixed numbers. Single
        // throws unless exactly one blow did damage.
        int Strike(char unit, char target) =>
            skirmish.Strike(unit, target).OfType<Happening.Struck>()
                .Single(static blow => blow.Result == BattleInfo.BattleResult.Damage).Damage;
    }
}
