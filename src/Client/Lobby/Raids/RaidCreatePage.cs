namespace Vellmarch.Client.Lobby.Raids;

/// <summary>Creates a room: the player chooses the hill, writes a short description, and then waits inside.</summary>
public sealed class RaidCreatePage : UIFramePage
{
    private const int LongestWords = 40;

    private HillsView bossList = null!;
    private RaidBossSheet choosedBoss = null!;
    private InputField Description = null!;

    public override string URL => "/raidcreatepage/";

    public override string positionURL => RaidPage.Address;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        StartRoutine(nameof(OpeningBossList), OpeningBossList());
    }

    /// <summary>The hills may not have come before the player looked elsewhere.</summary>
    public override void CatchUp()
    {
        if (bossList.Current is null)
            StartRoutine(nameof(OpeningBossList), OpeningBossList());
    }

    public void Show(IReadOnlyList<RaidHill> hills)
    {
        bossList.Show(hills);
        choosedBoss.SetShown(hills.Count > 0);
    }

    private IEnumerator OpeningBossList() => RaidHill.Fetch(Show);

    private void CreateRoom()
    {
        ButtonSFX.Open();
        if (bossList.Current is { } hill && hill.HasOil())
            StartOnce("create", RaidRoom.Create(hill, Description.Value, RaidWaitingPage.Open));
    }

    protected override void Build()
    {
        Depth = 20;
        Children.Add(bossList = new HillsView { Position = new Vector2(ListAndSheet.ListX, 0), Changed = ShowChoice });
        Children.Add(choosedBoss = new RaidBossSheet(
            Description = new InputField
            {
                Name = "description", Hint = Caption.Get("EnterDescript"), CharacterLimit = LongestWords, Width = RaidBossSheet.Inside,
                Position = new Vector2(0, -112),
            },
            new GoldButton
            {
                Name = "create", Caption = "Raid_create", Icon = "DoorOpen", Width = RaidBossSheet.Inside,
                Position = new Vector2(0, SectionPage.Frame.FootLine), Clicked = CreateRoom,
            }));
    }

    private void ShowChoice()
    {
        if (bossList.Current is { } hill)
            choosedBoss.Show(hill, isHost: true);
    }
}
