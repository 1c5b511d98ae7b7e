using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Loads the models that a battle may need later, so that it does not halt: reinforcements, other forms, summoned units.</summary>
public static class StageAssets
{
    public static IEnumerator ReadAhead(StageBattle battle)
    {
        foreach (string path in KindsOf(battle).Select(static kind => ClientData.GetUnitData(kind)?.GetModelPath(-1)).OfType<string>()
            .Distinct().ToList())
        {
            yield return AssetStore.LoadLater<Model>(path);
            // Puts the model into the cache of the battle, which keeps it.
            FileManager.LoadAsset<Model>(path);
        }
    }

    /// <summary>The kinds of all units of the battle, and of those that they can change into or summon.</summary>
    private static HashSet<int> KindsOf(StageBattle battle)
    {
        HashSet<int> kinds = [];
        foreach (UnitSaveData unit in battle.Settings.units.Where(static unit => !unit.isProp))
            Add(unit.ID);
        foreach (EquipSkill skill in battle.Units.SelectMany(static unit => unit.Skills))
            AddCalled(skill.skill);
        return kinds;

        void Add(int kind)
        {
            if (!kinds.Add(kind) || ClientData.GetUnitData(kind) is not { } row)
                return;
            if (row.change is { unitID: >= 0 and var other })
                Add(other);
            foreach (int skill in (row.fixedSkill ?? []).Append(row.naturalSkill?.skillID ?? -1))
                AddCalled(battle.Rules.Tables.GetSkill(skill));
        }

        void AddCalled(Skill? skill)
        {
            if (skill is { skillType: Skill.Type.Summon })
                Add(skill.Power);
        }
    }
}
