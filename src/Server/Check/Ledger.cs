using System.Globalization;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

/// <summary>All exchanges of goods, with their prices and average results. No circle of exchanges may make a profit.</summary>
public sealed class Ledger
{
    private const double Rounding = 1e-6;

    /// <summary>The limit of steps. Longer paths only lose more; in a circle with a profit, values rise until it shows.</summary>
    private const int MostSteps = 40;

    private readonly List<Change> changes = [];

    /// <summary>Goods in prices; those of which there is only one kind have the number 0.</summary>
    public readonly record struct Good(string Type, int Id = 0)
    {
        public Good(Goods goods)
            : this(goods.Word, goods.Id)
        {
        }

        public Good(GoodsKind kind, int id = 0)
            : this(new Goods(kind, id))
        {
        }

        public override string ToString() => Id == 0 ? Type : string.Create(CultureInfo.InvariantCulture, $"{Type} {Id}");
    }

    private sealed record Change(string Name, (Good Good, double Amount)[] Taken, (Good Good, double Amount)[] Given);

    public void Add(string name, IEnumerable<(Good, double)> taken, params IEnumerable<(Good, double)> given) =>
        changes.Add(new Change(name, [.. taken], [.. given]));

    public void Add(string name, Good taken, double amount, params IEnumerable<(Good, double)> given) =>
        Add(name, [(taken, amount)], given);

    /// <summary>All goods that come out of some exchange.</summary>
    public IEnumerable<Good> Given => changes.SelectMany(static change => change.Given.Select(static part => part.Good));

    /// <summary>Searches for a chain of exchanges that ends with more of the same goods.</summary>
    /// <returns>Goods that bring more than they cost, in words; null when there are none.</returns>
    public string? FindGain(Good from)
    {
        Dictionary<Good, double> costs = PricesIn(from), worth = new() { [from] = 1 };
        for (int step = 0; step < MostSteps; step++)
        {
            bool hasChanged = false;
            foreach (Change change in changes)
            {
                double brought = change.Given.Sum(part => part.Amount * worth.GetValueOrDefault(part.Good));
                foreach ((Good good, double amount) in change.Taken)
                {
                    // All other ingredients have to be bought.
                    double others = change.Taken.Where(part => part.Good != good)
                        .Sum(part => part.Amount * costs.GetValueOrDefault(part.Good, double.PositiveInfinity));
                    double each = (brought - others) / amount;
                    if (!(each > worth.GetValueOrDefault(good) + Rounding))
                        continue;
                    (worth[good], hasChanged) = (each, true);
                    if (costs.TryGetValue(good, out double price) && each > price * (1 + Rounding) + Rounding)
                        return string.Create(
                            CultureInfo.InvariantCulture, $"{good} costs {price:0.##} and brings {each:0.##} ({change.Name})");
                }
            }
            if (!hasChanged)
                break;
        }
        return null;
    }

    /// <summary>The lowest prices of all goods when everything is paid with one of them.</summary>
    private Dictionary<Good, double> PricesIn(Good coin)
    {
        Dictionary<Good, double> costs = new() { [coin] = 1 };
        for (bool hasChanged = true; hasChanged;)
        {
            hasChanged = false;
            foreach (Change change in changes)
            {
                double price = change.Taken.Sum(part => part.Amount * costs.GetValueOrDefault(part.Good, double.PositiveInfinity));
                foreach ((Good good, double amount) in change.Given.Where(static part => part.Amount > 0))
                {
                    if (good == coin || !(price / amount < costs.GetValueOrDefault(good, double.PositiveInfinity) - Rounding))
                        continue;
                    (costs[good], hasChanged) = (price / amount, true);
                }
            }
        }
        return costs;
    }
}
