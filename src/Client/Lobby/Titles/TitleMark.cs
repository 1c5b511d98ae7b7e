namespace Vellmarch.Client.Lobby.Titles;

/// <summary>A mark on keys that lead to the titles, visible while a title waits to be claimed.</summary>
public sealed class TitleMark : Widget
{
    private readonly Sprite mark;

    public TitleMark()
    {
        (Name, Width, Height) = ("title waits", 20, 20);
        Children.Add(mark = new Sprite { Name = "news", SpriteName = "badge.count", Width = 20, Height = 20 });
        Parts.Add(new Follows(Topic.Account, Check));
    }

    private void Check() =>
        mark.SetShown(ClientData.instance.userData?.titleStatus?
            .Exists(static title => title.status == AchievementTitleStatusType.DoneButNotReceived) == true);
}
