using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

public sealed record GetSpellbook : Request<SpellPageData>;

/// <summary>Puts a page into the book.</summary>
public sealed record AddCollection : Request<string>
{
    public required int itemID;
}

public sealed record HarvestSkill : Request<SpellResult>
{
    public required int pageID;
}

public sealed record HarvestSkillAll : Request<SpellResult>;

/// <summary>Harvests before the time, for gems.</summary>
public sealed record SpeedHarvest : Request<SpellResult>
{
    public required int pageID;
}

/// <param name="msg">The end of the word of a refusal.</param>
/// <param name="skills">All skills that the player has now.</param>
public sealed record SpellResult(string msg, List<SpellPageDatum> pages, List<ObjectContainer> skills);

/// <summary>The player's book of spells.</summary>
public sealed record SpellPageData(List<SpellPageDatum> pages);

/// <summary>What the player has put into one spell of the book.</summary>
public sealed class SpellPageDatum
{
    public int id;

    /// <summary>The items that were put in.</summary>
    public List<int> collections = [];

    /// <summary>From then on the spell grows; empty while a page is missing.</summary>
    public string lastUsedTime = "";
}
