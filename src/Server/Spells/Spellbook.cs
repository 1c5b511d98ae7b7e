using Vellmarch.Server.Lobby;
using Vellmarch.Server.Shop;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Spells;

/// <summary>The player's spellbook. A spell with all its pages grows skills.</summary>
public sealed class Spellbook
{
    public List<Requests.SpellPageDatum> pages = [];

    public static List<SpellObject> Spells(Call call) => call.Tables.Rows<SpellObject>();

    /// <summary>Minutes until a spell can be harvested; null for one that is not growing yet.</summary>
    public double? MinutesLeft(Call call, SpellObject spell) => spell.MinutesLeft(pages.Find(page => page.id == spell.id), call.Now.Date);
}

public sealed class GetSpellbook : Command
{
    public override object Run(Call call) => call.Own<Spellbook>();
}

public sealed class AddCollection(Requests.AddCollection asked) : Command
{
    public override object? Run(Call call)
    {
        Spellbook book = call.Own<Spellbook>();
        SpellObject spell = Spellbook.Spells(call).Find(row => row.active && row.pagingCollection.Holds(asked.itemID))
            ?? throw new Refusal("error_ItemNotUsable");
        Requests.SpellPageDatum? page = book.pages.Find(known => known.id == spell.id);
        if (page is null)
            book.pages.Add(page = new Requests.SpellPageDatum { id = spell.id });
        Refusal.Unless(!page.collections.Contains(asked.itemID), "error_PageIsThere");
        call.Player.Take(Goods.Item(asked.itemID));
        page.collections.Add(asked.itemID);
        if (spell.IsWhole(page))
            page.lastUsedTime = call.Now.Date.ToString("s");
        return null;
    }
}

/// <summary>Harvests the skills that spells have grown.</summary>
public abstract class Harvest : Command
{
    public sealed override object Run(Call call)
    {
        Spellbook book = call.Own<Spellbook>();
        ActivityDataObject? bonus = GetActivityNow.Find(call, SpellGrowth.BonusActivity);
        foreach (SpellObject spell in Choose(call, book))
        {
            Price.AgreeOnGain(spell.YieldWith(bonus), Least);
            call.Player.Give(Goods.Skill(spell.harvestId, spell.YieldWith(bonus)));
            book.pages.Find(page => page.id == spell.id)!.lastUsedTime = call.Now.Date.ToString("s");
        }
        return new Requests.SpellResult("", book.pages, call.Player.Account.skills ?? []);
    }

    /// <summary>The smallest harvest that the player has agreed to.</summary>
    protected virtual int Least => 0;

    /// <summary>The spells to harvest, each of them ripe or paid for.</summary>
    protected abstract IEnumerable<SpellObject> Choose(Call call, Spellbook book);

    protected static SpellObject Find(Call call, int id) =>
        Spellbook.Spells(call).Find(spell => spell.id == id) ?? throw new Refusal(Refusal.BadRequest);
}

public sealed class HarvestSkill(Requests.HarvestSkill asked) : Harvest
{
    protected override IEnumerable<SpellObject> Choose(Call call, Spellbook book)
    {
        SpellObject spell = Find(call, asked.pageID);
        Refusal.Unless(book.MinutesLeft(call, spell) == 0, "error_SpellNotRipe");
        return [spell];
    }
}

public sealed class HarvestSkillAll : Harvest
{
    protected override IEnumerable<SpellObject> Choose(Call call, Spellbook book) =>
        Spellbook.Spells(call).FindAll(spell => book.MinutesLeft(call, spell) == 0);
}

public sealed class SpeedHarvest(Requests.SpeedHarvest asked) : Harvest
{
    protected override int Least => asked.atLeast;

    protected override IEnumerable<SpellObject> Choose(Call call, Spellbook book)
    {
        SpellObject spell = Find(call, asked.pageID);
        double left = book.MinutesLeft(call, spell) ?? throw new Refusal("error_SpellNotRipe");
        call.Player.Take(Goods.Gem(spell.GemsFor(left)));
        return [spell];
    }
}
