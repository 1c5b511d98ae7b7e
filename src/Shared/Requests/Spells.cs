using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

[MayRunAgain]
public sealed record GetSpellbook : Request<SpellPageData>;

/// <summary>Adds a page to the book.</summary>
public sealed record AddCollection : Request<string>
{
    public required int itemID;
}

public sealed record HarvestSkill : Request<SpellResult>
{
    public required int pageID;
}

public sealed record HarvestSkillAll : Request<SpellResult>;

/// <summary>Harvests early, for gems.</summary>
public sealed record SpeedHarvest : Request<SpellResult>
{
    public required int pageID;

    /// <summary>The smallest harvest that the player has agreed to. If it would be smaller, nothing is done.</summary>
    public int atLeast;
}

/// <param name="msg">The last part of the name of a refusal.</param>
/// <param name="skills">All skills that the player has now.</param>
public sealed record SpellResult(string msg, List<SpellPageDatum> pages, List<ObjectContainer> skills);

/// <summary>The player's book of spells.</summary>
public sealed record SpellPageData(List<SpellPageDatum> pages);

/// <summary>The player's progress on one spell of the book.</summary>
public sealed class SpellPageDatum
{
    public int id;

    /// <summary>The pages that were added, as item ids.</summary>
    public List<int> collections = [];

    /// <summary>The time since which the spell grows; empty while a page is missing.</summary>
    public string lastUsedTime = "";
}
