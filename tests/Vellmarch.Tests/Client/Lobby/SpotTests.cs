using System.Numerics;
using Vellmarch.Client.Lobby.Themes;

namespace Vellmarch.Tests.Client.Lobby;

public class SpotTests : ClientTest
{
    private readonly BasePositionMark[] spots;

    public SpotTests()
    {
        spots = [.. Enumerable.Range(0, 3).Select(static i => SceneObject.Spawn($"spot {i}").Add(new BasePositionMark()))];
        Loop.Step(0.1f);
    }

    private static SceneObject? Place(string name)
    {
        SceneObject unit = SceneObject.Spawn(name);
        return BasePositionMark.AddUnit(unit, isGuildUnit: false) ? unit : null;
    }

    [Fact]
    public void Units_take_free_spots_until_there_are_none()
    {
        SceneObject?[] units = [Place("Latch"), Place("Napkin"), Place("Wick")];
        Assert.Equal(units.ToHashSet(), spots.Select(static spot => spot.UnitObj).ToHashSet());
        Assert.Null(Place("Pell"));
        BasePositionMark.RemoveUnit(units[0]!);
        Assert.NotNull(Place("Pell"));
        BasePositionMark.Clear(isGuild: false);
        Assert.All(spots, static spot => Assert.Null(spot.UnitObj));
    }

    [Fact]
    public void A_pattern_chooses_the_spots_as_long_as_it_has_any()
    {
        SceneObject.Spawn("places").Add(new LobbyUnitPlacer { spots = [.. spots], patterns = [new Vector4(2, 0, -1, -1)] });
        Loop.Step(0.1f);
        SceneObject?[] units = [Place("Latch"), Place("Napkin"), Place("Wick")];
        Assert.Equal([units[1], units[2], units[0]], spots.Select(static spot => spot.UnitObj));
    }
}
