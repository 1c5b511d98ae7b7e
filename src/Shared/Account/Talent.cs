using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Account;

/// <summary>The player's devotion to one kind of unit, and the talents learned from it.</summary>
public sealed class Talent
{
    /// <summary>The internal name of the kind.</summary>
    public string unitName { get; set; } = "";

    public int devotionPoint { get; set; }

    // Points of the three branches.
    public int tpPower { get; set; }
    public int tpDefence { get; set; }
    public int tpMage { get; set; }

    /// <summary>The nodes that were learned.</summary>
    public List<TalentInfo>? talent { get; set; }

    /// <summary>The unspent points of a branch.</summary>
    public int PointsFor(DevotionTalentType branch) => branch switch
    {
        DevotionTalentType.tpPower => tpPower,
        DevotionTalentType.tpMage => tpMage,
        DevotionTalentType.tpDefence => tpDefence,
        _ => 0,
    };

    public void AddPoints(DevotionTalentType branch, int points)
    {
        switch (branch)
        {
            case DevotionTalentType.tpPower:
                tpPower += points;
                break;
            case DevotionTalentType.tpMage:
                tpMage += points;
                break;
            case DevotionTalentType.tpDefence:
                tpDefence += points;
                break;
        }
    }
}

/// <summary>A node of the kind's table.</summary>
public sealed class TalentInfo
{
    public int id { get; set; } = (int)Property.None;
    public Property abilityType { get; set; } = Property.None;
}

/// <summary>A message from a devoted unit, shown on the home page.</summary>
public sealed class DevotionMsg
{
    public int unitID { get; set; }

    /// <summary>The story that plays.</summary>
    public string? eventName { get; set; }
}
