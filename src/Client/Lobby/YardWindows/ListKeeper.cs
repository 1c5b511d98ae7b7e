using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>Whoever keeps a list stands behind its window, with their name, so that none of it is covered.</summary>
public sealed class ListKeeper : Widget
{
    /// <summary>Those who explain the lists at the first visit, here and on the pages of the lobby.</summary>
    public const int Latch = 2000, Pell = 2008, Napkin = 2036;

    /// <summary>How far a window gives way to its keeper.</summary>
    public const float Aside = 108;

    private const float FromWindow = 100, High = 350;

    /// <summary>How far and how long a keeper slides in.</summary>
    private const float SlideWay = 100, SlideTime = 0.5f;

    private readonly Portraits picture = new() { Name = "keeper", Width = 400, Height = High };
    private readonly Ribbon name = new() { Name = "name", Width = 196, Height = 34, Position = new Vector2(-14, 14 - High / 2) };

    public ListKeeper(Panel window)
    {
        (Name, Width, Height) = ("beside the list", 0, High);
        Parts.Add(new Anchor { To = window, Left = new Edge(0, -FromWindow), Bottom = new Edge(0, 4) });
        Children.Add([picture, name]);
    }

    public void SlideIn(int keeper)
    {
        picture.SetupPortraits(keeper);
        name.Text = Caption.GetUnitName(keeper);
        (picture.Alpha, picture.Position) = (0, new Vector2(-SlideWay, 0));
        picture.FadeTo(1, SlideTime).With(Ease.InOutSine);
        picture.MoveTo(0, 0, SlideTime).With(Ease.InOutSine);
        this.Show();
    }
}
