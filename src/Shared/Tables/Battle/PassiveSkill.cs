using System.Text.Json.Serialization;

namespace Vellmarch.Shared.Tables.Battle;

/// <summary>A row of StaticData/PassiveSkill.txt: effects that act by themselves.</summary>
public sealed partial class PassiveSkill
{
    public int id { get; set; } = 1;

    /// <summary>The internal name, as written in the file.</summary>
    [JsonPropertyName("name")]
    public string IDName { get; set; } = "none";

    /// <summary>The displayed name.</summary>
    [JsonIgnore]
    public string name { get; internal set; } = "none";

    public int rare { get; set; } = 1;

    public Effect[]? property { get; set; }

    /// <summary>The description of its effects, line by line.</summary>
    [JsonIgnore]
    public string[] DetailedList { get; internal set; } = [];

    public EffectQuery getPSEffects(Faction faction, TriggerTime timing, Type type, TypeEffect rate) =>
        new(property, faction, timing, type, rate, Property.All);

    public EffectQuery getPSEffects(Faction faction, TriggerTime timing, Type type, Property ofProperty = Property.All) =>
        new(property, faction, timing, type, EffectQuery.AnyRate, ofProperty);

    public Effect? getPSEffect(Faction faction, TriggerTime timing, Type type, TypeEffect rate) =>
        getPSEffects(faction, timing, type, rate).First;

    /// <summary>The special effects of one kind, or all of them.</summary>
    public EffectQuery getSpecialEffects(Special kind) => new(property, kind);

    public Effect? getSpecialEffect(Special kind) => getSpecialEffects(kind).First;

    public Effect? getEffectById(int effect) => Array.Find(property ?? [], e => e.id == effect);

    /// <summary>The part of its owner's sympathy that a unit with this skill feels; 0 for none.</summary>
    public float GetSympathyShare()
    {
        float share = 0;
        foreach (Effect effect in getPSEffects(Faction.Player, TriggerTime.SympathyReceiver, Type.Property))
            share += effect.power;
        return Math.Max(0, share / 1000);
    }

    public IEnumerable<Effect> getEffectByTypes(Type type) => (property ?? []).Where(e => e.effectType == type);
}
