using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// Loads what a battle may need later, so that it does not halt: models of reinforcements, other forms and summoned units, and the clips,
/// sounds and lights of everybody's deeds.
/// </summary>
public static class StageAssets
{
    public static IEnumerator ReadAhead(StageBattle battle)
    {
        UnitDataObject[] kinds = [.. KindsOf(battle).Select(ClientData.GetUnitData).OfType<UnitDataObject>()];
        yield return Read<Model>(kinds.Select(static kind => kind.GetModelPath(-1)));
        yield return Read<Sound>(kinds.SelectMany(SoundsOf).Select(FileManager.SFXPath));
        yield return Read<Clip>(kinds.SelectMany(static kind => ModelRoot.ClipsOf(kind._class, kind.id)?.Values.ToArray() ?? []));
        foreach (string effect in battle.Units.SelectMany(static unit => unit.Skills).SelectMany(EffectsOf)
            .Where(static effect => effect != "").Distinct().ToArray())
        {
            FileManager.LoadFX(effect);
            yield return null;
        }
    }

    private static IEnumerator Read<T>(IEnumerable<string?> paths) where T : class
    {
        foreach (string path in paths.OfType<string>().Where(static path => path != "").Distinct().ToArray())
        {
            yield return AssetStore.LoadLater<T>(path);
            // Puts the asset into the cache of the battle, which keeps it.
            FileManager.LoadAsset<T>(path);
        }
    }

    private static IEnumerable<string> SoundsOf(UnitDataObject kind) =>
        ClientData.Tables.BakeClassConfig(kind._class)?.sfx is { } sfx
            ? new[] { sfx.Jump, sfx.fall, sfx.step, sfx.whoop, sfx.hit, sfx.block, sfx.critical }
                .OfType<string>().Where(static name => name != "")
            : [];

    private static IEnumerable<string> EffectsOf(EquipSkill equipped) =>
    [
        equipped.skill.GetTargetFX(equipped.Lv), equipped.skill.GetHitFX(equipped.Lv),
        equipped.skill.cutscene == "" ? "" : "Cutscene/" + equipped.skill.cutscene,
    ];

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
