namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// The player's teams of a kind. The player presses a place and then a unit for it, or drags a unit there. Every change counts at once.
/// </summary>
public sealed partial class EditTeamPage : CloseUpPage
{
    /// <summary>The kinds of teams that share the page, so that the player can switch between them.</summary>
    private static readonly TeamKind[][] Together =
        [[TeamKind.Arena, TeamKind.ArenaDefence], [TeamKind.GuildDungeon, TeamKind.GuildWar]];

    public EditTeamPage() => Parts.Add(new Follows(Topic.Account | Topic.Teams, Follow));

    public override string URL => "/editteampage/";

    protected override string Lesson => "OpenTeams";

    private TeamArrangement Team => row.Kind[ClientData.instance.userData, UserDataObject.Selected];

    /// <summary>Opens the page for a kind of teams.</summary>
    /// <param name="place">The place to fill; <see cref="TeamArrangement.Nowhere"/> to let the player choose one.</param>
    /// <param name="back">Called when the player goes back from the page to where they have come from.</param>
    public static void Open(TeamKind kind, int place = TeamArrangement.Nowhere, Action? back = null)
    {
        if (UIFrameManager.GetPage<EditTeamPage>() is not { } page)
            return;
        UIFrameManager.Free(page);
        (page.row.Kind, page.Back) = (kind, back);
        page.units.Head.Search.Value = "";
        UIFrameManager.GoURL(page.URL);
        page.ChoosePlace(place);
    }

    protected override Action Bookmark()
    {
        (TeamKind kind, int place, Action? back) = (row.Kind, row.Chosen, Back);
        return () => Open(kind, place, back);
    }

    protected override void GoBack()
    {
        base.GoBack();
        Back?.Invoke();
    }

    public override void OnOpen(string[] param)
    {
        TeamKind kind = row.Kind;
        TeamKind[] choice = Array.Find(Together, group => group.Contains(kind)) ?? [];
        for (int i = 0; i < kinds.Choices.Count; i++)
            kinds.SetState(i, isOpen: true, isShown: choice.Contains(TeamKind.All[i]));
        kinds.Current = TeamKind.All.IndexOf(kind);
        Show(kind);
        base.OnOpen(param);
        if (kind == TeamKind.GuildDungeon || kind == TeamKind.GuildWar)
            Stories.Lessons.Teacher.Explain("knights_teammates", this);
    }

    /// <summary>Selects a place. A second press on it cancels the selection.</summary>
    public void ChoosePlace(int place)
    {
        row.Chosen = place == row.Chosen && !Pointer.IsSecondClick ? TeamArrangement.Nowhere : place;
        ShowChoice();
    }

    /// <summary>Tells whose place the next unit takes. Nobody can stand behind an empty place.</summary>
    private void ShowChoice()
    {
        int front = row.Chosen >= TeamArrangement.Behind ? Team[row.Chosen - TeamArrangement.Behind] : TeamArrangement.Nobody;
        if (row.Chosen >= TeamArrangement.Behind && front < 0)
            row.Chosen = TeamArrangement.Nowhere;
        units.Head.Title = row.Chosen < 0 ? Caption.Get("Team_hint")
            : front < 0 ? Caption.Get("Team_forPlace", $"{row.Chosen + 1}")
            : Caption.Get("Team_forBehind", Caption.GetUnitName(front));
        takeOut.Enabled = row.IsFree && Team[row.Chosen] >= 0;
    }

    private void Follow()
    {
        units.List.InPlace(units.Reload);
        ShowChoice();
    }

    private void Show(TeamKind kind)
    {
        bool hasChoice = Array.Exists(Together, group => group.Contains(kind));
        Head.Note = kind == TeamKind.Quests || hasChoice ? "" : Caption.Get($"Teams_{kind.Word}");
        (row.Kind, units.Teams) = (kind, kind);
        teams.Count = row.TeamCount;
        teams.Show(ClientData.instance.userData is { } account ? kind.Read(account).Current : 0);
        ShowTeam();
        units.Reload();
    }

    /// <summary>Begins with a team that is shown: no place is selected, and somebody greets the player, unless a lesson speaks.</summary>
    private void ShowTeam()
    {
        ChoosePlace(TeamArrangement.Nowhere);
        greeting.Greet(Stories.Lessons.Teacher.HasLesson(Lesson) ? [] : Team.Front);
    }

    private void TakeOut()
    {
        ButtonSFX.Ok();
        Companions.TakeOut(row.Kind, row.Chosen, () => ChoosePlace(TeamArrangement.Nowhere));
    }

    /// <summary>
    /// Puts a unit on the selected place. If there is none, a member selects its own place, and any other unit joins the team.
    /// </summary>
    private void Press(ShownUnit who)
    {
        int place = row.Chosen >= 0 ? row.Chosen : Team.PlaceOf(who.Id);
        if (row.Chosen < 0 && place >= 0)
        {
            ChoosePlace(place);
            return;
        }
        if (place < 0)
            place = Team.FreePlace;
        if (!row.IsFree || place < 0)
        {
            ButtonSFX.Cancel();
            Notice.Show(Caption.Get(row.IsFree ? "Team_full" : "Team_held"));
            return;
        }
        ButtonSFX.Ok();
        Companions.Put(row.Kind, who, place, () => ChoosePlace(TeamArrangement.Nowhere));
    }
}
