namespace Vellmarch.Shared.Tables;

/// <summary>What a building does for its guild or legion.</summary>
public enum BuildingType
{
    /// <summary>Strengthens skills of a type, in percent.</summary>
    Skills = 2,

    /// <summary>Strengthens an element, per mille.</summary>
    Element = 3,

    /// <summary>Raises a property of the troops of a cluster, per mille.</summary>
    Troops = 5,

    /// <summary>Has a gift for each member now and then.</summary>
    Gifts = 10,
}

/// <summary>One level of a building of a guild or a legion: its type, costs and bonuses.</summary>
public abstract class BuildingRow
{
    /// <summary>The value of an unused place when a level needs fewer than three materials.</summary>
    public const string NoMaterial = "0";

    public int available { get; set; }
    public int id { get; set; }

    /// <summary>The kind of building.</summary>
    public int building_id { get; set; }

    public int lv { get; set; }
    public string? name { get; set; }
    public int click_on { get; set; }

    /// <summary>The meaning of the targets and parameters depends on it.</summary>
    public BuildingType type { get; set; }

    public int target1 { get; set; }

    // Not used.
    public int target2 { get; set; }
    public int target3 { get; set; }
    public string? Look { get; set; }

    public int Condition1_Type { get; set; }
    public int Condition1_p1 { get; set; }
    public int Condition1_p2 { get; set; }
    public int Condition2_Type { get; set; }
    public int Condition2_p1 { get; set; }
    public int Condition2_p2 { get; set; }
    public string? Material1_Type { get; set; }
    public int Material1 { get; set; }
    public int Material1_num { get; set; }
    public string? Material2_Type { get; set; }
    public int Material2 { get; set; }
    public int Material2_num { get; set; }
    public string? Material3_Type { get; set; }
    public int Material3 { get; set; }
    public int Material3_num { get; set; }
    public int parameter1 { get; set; }
    public int parameter2 { get; set; }

    // Not used.
    public int parameter3 { get; set; }
    public int parameter4 { get; set; }
    public int parameter5 { get; set; }
    public int parameter6 { get; set; }

    /// <summary>The materials that this level needs: a goods word, an id and an amount.</summary>
    public IEnumerable<(string Type, int Id, int Amount)> GetMaterials()
    {
        (string? Type, int Id, int Amount)[] all =
        [
            (Material1_Type, Material1, Material1_num),
            (Material2_Type, Material2, Material2_num),
            (Material3_Type, Material3, Material3_num),
        ];
        return all.Where(material => material.Type is not (null or "" or NoMaterial))
            .Select(material => (material.Type!, material.Id, material.Amount));
    }
}

/// <summary>A row of StaticData/GuildBuilding.json.txt.</summary>
public sealed class GuildBuilding : BuildingRow;

/// <summary>A row of StaticData/LegionBuilding.txt.</summary>
public sealed class LegionBuildingDataObject : BuildingRow
{
    /// <summary>How its level is written, with {0} for the number; empty for the usual words.</summary>
    public string? lvDisplay { get; set; }
}
