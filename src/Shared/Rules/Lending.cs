using System.Globalization;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>How long a friend whose unit has helped needs before lending one again.</summary>
public static class Lending
{
    extension(WorldTables world)
    {
        /// <summary>The rest in seconds; 0 for a world without a rule about it.</summary>
        public int AllyRest => int.TryParse(
            world.One<Dictionary<string, string>>("RuleConfig.txt")?.GetValueOrDefault("allyCoolDownSec"), CultureInfo.InvariantCulture,
            out int seconds) ? seconds : 0;
    }
}
