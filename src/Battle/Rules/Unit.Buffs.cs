using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Giving buffs to a unit.</summary>
public sealed partial class Unit
{
    /// <summary>How long the ground's buffs last after a unit has left it.</summary>
    private const int PlaceBuffTurns = 2;

    /// <summary>The ways in which a unit gets a buff.</summary>
    public enum AddBuffType
    {
        Normal = 1,

        /// <summary>Through another buff that stands for a passive skill.</summary>
        Pskill = 2,

        /// <summary>From the ground the unit stands on.</summary>
        Place = 3,
    }

    /// <summary>The buffs on the unit, by priority; among equals the newest comes first.</summary>
    public List<EquippedBuff> buffs { get; private set; } = [];

    /// <summary>Buffs that the unit has from the ground under it.</summary>
    public HashSet<int> placeBuffsEffect { get; } = [];

    /// <summary>Gives the unit one buff, or refreshes it when the unit has it already.</summary>
    /// <param name="from">The giver, if there is one.</param>
    /// <param name="buffID">The buff.</param>
    /// <param name="hpEffValue">Health per turn for buffs that change it.</param>
    /// <param name="how">How the buff came to the unit.</param>
    /// <param name="turns">For buffs not given normally, how long they last.</param>
    /// <param name="passiveSkill">The passive skill that gives the buff, or <see cref="EquippedBuff.NoSource"/>.</param>
    /// <param name="component">The index of the buff among those of that skill.</param>
    public void ApplyBuff(
        Unit? from,
        int buffID,
        int hpEffValue,
        AddBuffType how,
        int turns = 0,
        int passiveSkill = EquippedBuff.NoSource,
        int component = EquippedBuff.NoSource)
    {
        if (Rules.Tables.GetBuff(buffID) is not { } buff)
        {
            Log.Warning($"buff {buffID} not found!!!");
            return;
        }
        if (buff.type == Buff.Type.PSkill && how == AddBuffType.Normal)
        {
            ApplyBuffsOfPassive(from, buff, hpEffValue);
            return;
        }
        int source = from?.UniqueBattleFieldID ?? 0;
        long time = ++Rules.BuffClock;
        int stack = 0;
        bool isRenewed = false;
        if (IsExclusive(buff.type))
            RemoveBuffsOfType(buff.type);
        else
            (stack, isRenewed) = RefreshBuff(buff, hpEffValue, time, (source, passiveSkill, component));

        Battle.LogBuff(from, this, buffID);
        if (isRenewed || stack >= buff.maxStackCount)
        {
            // What somebody else renews stays when the unit leaves the ground.
            if (how != AddBuffType.Place)
                placeBuffsEffect.Remove(buffID);
            return;
        }
        int turn = Battle.gameState.Now;
        EquippedBuff given = new(buff)
        {
            UniqueBattleFieldIDFrom = source,
            PassiveSkillIDFrom = passiveSkill,
            ComponentIndexFrom = component,
            hpEffectValue = hpEffValue,
            applyTime = time,
            activationTurn = turn,
        };
        // Set back, so that the given turns are what remains of the buff's own duration.
        if (how != AddBuffType.Normal)
            given.activationTurn = turn - Math.Abs(given.durationTurns - turns);

        AddBuff(given);
        if (stack == 0 && how == AddBuffType.Place)
            placeBuffsEffect.Add(buffID);
    }

    /// <summary>Inserts a buff at its place in the list.</summary>
    public void AddBuff(EquippedBuff buff)
    {
        Rules.BuffClock = Math.Max(Rules.BuffClock, buff.applyTime);
        int place = buffs.FindIndex(
            other => other.priority > buff.priority || (other.priority == buff.priority && other.applyTime < buff.applyTime));
        buffs.Insert(place < 0 ? buffs.Count : place, buff);
        CheckBuffCachedValueNeedUpdate(buff);
    }

    /// <summary>Renews the buffs of the ground under the unit.</summary>
    public void CheckPlaceBuff()
    {
        for (int i = 0; i < buffs.Count; i++)
        {
            if (placeBuffsEffect.Remove(buffs[i].id))
                RemoveAt(i--);
        }
        if (HP < 1)
            return;
        foreach (int id in Battle.Zones.GetBuffs(gridPos))
            ApplyBuff(null, id, Rules.GetGroundHPEffect(this, id), AddBuffType.Place, PlaceBuffTurns);
    }

    // A unit carries only the newest buff of each of these kinds.
    private static bool IsExclusive(Buff.Type type) =>
        type is Buff.Type.Taunt or Buff.Type.SkillReduce or Buff.Type.SkillAbsorb or Buff.Type.SkillCounter;

    /// <summary>Gives the buffs of the passive skill that a buff stands for: those named by its first two effects.</summary>
    private void ApplyBuffsOfPassive(Unit? from, Buff buff, int hpEffValue)
    {
        PassiveSkill? passive = Rules.Tables.GetPassive(buff.param);
        for (int effect = 0; effect < 2; effect++)
        {
            if (passive?.getEffectById(effect) is { } giving)
                ApplyBuff(from, giving.getTargetParam(0), hpEffValue, AddBuffType.Pskill, buff.GetDurationTurns());
        }
    }

    /// <summary>Renews the unit's instances of a buff, counts those from other sources and tells whether one is from this source.</summary>
    private (int Stack, bool IsRenewed) RefreshBuff(Buff buff, int hpEffValue, long time, (int Unit, int Passive, int Component) source)
    {
        int stack = 0;
        bool isRenewed = false;
        foreach (EquippedBuff other in buffs)
        {
            if (other.id != buff.id)
                continue;
            if (buff.type != Buff.Type.Countdown)
                other.activationTurn = Battle.gameState.Now;
            other.applyTime = time;
            if (other.HasFullSource && other.IsFrom(source.Unit, source.Passive, source.Component))
            {
                isRenewed = true;
                continue;
            }
            stack++;
            if (buff is { type: Buff.Type.AffectHPOverTime, maxStackCount: 1 } && Math.Abs(hpEffValue) > Math.Abs(other.hpEffectValue))
                other.hpEffectValue = hpEffValue;
        }
        return (stack, isRenewed);
    }
}
