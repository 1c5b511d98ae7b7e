using System.Text.Json.Nodes;
using Vellmarch.Client.Tools.Stages;
using Vellmarch.Skin.Land;

namespace Vellmarch.Tests.Client.Tools;

public sealed class StageDraftTests
{
    private static StageDraft Make(int width = 3, int depth = 2) => new(StageDraft.New(1, "Quest", "Village", width, depth, 4, 5));

    /// <summary>Growing at a corner adds a column; rows before the first one move everything.</summary>
    [Theory]
    [InlineData(0, 0, true, 4, 2, 2, 1)]
    [InlineData(2, 0, true, 4, 2, 1, 1)]
    [InlineData(1, 0, true, 3, 3, 1, 2)]
    [InlineData(1, 1, true, 3, 3, 1, 1)]
    [InlineData(0, 1, false, 2, 2, 0, 1)]
    [InlineData(1, 0, false, 3, 1, 1, 0)]
    public void A_map_grows_and_shrinks_at_its_edges(int x, int z, bool grows, int width, int depth, int unitX, int unitZ)
    {
        StageDraft draft = Make();
        draft.Raise(1, 1, 2);
        draft.PutUnit(1, 1, Side.Foe, 3000);
        Assert.True(draft.Resize(x, z, grows));
        Assert.Equal((width, depth, 3), (draft.Width, draft.Depth, draft.HeightAt(unitX, unitZ)));
        Assert.Equal(Side.Foe, draft.UnitAt(unitX, unitZ)?.Side);
        draft.Undo();
        Assert.Equal((3, 2, 3), (draft.Width, draft.Depth, draft.HeightAt(1, 1)));
    }

    [Fact]
    public void A_map_gets_a_size_at_once_and_turned_numbers_are_one_step()
    {
        StageDraft draft = Make();
        draft.Raise(1, 1, 2);
        draft.PutUnit(2, 1, Side.Foe, 3000);
        Assert.Equal((true, false), (draft.IsUsedBeyond(2, 9), draft.IsUsedBeyond(3, 2)));
        draft.Resize(2, 9);
        Assert.Equal((2, 9, 3, 1), (draft.Width, draft.Depth, draft.HeightAt(1, 1), draft.HeightAt(1, 8)));
        Assert.Empty(draft.Quest.enemys!);
        for (int cost = 6; cost < 9; cost++)
            draft.Set("cost", cost);
        draft.Undo();
        Assert.Equal((9, 5), (draft.Depth, draft.Quest.cost));
        draft.Redo();
        Assert.Equal(8, draft.Quest.cost);
    }

    /// <summary>The limit of turns also stands among the goals, and cells to hold move with the ground.</summary>
    [Fact]
    public void Goals_follow_the_turns_and_the_ground()
    {
        StageDraft draft = Make();
        draft.Set("conditionTypes", new JsonArray(0, 4));
        draft.Set("conditions", JsonNode.Parse("""[{"list":[12]},{"list":[0,1,2,1]}]""")!);
        draft.SetTurns(20);
        Assert.True(draft.Resize(0, 1, grows: true));
        Assert.Equal(20, draft.Quest.MaxTurn);
        Assert.Equal([20], draft.Quest.conditions![0].list);
        Assert.Equal([1, 1, 3, 1], draft.Quest.conditions[1].list);
        Assert.True(draft.Resize(3, 0, grows: false));
        Assert.Equal([1, 1, 2, 1], draft.Quest.conditions![1].list);
    }

    [Fact]
    public void A_name_is_undone_like_all_else_and_goals_with_a_number_of_their_own_keep_it()
    {
        StageDraft draft = Make();
        draft.Set("conditionTypes", new JsonArray(0, 5));
        draft.Set("conditions", JsonNode.Parse("""[{"list":[12]},{"list":[7]}]""")!);
        draft.SetTurns(13);
        foreach (string title in (string[])["F", "Fo", "For"])
            draft.Rename(title);
        Assert.Equal([13, 7], draft.Quest.conditions!.Select(static goal => goal.list![0]));
        draft.Undo();
        Assert.Equal(("", 13), (draft.Title, draft.Quest.MaxTurn));
    }

    [Fact]
    public void Nothing_shrinks_away_and_nothing_grows_in_the_middle()
    {
        Assert.False(Make(1, 1).Resize(0, 0, grows: false));
        StageDraft draft = Make(3, 3);
        draft.PutUnit(0, 1, Side.Foe, 3000);
        Assert.False(draft.Resize(1, 1, grows: true));
        Assert.Equal((true, false), (draft.IsRowUsed(0, 1), draft.IsRowUsed(1, 1)));
    }

    [Fact]
    public void The_same_key_puts_a_unit_down_and_takes_it_away_again()
    {
        StageDraft draft = Make();
        draft.PutUnit(0, 0, Side.Foe, 3000);
        draft.PutUnit(0, 0, Side.Ours, 0);
        Assert.Equal((Side.Ours, UnitSlot.TeamMember), (draft.UnitAt(0, 0)!.Value.Side, draft.Quest.allies![0].id));
        draft.PutUnit(0, 0, Side.Ours, 0);
        Assert.Null(draft.UnitAt(0, 0));
        draft.Raise(0, 0, -1);
        draft.PutUnit(0, 0, Side.Guest, 0);
        Assert.Null(draft.UnitAt(0, 0));
        draft.Raise(0, 0, -1);
        Assert.Equal(0, draft.HeightAt(0, 0));
    }

    /// <summary>The first thing stays in the grid until it is turned, so that plain stages keep their plain form.</summary>
    [Fact]
    public void Things_on_a_cell_can_be_turned_blocked_and_exchanged()
    {
        StageDraft draft = Make();
        draft.AddThing(1, 0, (int)Thing.Tree);
        Assert.Equal((51, 0), (draft.ElementAt(1, 0), draft.ThingsAt(1, 0).Count));
        draft.AddThing(1, 0, (int)Thing.Flowers);
        draft.TurnThing(1, 0, 0);
        Assert.Equal([(51, 7, 1), (3, 6, 0)], draft.Quest.map_decors!.Select(static thing => (thing.id, thing.dir, thing.block)));
        draft.Block(1, 0, closes: false);
        draft.ExchangeThing(1, 0, 1, (int)Thing.Rock);
        draft.RemoveThing(1, 0, 0);
        Assert.Equal([(52, 1)], draft.Quest.map_decors!.Select(static thing => (thing.id, thing.block)));
        foreach (bool isTurned in (bool[])[false, true])
        {
            draft.AddThing(2, 1, (int)Thing.Tree);
            if (isTurned)
                draft.TurnThing(2, 1, 0);
            draft.SetElement(2, 1, 0);
            Assert.Equal((0, 0), (draft.ElementAt(2, 1), draft.ThingsAt(2, 1).Count));
        }
        draft.AddTile(2, 0, (int)Thing.Planks);
        draft.AddTile(2, 0, (int)Thing.Rug);
        Assert.Equal((int)Thing.Planks, Assert.Single(draft.Quest.replace_tiles!).id);
    }
}
