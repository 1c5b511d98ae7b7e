using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;

namespace Vellmarch.Battle;

/// <summary>The shared resources of sides and players: morale, skills with limited uses, items.</summary>
public partial class StageBattle
{
    protected const int MostMorale = 100;

    private readonly int[] morale = new int[4];

    // The remaining skills and items of each player, in the order of the settings' players.
    private List<List<ObjectContainer>> skillStocks = [];
    private List<List<ObjectContainer>> itemStocks = [];

    public int GetMorale(int team) => team >= 0 && team < morale.Length ? morale[team] : 0;

    public void SetMorale(int team, int value)
    {
        int kept = Math.Clamp(value, 0, MostMorale);
        if (team < 0 || team >= morale.Length || kept == morale[team])
            return;
        morale[team] = kept;
        Tell(new Happening.MoraleChanged((GameState.Turn)team, kept));
    }

    /// <summary>The level at which the unit's player knows a skill.</summary>
    public int GetSkillLv(Unit unit, int skill) =>
        unit.multiPlayDataIdx >= 0 && Settings.playerData[unit.multiPlayDataIdx].skillLvList.Find(known => known.id == skill) is { } known
            ? known.lv
            : EquipSkill.Unlearned;

    public int ConsumeSkill(Unit unit, int skill) => Take(skillStocks, unit.multiPlayDataIdx, skill, 1);

    /// <summary>How often a unit could use a skill when the battle began.</summary>
    private int GetUsesAtStart(Unit unit, int skill) =>
        Settings.units.Find(data => data.ID == unit.UnitID && data.ownerUID == unit.ownerUID)?.skillIDs.Find(one => one.id == skill)?.num
        ?? Find(skillStocks, unit.multiPlayDataIdx, skill)?.num ?? 0;

    public int GetItemNum(Unit unit, int item) => Find(itemStocks, PayerOf(unit), item)?.num ?? 0;

    /// <summary>How many of an item the player who pays for a unit has used up in this battle.</summary>
    public int CountUsedItems(Unit unit, int item) =>
        (Settings.playerData.ElementAtOrDefault(PayerOf(unit))?.itemNumList.Find(one => one.id == item)?.num ?? 0) - GetItemNum(unit, item);

    /// <summary>The player whose items a unit uses: for one that is lent, the player whom it helps.</summary>
    private static int PayerOf(Unit unit) => unit.isBorrowed ? 0 : unit.multiPlayDataIdx;

    private static ObjectContainer? Find(List<List<ObjectContainer>> stocks, int player, int id) =>
        player >= 0 ? stocks[player].Find(stock => stock.id == id) : null;

    /// <summary>Takes from a stock and returns what is left, or -1 without a stock.</summary>
    private static int Take(List<List<ObjectContainer>> stocks, int player, int id, int number)
    {
        if (Find(stocks, player, id) is not { } stock)
            return -1;
        return stock.num = Math.Max(0, stock.num - number);
    }

    private static List<ObjectContainer> Copy(List<ObjectContainer> stocks) =>
        stocks.ConvertAll(static stock => new ObjectContainer { id = stock.id, num = stock.num });
}
