using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Tests.Engine.Interface;

public class GamePadTests : EngineTest
{
    private readonly GamePad pad = new();
    private double now;

    /// <summary>The keys that go down when the pad is held like this.</summary>
    private Key[] Hold(Vector2 left, Vector2 right = default, params PadButton[] buttons)
    {
        pad.Tell(buttons, left, right, now);
        Frames();
        return [.. Enum.GetValues<Key>().Where(Keys.WentDown)];
    }

    [Fact]
    public void A_pad_does_what_the_keys_do()
    {
        (PadButton Button, Key[] Keys)[] meant =
        [
            (PadButton.CrossLeft, [Key.Left]), (PadButton.Lower, [Key.Enter]), (PadButton.Right, [Key.Escape]), (PadButton.Menu, [Key.Escape]),
            (PadButton.RightShoulder, [Key.Tab]), (PadButton.LeftShoulder, [Key.Tab, Key.LeftShift]), (PadButton.Home, []),
        ];
        foreach ((PadButton button, Key[] keys) in meant)
        {
            Assert.Equal(keys, Hold(default, default, button));
            Assert.Equal(button == PadButton.LeftShoulder, Keys.Shift);
            Assert.Empty(Hold(default));
            Assert.DoesNotContain(Enum.GetValues<Key>(), Keys.IsDown);
        }
    }

    [Fact]
    public void A_stick_means_one_direction_and_does_not_tremble()
    {
        Assert.Empty(Hold(new Vector2(0.3f, 0.2f)));
        Assert.Equal([Key.Up], Hold(new Vector2(0.6f, 0.7f), new Vector2(-0.9f, 0)).Where(static key => key != Key.A));
        Assert.True(Keys.IsDown(Key.A));
        Assert.Empty(Hold(new Vector2(0, 0.4f)));
        Assert.True(Keys.IsDown(Key.Up) && !Keys.IsDown(Key.A));
        Hold(new Vector2(0, 0.2f));
        Assert.False(Keys.IsDown(Key.Up));
    }

    [Fact]
    public void A_held_direction_goes_on_through_a_list()
    {
        Scenes.Active.Add(new Panel
        {
            Children = { Enumerable.Range(0, 4).Select(static i => new Button { Name = $"{i}", Width = 80, Height = 40, Position = new Vector2(0, -50 * i), Clicked = static () => { } }) },
        });
        List<string?> places = [];
        for (; now < 0.75; now += 0.1)
        {
            Hold(-Vector2.UnitY);
            places.Add(KeyFocus.Current?.Name);
        }
        Assert.Equal(["0", "0", "0", "0", "1", "1", "2", "2"], places);
    }
}
