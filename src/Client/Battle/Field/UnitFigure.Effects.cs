using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Field;

/// <summary>The effects around a unit that show its buffs.</summary>
public sealed partial class UnitFigure
{
    /// <summary>Shown for buffs without an effect of their own.</summary>
    private const string UsualEffect = "FX/Skill/Song4";

    /// <summary>The running effects by name. Buffs that look the same share one.</summary>
    private readonly Dictionary<string, Effect> lasting = [];

    private void ShowLastingEffects()
    {
        HashSet<string> wanted = ClientData.instance.systemSetting.isDisableBuffFX ? []
            : Unit.Buffs.Select(static buff => EffectOf(buff.Buff)).ToHashSet();
        foreach ((string name, Effect effect) in lasting.ToArray())
        {
            if (wanted.Contains(name))
                continue;
            effect.StopGiving();
            lasting.Remove(name);
        }
        foreach (string name in wanted)
        {
            if (lasting.ContainsKey(name) || FileManager.LoadFX(name)?.Copy(Object) is not { } made || made.Get<Effect>() is not { } effect)
                continue;
            lasting[name] = effect;
        }
    }

    private void EndLastingEffects()
    {
        foreach (Effect effect in lasting.Values)
            effect.StopGiving();
        lasting.Clear();
    }

    private static string EffectOf(int buff) => Buff.GetBuff(buff)?.buffFX is { Length: > 0 } own ? own : UsualEffect;
}
