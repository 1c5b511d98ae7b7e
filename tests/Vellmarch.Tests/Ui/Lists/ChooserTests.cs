using Vellmarch.Skin;
using Vellmarch.Tests.Engine;

namespace Vellmarch.Tests.Ui.Lists;

public class ChooserTests : EngineTest
{
    private readonly Chooser<Guest, Button> guests;

    public ChooserTests()
    {
        GameSkin.Register();
        guests = Scenes.Active.Add(new Chooser<Guest, Button>(
            SectionPage.Frame, new(100, 40), static press => new Button { Clicked = press }, static (_, _, _) => { })
        {
            IsSame = static (one, other) => one.Id == other.Id, NameOf = static guest => $"{guest.Id}",
        });
    }

    private sealed record Guest(int Id, int Visits = 1);

    [Fact]
    public void The_choice_outlasts_a_list_that_is_read_again()
    {
        guests.Show([new(1), new(2), new(3), new(4)]);
        Assert.Equal(1, guests.Current?.Id);
        guests.Press(guests.Records[1]);
        guests.Renew([new(4), new(1), new(2, Visits: 2), new(3)]);
        Assert.Equal(new Guest(2, Visits: 2), guests.Current);

        // Whoever has gone makes room for the next one, but another list begins at its start.
        guests.Renew([new(4), new(1), new(3)]);
        Assert.Equal(3, guests.Current?.Id);
        guests.Renew([new(4), new(1)]);
        Assert.Equal(1, guests.Current?.Id);
        guests.Show([new(5), new(6)]);
        Assert.Equal(5, guests.Current?.Id);
        guests.Renew([]);
        Assert.Null(guests.Current);
    }

    /// <summary>The keys beside a list act on the choice.</summary>
    [Fact]
    public void The_choice_stands_among_what_a_search_has_found()
    {
        guests.Show([new(1), new(21), new(22)]);
        guests.Head.Search.Value = "2";
        Assert.Equal(21, guests.Current?.Id);
        guests.Press(guests.Records[2]);
        // What is chosen while nothing is found would be something else than the player looks for. It comes back with the list.
        List<int?> told = [];
        guests.Changed = () => told.Add(guests.Current?.Id);
        foreach (string part in (string[])["22", "7", "77", "2"])
            guests.Head.Search.Value = part;
        Assert.Equal([null, 22], told);
        // Even if the page reads its records again meanwhile.
        guests.Head.Search.Value = "7";
        guests.Records = [new(1), new(21), new(22, Visits: 2)];
        guests.Head.Search.Value = "2";
        Assert.Equal(new Guest(22, Visits: 2), guests.Current);
        guests.Head.Search.Value = "7";
        guests.Renew([new(1), new(21), new(22), new(7)]);
        Assert.Equal(7, guests.Current?.Id);
        guests.ChooseOrFirst(static _ => false);
        Assert.Equal(7, guests.Current?.Id);
    }
}
