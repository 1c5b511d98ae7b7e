using System.Collections;
using Vellmarch.Server.Gateway;

namespace Vellmarch.Tests.Server;

/// <summary>Every command gets values that no real client would send.</summary>
public class NonsenseTests : RealWorld
{
    private static readonly Dictionary<Type, object?[]> Values = new()
    {
        [typeof(int)] = [-1, int.MinValue, int.MaxValue, 0, 999],
        [typeof(long)] = [-1, long.MinValue, long.MaxValue, 0, 999],
        [typeof(float)] = [-1, -1e30f, 1e30f, 0, 999],
        [typeof(string)] = ["", "-1", new string('x', 5000), "[[]]", "{\"a\":[null]}"],
        [typeof(bool)] = [true, false, true, false, true],
    };

    [Fact]
    public async Task No_command_breaks_or_pays_for_it()
    {
        using TestClient player = await Player(static account => (account.gold, account.gem) = (50_000, 500));
        // Takes the gifts for new players first, so that they do not count as a gain.
        await Account(player);
        await player.Call("GetAllGifts");
        List<string> faults = [];
        // 0 is a valid price number for the club, which then sends gifts to the player.
        foreach ((string name, Type type) in CommandList.All.Where(static command => command.Name != "JoinClub"))
        {
            for (int round = 0; round < 5; round++)
            {
                long before = Wealth(await Account(player));
                Dictionary<string, object?> parameters = type.GetFields().Where(static field => field.Name != "UID")
                    .ToDictionary(static field => field.Name, field => Nonsense(field.FieldType, round));
                string? error = (await player.Call(name, parameters)).Error;
                if (error == "error_Server" || Wealth(await Account(player)) > before)
                    faults.Add($"{name} in round {round}: {error ?? "it paid"}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static long Wealth(UserDataObject account) => account.gold + account.gem + account.igem + account.agem + account.karma
        + (account.items ?? []).Sum(static item => (long)item.num);

    private static object? Nonsense(Type type, int round)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (Values.TryGetValue(type, out object?[]? values))
            return values[round];
        if (type.IsAssignableTo(typeof(IList)))
            return new[] { Nonsense(type.GetElementType() ?? type.GetGenericArguments()[0], round) };
        return round == 0 ? new object() : null;
    }
}
