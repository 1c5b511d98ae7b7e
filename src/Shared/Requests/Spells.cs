using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

public sealed record GetSpellbook : Request<GetSpellbook.Book>
{
    public sealed record Book(List<SpellbookPage> pages);
}

/// <summary>Puts a page into the book.</summary>
public sealed record AddCollection : Request<string>
{
    public required int itemID;
}

public sealed record HarvestSkill : Request<HarvestAnswer>
{
    public required int pageID;
}

public sealed record HarvestSkillAll : Request<HarvestAnswer>;

/// <summary>Harvests before the time, for gems.</summary>
public sealed record SpeedHarvest : Request<HarvestAnswer>
{
    public required int pageID;
}

/// <param name="msg">The end of the word of a refusal.</param>
/// <param name="skills">All skills that the player has now.</param>
public sealed record HarvestAnswer(string msg, List<SpellbookPage> pages, List<ObjectContainer> skills);

/// <summary>A page of the player's book of spells.</summary>
public sealed class SpellbookPage
{
    public int id;

    /// <summary>The items that were put in.</summary>
    public List<int> collections = [];

    /// <summary>From then on the spell grows; empty while a page is missing.</summary>
    public string lastUsedTime = "";
}
