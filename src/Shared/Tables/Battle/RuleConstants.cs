using System.Globalization;

namespace Vellmarch.Shared.Tables.Battle;

/// <summary>The numbers behind the derived stats, heals and defence, with the values that StaticData/RuleConfig.txt may change.</summary>
public sealed class RuleConstants
{
    public RuleConstants(IReadOnlyDictionary<string, string>? config = null)
    {
        C_matk = Read(nameof(C_matk), 0.75f);
        C_matkBonus = Read(nameof(C_matkBonus), 2);
        C_mdefBounus = Read(nameof(C_mdefBounus), 3);
        C_mdef = Read(nameof(C_mdef), 0.5f);
        C_Mblock = Read(nameof(C_Mblock), 800);
        C_healBounus = Read(nameof(C_healBounus), 1.6f);
        C_heal = Read(nameof(C_heal), 0.7f);
        C_recover = Read(nameof(C_recover), 60);
        C_recDefBonus = Read(nameof(C_recDefBonus), 1);
        C_MaxDefRate = Read(nameof(C_MaxDefRate), 0.9f);
        reduceDmg_gate_1 = Read(nameof(reduceDmg_gate_1), 364);
        reduceDmg_gate_2 = Read(nameof(reduceDmg_gate_2), 390);
        reduceDmg_gate_3 = Read(nameof(reduceDmg_gate_3), 416);
        reduceDmg_gate_4 = Read(nameof(reduceDmg_gate_4), 442);
        reduceDmg_rate_1 = Read(nameof(reduceDmg_rate_1), 0.0008f);
        reduceDmg_rate_2 = Read(nameof(reduceDmg_rate_2), 0.0005f);
        reduceDmg_rate_3 = Read(nameof(reduceDmg_rate_3), 0.0003f);
        reduceDmg_rate_4 = Read(nameof(reduceDmg_rate_4), 0.0001f);
        recoverRate = Read(nameof(recoverRate), 700);
        healRate = Read(nameof(healRate), 0.5f);

        // A missing key keeps the default value; a text that is not a number counts as 0.
        float Read(string key, float usual)
        {
            if (config is null || !config.TryGetValue(key, out string? text))
                return usual;
            if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value))
                return value;
            Unreadable.Add(key);
            return 0;
        }
    }

    /// <summary>The keys whose texts are not numbers.</summary>
    public List<string> Unreadable { get; } = [];

    public float C_matk { get; }

    public float C_matkBonus { get; }

    public float C_mdefBounus { get; }

    public float C_mdef { get; }

    /// <summary>In the table, but not used by any rule.</summary>
    public float C_Mblock { get; }

    public float C_healBounus { get; }

    public float C_heal { get; }

    public float C_recover { get; }

    public float C_recDefBonus { get; }

    /// <summary>The largest share of an attack's damage that defence can take away.</summary>
    public float C_MaxDefRate { get; }

    // Defence counts in bands: the gates are their widths, the rates what one point in them takes away.
    public float reduceDmg_gate_1 { get; }

    public float reduceDmg_gate_2 { get; }

    public float reduceDmg_gate_3 { get; }

    /// <summary>The last band has no end, so its width does not count.</summary>
    public float reduceDmg_gate_4 { get; }

    public float reduceDmg_rate_1 { get; }

    public float reduceDmg_rate_2 { get; }

    public float reduceDmg_rate_3 { get; }

    public float reduceDmg_rate_4 { get; }

    public float recoverRate { get; }

    public float healRate { get; }

    /// <summary>The share of damage that a defence value takes away; below 0 for a negative defence.</summary>
    public float GetDefRate(int defence)
    {
        float rate = 0f;
        float rest = defence;
        if (rest <= reduceDmg_gate_1)
            return AtMost(reduceDmg_rate_1 * rest);
        rate += reduceDmg_gate_1 * reduceDmg_rate_1;
        rest -= reduceDmg_gate_1;
        if (rest <= reduceDmg_gate_2)
            return AtMost(rate + rest * reduceDmg_rate_2);
        rate += reduceDmg_gate_2 * reduceDmg_rate_2;
        rest -= reduceDmg_gate_2;
        if (rest <= reduceDmg_gate_3)
            return AtMost(rate + rest * reduceDmg_rate_3);
        rate += reduceDmg_gate_3 * reduceDmg_rate_3;
        rest -= reduceDmg_gate_3;
        return AtMost(rate + rest * reduceDmg_rate_4);
    }

    // The derived stats before buffs: the same for a unit in the lobby and on the map.

    public int MagicAttack(int magic, int hit, int critical) =>
        (int)(C_matk * magic * (Share(hit + critical, C_matkBonus * 1000) + 1));

    public int MagicDefence(int magic, int dodge, int defence) =>
        (int)(C_mdef * magic * (Share(dodge + defence, C_mdefBounus * 1000) + 1));

    public int HealPower(int magic, int defence, int hit) =>
        (int)(C_heal * (Share(defence + hit, C_healBounus * 1000) + 1) * magic);

    public int Recovery(int maxHP, int defence) =>
        (int)(Share(maxHP, C_recover) * (Share(defence, C_recDefBonus * 1000) + 1));

    // An invalid constant counts as 0; a value divided by it counts as 0 too.
    private static float Share(int value, float divisor) => divisor == 0 ? 0 : value / divisor;

    private float AtMost(float rate) => Math.Min(rate, C_MaxDefRate);
}
