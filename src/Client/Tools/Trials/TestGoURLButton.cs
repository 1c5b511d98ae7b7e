namespace Vellmarch.Client.Tools.Trials;

/// <summary>Opens and closes the page of any address, at first that of <see cref="TestPage"/>.</summary>
public sealed class TestGoURLButton : Widget
{
    public TestGoURLButton()
    {
        UIFrameManager.GetOrAddPage<TestPage>();
        Position = new Vector2(0, 200);
        Children.Add(
        [
            Input = new InputField { Name = "address", Value = "/testpage/Hello" },
            new TealButton { Name = "go", Text = "Go", Clicked = Go, Width = 140, Position = new Vector2(-80, -50) },
            new TealButton { Name = "close", Text = "Close", Clicked = Close, Width = 140, Position = new Vector2(80, -50) },
        ]);
    }

    public InputField Input { get; }

    public void Go() => UIFrameManager.GoURL(Input.Value);

    public void Close() => UIFrameManager.CloseURL(Input.Value);
}
