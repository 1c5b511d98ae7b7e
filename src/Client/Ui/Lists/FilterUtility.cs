namespace Vellmarch.Client.Ui.Lists;

/// <summary>By what unit lists can be filtered.</summary>
public static partial class FilterUtility
{
    public enum TypeUnit
    {
        TypeUnit_Expedition = -100,
        TypeUnit_Bonus = -99,
        TypeUnit_BranchQuest = -98,
        TypeUnit_BranchQuest_SkillDrop = -97,
        Rare = 0,
        Element,
        cluster,
        Level,
        race,
        CanPromote,
        Promoted,
        Gender,
        Devotion,
        Temperament,
    }
}
