using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Title.txt: a title that can be earned and worn.</summary>
public sealed class AchievementTitle
{
    /// <summary>The number that players without a title wear.</summary>
    public const int None = -1;

    /// <summary>How many conditions and rewards the page of the titles has room for.</summary>
    public const int MostConditions = 3, MostRewards = 4;

    public int titleID { get; set; } = None;

    /// <summary>The tab that lists it.</summary>
    public string conditionType { get; set; } = "";

    public AchievementTitleCondition[] conditionList { get; set; } = [];
    public GiftContent[] giftList { get; set; } = [];

    /// <summary>Whether the conditions have captions of their own instead of generated texts.</summary>
    public bool useTC { get; set; }

    public bool showProgressBar { get; set; } = true;
}

/// <summary>One condition of a title. Fields that are not set are ignored.</summary>
public sealed class AchievementTitleCondition
{
    public string type { get; set; } = "";
    public string questType { get; set; } = "";
    public int[]? userUnits { get; set; }
    public Include[]? unitsInclude { get; set; }
    public Element element { get; set; } = Element.Empty;
    public Property property { get; set; } = Property.None;
    public int value { get; set; } = -1;
    public int[]? id { get; set; }
    public int areaID { get; set; } = -1;
    public int questID { get; set; } = -1;
    public int difficulty { get; set; } = -1;
    public int rank { get; set; } = -1;
    public int rare { get; set; } = -1;
    public int maxLimit { get; set; } = -1;
    public int lv { get; set; } = -1;
    public string action { get; set; } = "";
    public int amount { get; set; } = -1;

    /// <summary>The count that fulfils it. If units are listed, all of them are required.</summary>
    public int Needed => amount > 0 ? amount : type == "unit" && id is { Length: > 0 } ? id.Length : 1;

    /// <summary>A unit that must take part, or one of the others.</summary>
    public sealed class Include
    {
        public int id { get; set; }
        public int[]? or { get; set; }
    }
}
