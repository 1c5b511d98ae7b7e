namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>A window of the yard, with its title and the button that closes it.</summary>
public abstract class YardWindow : LobbyPanel
{
    protected const float HeadHeight = 84, BarRoom = 18, Border = 38;

    /// <summary>The layer of these windows: new units and the contents of boxes are shown in front of them.</summary>
    private const int BehindReveals = -30;

    private readonly LacquerPanel ground = new();

    protected Label Title { get; private set; } = null!;

    /// <summary>The line of the title, for tabs and buttons. Positions count from its middle.</summary>
    protected Widget Head { get; private set; } = null!;

    /// <summary>Opens the window in front of the others.</summary>
    public override void OnOpen(string[] param)
    {
        Object.Order = int.MaxValue;
        base.OnOpen(param);
    }

    /// <param name="title">The caption of the title; null where the window sets its text.</param>
    /// <param name="inside">The width of its contents.</param>
    protected Panel MakeWindow(string name, string? title, float inside, float height, params ReadOnlySpan<Widget> parts)
    {
        Depth = BehindReveals;
        (ground.Name, ground.Width, ground.Height) = (name, inside + 2 * Border, height);
        ground.Children.Add(Head = new Widget
        {
            Name = "head", Size = Vector2.Zero, Parts = { new Anchor { To = ground, Top = new Edge(1, -48) } },
            Children =
            {
                (Title = new Label
                {
                    Name = "title", Caption = title, Style = Lettering.PageTitle.At(30), Pivot = Pivot.Left,
                    Position = new Vector2(-inside / 2, 0),
                }),
                new RoundButton { Name = "close", Icon = "CloseThick", Position = new Vector2(inside / 2 - 24, 0), Clicked = Leave },
            },
        });
        foreach (Widget part in parts)
            ground.Children.Add(part);
        return ground;
    }

    /// <summary>Makes the ground with somebody who keeps the list, and lets the window give way to them.</summary>
    protected Widget MakeGround(out ListKeeper keeper)
    {
        Widget ground = base.MakeGround();
        ground.Children.Add(keeper = new ListKeeper(Window));
        Window.Position = new Vector2(ListKeeper.Aside, 0);
        return ground;
    }

    /// <summary>Called by the button that closes the window.</summary>
    protected virtual void Leave() => Cancel();

    /// <summary>Lets a list fill the window below the title.</summary>
    /// <param name="above">The height of what lies between the title and the list.</param>
    /// <param name="below">The height of what lies below the list.</param>
    protected Anchor Fill(float above = 0, float below = 26) =>
        new() { To = ground, Top = new Edge(1, -HeadHeight - above), Bottom = new Edge(0, below) };
}
