using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using AttackPattern = Vellmarch.Shared.Tables.Battle.Skill.AttackPattern;

namespace Vellmarch.Tests.Battle.Rules.Trials;

/// <summary>Uses a skill and checks every effect that its row names.</summary>
internal sealed class SkillTrial(Skill skill)
{
    private static readonly Dictionary<int, SkillDataObject> Rows = Content.Read<SkillDataObject>("Skill").ToDictionary(row => row.id);

    private static readonly Board Plain = new(new QuestObject { width = 15, height = 15, map = [.. Enumerable.Repeat(1, 225)] });

    private bool IsForFriends => !skill.Has(Skill.Usage.Enemy);

    private bool HasHits => !skill.IsSong && !skill.IsBuffZone && !skill.IsLead && skill.skillType != Skill.Type.Summon;

    public void Run()
    {
        if (skill.IsSwitchSkill)
        {
            StandsForOthers();
            return;
        }
        CostsWhatItSays();
        if (skill.skillType != Skill.Type.Summon)
            LetsOthersActAgain();
        if (skill.IsSong)
        {
            IsHeard();
            return;
        }
        CoversItsCells();
        if (skill.IsBuffZone)
            LaysItsZone();
        else if (skill.skillType == Skill.Type.Summon)
            CallsSomebody();
        else if (HasHits)
            Strikes();
    }

    private void Strikes()
    {
        IsAsStrongAsItSays();
        HitsAsOftenAsItSays();
        MovesPeople();
        GivesAndTakesBuffs();
        if (skill.Element != Element.None && skill.Has(Skill.Usage.Damage))
            FavoursItsElement();
        if (skill.triggerSkillProbe > 0)
            WaitsForItsStack();
    }

    private Fight Meet(int roll = 500) => new(roll, IsForFriends, distance: skill.GetRange().Max);

    private BattleInfo Use(Fight fight, Skill? other = null) => fight.Hit(other ?? skill);

    /// <summary>Compares the damage with one hit of the same skill at 100 %.</summary>
    private void IsAsStrongAsItSays()
    {
        Assert.Equal(skill.Has(Skill.Usage.ProbDeath), Use(Meet()).isSuddenDeath);
        if (!skill.Has(Skill.Usage.Damage | Skill.Usage.Heal))
        {
            Assert.Equal(skill.Has(Skill.Usage.ProbDeath), Use(Meet()).Damage > 0);
            return;
        }
        SkillDataObject row = Rows[skill.id];
        Skill usual = new(new SkillDataObject
        {
            id = skill.id, type = row.type, element = row.element, usage = row.usage, range = row.range, power = 1000, occurrence = 1000,
            propertyAddType = row.propertyAddType, refProperty = row.refProperty, propertyRatio = row.propertyRatio,
            buffIDs = row.buffIDs, buffProb = row.buffProb, sbuffIDs = row.sbuffIDs, sbuffProb = row.sbuffProb,
        });
        float expected = Use(Meet(), usual).Damage * (skill.Power / 1000f) / Math.Max(1, skill.multiHit);
        BattleInfo info = Use(Meet());
        Assert.True(expected > 20 && Math.Abs(info.Damage - expected) <= 2, $"{info.Damage} in place of {expected}");
        Assert.Equal(BattleLogic.isHealing(skill), info.Result == BattleInfo.BattleResult.Heal);
        Assert.Equal(skill.Has(Skill.Usage.Damage), info.isDealingDamage);
    }

    private void HitsAsOftenAsItSays()
    {
        Assert.Equal(skill.Occurrence is 0 or >= 1000, IsHit(999, dodge: 0));
        if (skill.Occurrence is > 0 and < 1000)
            Assert.Equal((true, false), (IsHit(skill.Occurrence - 1, dodge: 9999), IsHit(skill.Occurrence, dodge: 0)));
        else
            Assert.Equal(skill.Occurrence >= 1000, IsHit(999, dodge: 9999));

        bool IsHit(int roll, int dodge)
        {
            Fight fight = Meet(roll);
            fight.Target.dodge = dodge;
            return Use(fight).Result != BattleInfo.BattleResult.Flee;
        }
    }

    private void MovesPeople()
    {
        Fight fight = Meet();
        (Unit user, Unit target, BattleInfo info) = (fight.User, fight.Target, Use(fight));
        Assert.Equal((skill.TargetMove != 0, skill.SelfMove != 0), (info.isKnockback, info.isAssult));
        if (skill.TargetMove != 0)
        {
            Point landing = fight.Rules.KnockOrAssult(target, target.gridPos - user.gridPos, info.targetMove, isAssult: false);
            Assert.Equal(target.gridPos + new Point(0, skill.TargetMove), landing);
        }
        if (skill.SelfMove != 0)
        {
            Point end = fight.Rules.KnockOrAssult(user, target.gridPos - user.gridPos, skill.Range, isAssult: true);
            Assert.Equal(target.gridPos - new Point(0, 1), end);
        }
    }

    private void GivesAndTakesBuffs()
    {
        Given(skill.buffIDs, skill.buffProb, fight => fight.Target);
        Given(skill.sBuffIDs, skill.sBuffProb, fight => fight.User);

        Fight fight = Meet();
        foreach (int buff in skill.canRemoveBuffIDs.Append(13).Append(1))
            fight.Rules.HandleBuff(null, fight.Target, buff);
        Use(fight);
        Assert.All(skill.canRemoveBuffIDs, buff => Assert.Equal(0, fight.Target.GetBuffStack(buff)));
        Assert.Equal((skill.Has(Skill.Usage.ClearDebuff) ? 0 : 1, 1), (fight.Target.GetBuffStack(13), fight.Target.GetBuffStack(1)));

        void Given(int[] buffs, int[] odds, Func<Fight, Unit> to)
        {
            for (int i = 0; i < buffs.Length; i++)
            {
                Assert.True(IsGiven(buffs[i], odds[i] - 1), $"buff {buffs[i]} is missing");
                Assert.False(odds[i] < 1000 && IsGiven(buffs[i], odds[i]), $"buff {buffs[i]} comes too often");
            }

            bool IsGiven(int buff, int roll)
            {
                Fight fight = Meet(roll);
                Use(fight);
                return to(fight).GetBuffStack(buff) > 0;
            }
        }
    }

    private void FavoursItsElement()
    {
        Element prey = Enum.GetValues<Element>().First(one =>
            BattleLogic.getElemBalanceEnum(skill.Element, one) == BattleInfo.Relation.Overcome);
        (Fight usual, Fight fight) = (Meet(), Meet());
        usual.Target.unitElement = Element.None;
        fight.Target.unitElement = prey;
        (BattleInfo plain, BattleInfo strong) = (Use(usual), Use(fight));
        Assert.Equal(BattleInfo.Relation.Overcome, strong.ElementResult);
        Assert.True(strong.Damage > plain.Damage);
    }

    private void WaitsForItsStack()
    {
        (int[] steps, int[] named) = skill.requireStackArray.Length > 0
            ? (skill.requireStackArray, skill.triggerSkillArray) : ([skill.requireStack], [skill.triggerSkill]);
        for (int stack = 0; stack <= steps[^1]; stack++)
        {
            Fight fight = Meet();
            (Unit bearer, int buff) = skill.sStackBuff >= 0 ? (fight.User, skill.sStackBuff) : (fight.Target, skill.stackBuff);
            for (int i = 0; i < stack; i++)
                fight.Rules.HandleBuff(null, bearer, buff);
            int step = Array.FindLastIndex(steps, required => required <= stack);
            Assert.Equal(step < 0 ? skill.id : named[step], Use(fight).triggerSkill!.id);
            Assert.True(step < 0 || bearer.GetBuffStack(buff) < steps[0]);
        }
    }

    private void StandsForOthers()
    {
        for (int distance = 1; distance <= skill.Range; distance++)
        {
            Fight fight = new(distance: distance);
            Skill acting = fight.Rules.GetSwitchSkill(skill, fight.User, fight.User.gridPos, fight.Target.gridPos);
            Assert.Equal(skill.sBuffIDs[distance - 1], acting.id);
        }
    }

    private void CostsWhatItSays()
    {
        Fight fight = Meet();
        Unit user = fight.User;
        fight.Battle.SetMorale(0, skill.MoraleCost - 1);
        Assert.Equal(skill.MoraleCost == 0, user.CanSkillCast(skill, isAI: false));
        fight.Battle.SetMorale(0, skill.MoraleCost);
        Assert.Equal(skill.AICastRestrictions >= 0, user.CanSkillCast(skill, isAI: true));

        // With a limit, the last use of a turn is the one after which it rests.
        for (int use = 1; use < skill.CastRestrictions; use++)
        {
            user.CountSkillUse(skill);
            Assert.True(user.CanSkillCast(skill, isAI: false));
        }
        user.CountSkillUse(skill);
        for (int turn = 0; turn < skill.CDTime; turn++)
        {
            Assert.False(user.CanSkillCast(skill, isAI: false));
            user.ClearCastRestrictionsTimeAll();
            user.ExcuteCD();
        }
        Assert.True(user.CanSkillCast(skill, isAI: false));
        if (!HasHits)
            return;

        fight.Battle.SetMorale(0, 0);
        fight.Rules.CaleMorale(Use(fight), user, fight.Target);
        Assert.Equal(skill.MoraleAdd, fight.Battle.GetMorale(0));
    }

    /// <summary>Counts the affected cells on open ground.</summary>
    private void CoversItsCells()
    {
        (Point from, Point range, int size) = (new Point(7, 7), skill.GetRange(), skill.EffectedRange);
        int expected = skill.Pattern switch
        {
            AttackPattern.Circle => 1,
            AttackPattern.LineAE => range.Max - range.Min + 1,
            AttackPattern.FlashAE => Diamond(range.Max) - Diamond(range.Min - 1),
            AttackPattern.BombAE => Diamond(size),
            AttackPattern.BombCrossAE or AttackPattern.BombXAE => 4 * size + 1,
            AttackPattern.ExtendAE => 2 * size + 1,
            AttackPattern.LineVAE => 3 * (range.Max - range.Min + 1),
            AttackPattern.SlashAE => range.Max,
            AttackPattern.BombSquareAE => (2 * size + 1) * (2 * size + 1),
            _ => throw new NotSupportedException($"nobody has counted the cells of {skill.Pattern}"),
        };
        Point target = from + new Point(skill.Pattern == AttackPattern.SlashAE ? range.Max : 0, range.Max);
        Fight fight = new(isFriend: IsForFriends);
        (fight.User.gridPos, fight.Target.gridPos) = (from, target);
        LitCells field = new(Plain);
        List<Point> lit = [];
        if (skill.Pattern == AttackPattern.Circle && skill.skillType != Skill.Type.Summon)
            field.Place([fight.Target]);
        field.LightUpSkillCells(fight.User, from, skill, lit);
        Assert.Contains(target, lit);
        field.LightUpEffectCells(fight.User, target, skill, null, lit);
        Assert.Equal(expected, lit.Count);

        static int Diamond(int radius) => radius < 0 ? 0 : 2 * radius * (radius + 1) + 1;
    }

    private void LetsOthersActAgain()
    {
        (Skirmish stage, Unit user, Unit target) = Enter();
        if (target != user)
            target.BypassSetIsActived(true);
        Use(stage, target.gridPos);
        Assert.Equal(skill.LeadsUser, !user.IsActived);
        Assert.Equal(target == user ? skill.LeadsUser : skill.IsLead || skill.LeadsTarget, !target.IsActived);
    }

    private void IsHeard()
    {
        foreach (Buff buff in skill.buffIDs.Select(id => Content.Tables.GetBuff(id)!))
        {
            (Skirmish stage, Unit user, _) = Enter();
            (Unit hearer, Unit deaf) = IsForFriends ? (stage['F'], stage['f']) : (stage['f'], stage['F']);
            (int hearerBefore, int deafBefore) = (ValueOf(hearer), ValueOf(deaf));
            Use(stage, user.gridPos);
            PassTurn(stage);
            Assert.Equal(buff.effectType == Buff.EffectType.buff, ValueOf(hearer) > hearerBefore);
            Assert.Equal(deafBefore, ValueOf(deaf));

            PassTurn(stage);
            PassTurn(stage);
            Assert.False(stage.Battle.AliveTactics.isSinging);

            int ValueOf(Unit unit) => buff.type == Buff.Type.AffectHPOverTime ? unit.HP : unit.GetProperty(buff.affectedProperty);
        }
    }

    private void LaysItsZone()
    {
        (Skirmish stage, _, Unit target) = Enter();
        PlaceZoneBuff zone = Content.Tables.GetPlaceZoneBuff(skill.buffIDs[0])!;
        Use(stage, target.gridPos);
        Assert.All(zone.buffs!, buff => Assert.Equal((0, 1), (stage['f'].GetBuffStack(buff), target.GetBuffStack(buff))));
        Assert.Equal(zone.buffs, Content.Tables.GetSkillProvideBuffIDList(skill));
    }

    private void CallsSomebody()
    {
        (Skirmish stage, Unit user, _) = Enter();
        UnitDataObject kind = stage.Kind(skill.Power);
        Point place = user.gridPos - new Point(0, skill.GetRange().Max);
        Use(stage, place);
        Assert.Equal((kind.id, place), (stage.Battle.Units[^1].UnitID, stage.Battle.Units[^1].gridPos));
        Assert.Contains(Content.Read<UnitDataObject>("Unit"), unit => unit.id == skill.Power);
    }

    /// <summary>A real battle on open ground. The target stands at the skill's full range; each side has one more unit.</summary>
    private (Skirmish Stage, Unit User, Unit Target) Enter()
    {
        char[][] rows = Enumerable.Range(0, 15).Select(static _ => ".............".ToCharArray()).ToArray();
        int reach = skill.GetRange().Max, aside = skill.Pattern == AttackPattern.SlashAE ? reach : 0;
        (rows[0][0], rows[14][12], rows[7][6], rows[7 + reach][6 + aside]) =
            ('F', 'f', 'U', reach == 0 ? 'U' : IsForFriends ? 'T' : 't');
        Skirmish stage = new(string.Join(' ', rows.Select(static row => new string(row))), Content.Tables);
        stage.Kind('U').fixedSkill = [skill.id];
        stage.Settings.Morales.Add(new() { force = 0, morale = 100 });
        foreach (UnitSaveData unit in stage.Settings.units)
            unit.HP = Skirmish.Health / 2;
        return (stage, stage['U'], stage[rows[7 + reach][6 + aside]]);
    }

    private void Use(Skirmish stage, Point cell)
    {
        stage['U'].ClearCDTimeAll();
        stage.Battle.Do(StageCommand.BakeSkillCommand(stage['U'].initIdx, cell, skill.id, 1));
    }

    private static void PassTurn(Skirmish stage)
    {
        for (int turn = stage.Battle.gameState.TurnCount; stage.Battle.gameState.TurnCount == turn;)
            stage.Pass();
    }
}
