using Vellmarch.Shared.Account;

namespace Vellmarch.Session;

/// <summary>The words by which lists of units can be sorted. Each is also the key of the caption that players see.</summary>
public static partial class AccountRules
{
    private static readonly string[] SortKeys =
    [
        "Seniority", "Level", "UnitClass", "UnitElem", "Dodge", "Defence", "Accuracy", "CriticalHit", "LimitBreak", "MoveType",
        "Attack", "MagicPower", "Move", "HP",
    ];

    private static int sortKey;

    static AccountRules() => Engine.Loop.AddReset(static () => sortKey = 0);

    extension(UserDataObject)
    {
        /// <summary>The word behind a caption; empty for an unknown one.</summary>
        [FixedName]
        public static string GetPropStrFromCap(string cap) => Array.Find(SortKeys, key => Caption.Get(key) == cap) ?? "";

        /// <summary>The next word in turn.</summary>
        public static string GetNextPropStr() => SortKeys[sortKey = (sortKey + 1) % SortKeys.Length];

        /// <summary>Begins again with the first word.</summary>
        [FixedName]
        public static string PropStrReset() => SortKeys[sortKey = 0];
    }
}
