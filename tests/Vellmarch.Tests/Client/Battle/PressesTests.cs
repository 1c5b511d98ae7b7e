/*
 * Feeds key taps and clicks to a Presses object through simulated frames and checks which of them
 * still count later. Press taps one key, runs frames and lets the object listen ahead; Recalled
 * then runs more frames and gathers the keys it reports. The tests change the object's state
 * between the two, so the order of calls is what they check.
 */
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Tests.Client.Battle;

/// <summary>When a press counts that came too early, or for something else.</summary>
public class PressesTests : ClientTest
{
    private readonly Presses presses;
    private bool isAuto;

    /// <summary>
    /// The lambda reads the field at each call, so a test can switch isAuto after construction.
    /// </summary>
    public PressesTests() => presses = new Presses(() => isAuto);

    [Fact]
    public void Keys_that_are_pressed_on_the_way_count_one_by_one_after_it()
    {
        presses.IsOnTheWay = true;
        Press(Key.Digit1);
        Press(Key.Enter);
        presses.IsOnTheWay = false;
        Assert.Equal([Key.Digit1, Key.Enter], Recalled());
    }

    [Fact]
    public void What_is_pressed_while_a_turn_is_announced_waits_for_the_player_and_not_for_the_computer()
    {
        presses.Expect(isOwnTurn: true);
        Press(Key.Digit1);
        presses.Begin(turn: 1);
        Assert.Equal([Key.Digit1], Recalled());

        presses.Expect(isOwnTurn: true);
        Press(Key.Digit1);
        // The flag is down again before Begin, so the key has to be dropped while listening, not
        // when it is recalled.
        isAuto = true;
        Frames();
        presses.ListenAhead();
        isAuto = false;
        presses.Begin(turn: 2);
        Assert.Empty(Recalled());
    }

    [Fact]
    public void A_click_counts_once_and_not_at_all_if_a_story_came_in_between()
    {
        Point cell = new(2, 3);
        presses.NoteClick(cell, cell);
        Assert.Null(presses.TakeClick());
        Frames();
        Assert.Equal((cell, null), (presses.TakeClick(), presses.TakeClick()));
        presses.NoteClick(cell, cell);
        presses.Hold();
        Frames();
        Assert.Null(presses.TakeClick());
        Assert.False(presses.HasSeenField);
        Frames(11);
        Assert.True(presses.HasSeenField);
    }

    private void Press(Key key)
    {
        Keys.Tap(key);
        Frames();
        presses.ListenAhead();
    }

    /// <summary>The keys that count in the next frames.</summary>
    private List<Key> Recalled()
    {
        List<Key> counted = [];
        // Two keys at most are expected, so the rounds left over would show a key that counts
        // twice.
        for (int i = 0; i < 4; i++)
        {
            Frames();
            Assert.Null(presses.Recall());
            counted.AddRange(Enum.GetValues<Key>().Where(presses.WentDown));
        }
        return counted;
    }
}
