using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Field;

/// <summary>The lights and signs around a unit that tell what works on it for the time being.</summary>
public sealed partial class UnitFigure
{
    /// <summary>For what has no sign of its own.</summary>
    private const string UsualEffect = "FX/Skill/Song4";

    /// <summary>By the name of the effect: several buffs may look the same, and one sign is enough.</summary>
    private readonly Dictionary<string, Effect> lasting = [];

    private void ShowLastingEffects()
    {
        var wanted = ClientData.instance.systemSetting.isDisableBuffFX ? []
            : Unit.Buffs.Select(static buff => EffectOf(buff.Buff)).ToHashSet();
        foreach (var (name, effect) in lasting.ToArray())
        {
            if (wanted.Contains(name))
                continue;
            effect.StopGiving();
            lasting.Remove(name);
        }

        foreach (var name in wanted)
        {
            if (lasting.ContainsKey(name) || FileManager.LoadFX(name)?.Copy(Object) is not { } made || made.Get<Effect>() is not { } effect)
                continue;
            lasting[name] = effect;
        }
    }

    private void EndLastingEffects()
    {
        foreach (var effect in lasting.Values)
            effect.StopGiving();
        lasting.Clear();
    }

    private static string EffectOf(int buff) => Buff.GetBuff(buff)?.buffFX is { Length: > 0 } own ? own : UsualEffect;
}
