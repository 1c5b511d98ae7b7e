using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

/// <summary>Supporters stay with the companions that they stand behind, unless the player orders it or is asked.</summary>
public sealed class SupporterTests : PlayTest
{
    private const int Latch = 2000, Umbrit = 2001, Stook = 2003, Shingle = 2016, Napkin = 2036;

    private static UserDataObject Account => ClientData.instance.userData!;

    /// <summary>Stands for the player's own figure, whose kind depends on the player.</summary>
    private const int Figure = 0;

    private static CompanyList List => UIFrameManager.GetPage<EditTeamPage>()!.Object.GetBelow<CompanyList>()!;

    private static Widget Place(int place, string part) => SceneObject.Find($"place {place}")!.FindBelow(part)!.Get<Widget>()!;

    private static Widget Card(int unit) => List.Object.FindBelow($"unit {unit}")!.Get<Widget>()!;

    /// <summary>Opens the companies of a player who has some, and Umbrit behind Latch.</summary>
    private void OpenTeams(params int[][] companies)
    {
        EnterLobby(account =>
        {
            account.units!.AddRange([new UnitObject { id = Umbrit }, new UnitObject { id = Stook }]);
            account.team = Enumerable.Range(0, companies.Length)
                .ToDictionary(static team => $"t{team}", team => (List<int>?)[.. companies[team].Select(Known)]);
            new SupportLinks(account, holdsAreas: false).Set(account.GetUnitObjByID(Latch)!, account.GetUnitObjByID(Umbrit));
        });
        Player.Press("units");
        Player.Press("teams");
        Player.Find("place 0");
    }

    private static int Known(int unit) => unit == Figure ? Account.units![0].id : unit;

    private void Answer(string key)
    {
        Player.Press(key);
        Player.WaitUntilGone(key);
    }

    /// <summary>Compares all companies with those that the player sees, and with the server's. Supporters follow with a minus.</summary>
    private void Expect(params int[][] companies)
    {
        Player.Wait(0.3f);
        Player.WaitUntil("the server to know the companies", static () => !TeamCommits.IsWaiting);
        string expected = string.Join(" / ", companies.Select(static team => string.Join(' ', team.Select(Known))));
        Assert.Equal((expected, expected), (Written(Account), Written(Stored)));

        static string Written(UserDataObject account) => string.Join(" / ", (account.team ?? []).Keys.Order(StringComparer.Ordinal)
            .Select(key => TeamKind.Quests[account, key[1] - '0']).Where(static team => team.Front.Count > 0)
            .Select(static team => string.Join(' ', team.Front.SelectMany((unit, place) =>
                team.Supporters[place] < 0 ? [unit] : new[] { unit, -team.Supporters[place] }))));
    }

    [Fact]
    public void A_look_at_an_empty_company_changes_nothing_and_whoever_joins_one_brings_their_supporter()
    {
        OpenTeams([Figure, Latch]);
        Player.Press("Tab_2");
        Expect([Figure, Latch, -Umbrit]);
        // Nobody can set out with an empty company, or stand at home.
        Assert.Equal((2, 0), (Account.teamCurrent, Stored.teamCurrent));
        Assert.Equal([Known(Figure), Latch], LobbyPlace.Team);
        IReadOnlyList<int> listed = List.Ids;
        Player.Press(Card(Latch));
        Expect([Figure, Latch, -Umbrit], [Latch, -Umbrit]);
        // Nobody moves under the player's hand.
        Assert.Equal(listed, List.Ids);
        Assert.Equal(2, Stored.teamCurrent);

        // Whoever is replaced takes theirs away.
        Player.Press(Place(0, "front"));
        Player.Press(Card(Napkin));
        Expect([Figure, Latch, -Umbrit], [Napkin]);
    }

    /// <summary>Whoever joins a company brings their supporter, while the places of an arena team keep theirs.</summary>
    [Theory]
    [InlineData("quests", Latch, Umbrit)]
    [InlineData("arena", Stook, Napkin)]
    public void The_list_for_a_place_tells_the_values_that_somebody_has_there(string word, int chosen, int behind)
    {
        OpenTeams([Figure]);
        TeamKind kind = TeamKind.All.Find(kind => kind.Word == word)!;
        if (kind != TeamKind.Quests)
            Companions.Put(kind, ShownUnit.Own(Known(Figure))!, 0);
        Companions.Put(kind, ShownUnit.Own(Napkin)!, TeamArrangement.Behind);
        Player.WaitUntil("the server to know the companies", static () => !TeamCommits.IsWaiting);
        SelectListPage.Open(Purposes.Place(kind, 0));
        SelectListPage list = UIFrameManager.GetPage<SelectListPage>()!;
        list.Choose(chosen);
        Player.Step();
        long[] promised = [.. list.Object.GetAllBelow<ChangeRow>().Select(static row => row.Then!.Value)];
        Player.Press("act");
        Player.WaitUntil("the server to know the companies", static () => !TeamCommits.IsWaiting);
        Assert.Equal((chosen, behind), (kind[Stored, 0][0], kind[Stored, 0][TeamArrangement.Behind]));
        ShownUnit who = ShownUnit.Own(chosen)! with { Teams = kind };
        Assert.Equal(promised, Abilities.Basic.Select(entry => (long)who.InBattle(entry.Value)));
    }

    [Fact]
    public void Nobody_leaves_other_companies_or_whom_they_support_there_without_a_question()
    {
        OpenTeams([Latch, Shingle], [Latch, Napkin], [Shingle]);
        int[][] before = [[Latch, -Umbrit, Shingle], [Latch, -Umbrit, Napkin], [Shingle]];
        // The supporter comes forward, and the other one would leave the second company.
        Player.Press(Place(0, "front"));
        Player.Press(Card(Umbrit));
        Answer("no");
        Expect(before);

        // The third company would be empty.
        Player.Press(Place(1, "front"));
        Player.Press(Place(0, "behind"));
        Player.Press(Card(Shingle));
        Answer("ok");
        Expect(before);

        // In another company, no place is chosen yet.
        Player.Press("Tab_2");
        Player.Press(Place(0, "behind"));
        Player.Press(Card(Umbrit));
        Answer("no");
        Expect(before);
        Player.Press(Card(Umbrit));
        Answer("yes");
        Expect([Latch, Shingle, -Umbrit], [Latch, Napkin], [Shingle, -Umbrit]);
    }

    [Fact]
    public void Nobody_on_an_errand_stands_behind_a_companion()
    {
        OpenTeams([Figure, Latch]);
        Give(static account => account.GetUnitObjByID(Napkin)!.expedition = true);
        Player.Press(Place(0, "behind"));
        Player.Press(Card(Napkin));
        Answer("ok");
        Expect([Figure, Latch, -Umbrit]);
    }

    /// <summary>Whatever the player does, client and server agree, and only those who are concerned lose somebody.</summary>
    [Theory]
    [InlineData("quests", 1)]
    [InlineData("quests", 2)]
    [InlineData("suppression", 3)]
    public void Any_changes_leave_the_pairs_of_others_alone(string word, int seed)
    {
        OpenTeams([Figure, Latch, Shingle], [Latch, Napkin]);
        TeamKind kind = TeamKind.All.Find(kind => kind.Word == word)!;
        Random dice = new(seed);
        for (int step = 0; step < 60; step++)
        {
            Dictionary<int, int> before = Pairs(Account);
            TeamArrangement team = kind[Account, UserDataObject.Selected];
            UnitObject unit = Account.units![dice.Next(Account.units.Count)];
            int place = RandomPlace(), from = RandomPlace(), what = dice.Next(4);
            string done = $"Step {step}: {what}, {unit.id} to {place} or from {from} in "
                + $"{string.Join(',', team.Front)} {string.Join(',', team.Supporters)}";
            if (what == 0)
                TeamCommits.Select(kind, dice.Next(4));
            else if (what == 1)
                Companions.Put(kind, ShownUnit.Of(unit)!, place);
            else if (what == 2)
                Companions.Swap(kind, from, place);
            else
                Companions.TakeOut(kind, place);
            Player.Wait(0.3f);
            if ((SceneObject.Find("yes") ?? SceneObject.Find("ok"))?.Get<Button>() is { } answer)
            {
                answer.Click();
                Player.Wait(0.5f);
            }
            Player.WaitUntil("the server to know the companies", static () => !TeamCommits.IsWaiting);
            Dictionary<int, int> after = Pairs(Account);
            Assert.True(after.OrderBy(static pair => pair.Key).SequenceEqual(Pairs(Stored).OrderBy(static pair => pair.Key)), done);
            Assert.True(Written(Account) == Written(Stored), done);
            Assert.DoesNotContain(after.Values, behind => kind.TeamsWith(Account, behind).Count > 0);
            if (what == 0 || (what == 1 && place < TeamArrangement.Behind && team.PlaceOf(unit.id) < 0))
                Assert.All(before, pair => Assert.True(pair.Value == unit.id || after.GetValueOrDefault(pair.Key) == pair.Value, done));
        }

        int RandomPlace() => dice.Next(5) + TeamArrangement.Behind * dice.Next(2);

        Dictionary<int, int> Pairs(UserDataObject account) => kind.Links!(account).Pairs.ToDictionary();

        string Written(UserDataObject account) => Shared.Json.Write(
            kind.Read(account).Teams!.Where(static team => team.Value is { Count: > 0 }).OrderBy(static team => team.Key));
    }
}
