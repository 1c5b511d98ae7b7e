namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The open rooms for a hill. The gold key enters the chosen room, or finds one by itself.</summary>
public sealed class RaidSearchPage : UIFramePage
{
    private const float Gap = 6;

    private Chooser<OpenRoom, RaidCard> raidList = null!;
    private RaidBossSheet boss = null!;
    private Label about = null!;
    private GoldButton join = null!;

    public override string URL => "/raidsearchpage/";

    /// <param name="chosen">The position of the hill whose rooms are listed.</param>
    public void Show(IReadOnlyList<RaidHill> hills, int chosen, IReadOnlyList<OpenRoom> rooms)
    {
        raidList.Head.Kinds = new ChoiceRow<SignChip>([.. hills.Select(static (hill, i) => new SignChip
        {
            Name = $"hill {i}", Sign = $"icon.Numeric{i + 1}Circle", Text = hill.Name, Value = hill.Quest.id,
        })])
        {
            Name = "hills", Current = chosen,
        };
        boss.Show(hills[chosen]);
        raidList.Records = rooms;
        ShowChoice();
    }

    protected override void Build()
    {
        Depth = 20;
        Children.Add(raidList = new(
            SectionPage.Frame, new(RaidCard.CardWidth, RaidCard.CardHeight + Gap), static press => new RaidCard { Clicked = press },
            static (card, room, isChosen) => card.Setup(room, isChosen))
        {
            Name = "rooms", NameOf = static room => $"{room.Number} {room.About} {room.Host.Name}", Changed = ShowChoice,
            Position = new Vector2(ListAndSheet.ListX, 0), List = { Empty = { Caption = "Raid_noRooms" } },
        });
        raidList.Head.Offer(order: false, filter: true);
        raidList.Head.Filter.Icon = "Refresh";
        Children.Add(boss = new RaidBossSheet(
            about = new Label
            {
                Name = "about", Style = Lettering.Body.At(16), ReadsMarks = false, Width = RaidBossSheet.Inside, Height = 52, Wraps = true,
                MaxLines = 2, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -108),
            },
            join = new GoldButton
            {
                Name = "join", Width = RaidBossSheet.Inside, Position = new Vector2(0, SectionPage.Frame.FootLine),
            }));
    }

    private void ShowChoice()
    {
        OpenRoom? room = raidList.Current;
        about.Text = room?.About ?? Caption.Get("Raid_four");
        (join.Text, join.Icon) =
            room is null ? (Caption.Get("Raid_joinAny"), "AccountMultiplePlus") : (Caption.Get("Raid_join", room.Number), "DoorOpen");
        join.Enabled = room?.IsFull != true;
    }
}
