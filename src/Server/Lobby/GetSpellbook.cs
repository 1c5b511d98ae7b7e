namespace Vellmarch.Server.Lobby;

/// <summary>The pages of the player's book of spells.</summary>
public sealed class Spellbook
{
    public List<Page> pages = [];

    public sealed class Page
    {
        public int id;

        /// <summary>The items that were put in.</summary>
        public List<int> collections = [];

        public string lastUsedTime = "";
    }
}

public sealed class GetSpellbook : Query
{
    public override object Run(Call call) => call.Own<Spellbook>();
}
