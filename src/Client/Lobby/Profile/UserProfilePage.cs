using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Settings;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Titles;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>The profile of a player. On their own profile, players can change each part where it stands.</summary>
public sealed partial class UserProfilePage : CloseUpPage
{
    public const string Address = "/userprofilepage/";

    private AvatarObject? avatarObject;
    private UserDataObject? userDataObject;
    private string? owner;
    private bool isEditMode = true, isIntroEditing;
    private string originIntroString = "", inviteCode = "";

    /// <summary>What the player had written about themselves, and not kept, when they left the page.</summary>
    private string draft = "";

    /// <summary>The friends of the shown player, without the one who looks at the profile and may become a friend there.</summary>
    private int otherFriends;

    /// <summary>The player whom a letter has reached since the page opened. A second one would be refused until they answer.</summary>
    private string? asked;

    public override string URL => Address;

    private bool IsFriend => OtherPlayers.RelationTo(owner) == Relation.Friend;

    /// <param name="param">The player's id follows the page's name; without one the player's own profile opens.</param>
    public override void OnOpen(string[] param)
    {
        string player = param.ElementAtOrDefault(2) ?? "";
        isEditMode = OtherPlayers.RelationTo(player) == Relation.Self || player == "";
        (avatarObject, asked) = (null, null);
        owner = isEditMode ? ClientData.instance.userData?.UID : player;
        StartRoutine(nameof(Setup), Setup());
        base.OnOpen(param);
    }

    public override void CatchUp()
    {
        // The player may have gone on before everything was there.
        if (!profileBase.Object.Active)
            StartRoutine(nameof(Setup), Setup());
    }

    public override void OnClose()
    {
        if (isEditMode)
            draft = isIntroEditing ? introLabelInput.Value : "";
        (avatarObject, userDataObject, isIntroEditing) = (null, null, false);
        base.OnClose();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (isEditMode && introLabelInput.HasFocus && !isIntroEditing)
            EditIntroduction();
    }

    private IEnumerator Setup()
    {
        profileBase.Hide();
        scene.Show(isEditMode ? ClientData.instance.AvatarData : null);
        yield return CoroutineHub.AtOnce(
            Profiles.Fetch(owner, found => avatarObject = found), isEditMode ? FetchInviteCode() : GetUserDataForSns(owner ?? ""));
        if (isEditMode && avatarObject is not null)
        {
            ClientData.instance.AvatarData = avatarObject;
            userDataObject = ClientData.instance.userData;
        }
        if (avatarObject is null || userDataObject is null)
        {
            Close();
            yield break;
        }
        Show(avatarObject, userDataObject);
        profileBase.Show();
    }

    private IEnumerator GetUserDataForSns(string uid)
    {
        Reply<List<UserDataObject>> reply = new();
        yield return Server.Do(new FetchUserData().About([uid]), reply);
        userDataObject = reply.Value?.FirstOrDefault();
        // Cards read the weapons of other players from this cache, also those in the list behind this page.
        if (userDataObject is not null)
            ClientData.Players.FetchUserDataCache = [userDataObject, .. ClientData.Players.FetchUserDataCache ?? []];
    }

    /// <summary>Fetches the code for inviting friends. It never changes, so it is fetched only once.</summary>
    private IEnumerator FetchInviteCode()
    {
        if (inviteCode != "" || ClientData.GetMasterData()?.canUseInvitation != true)
            yield break;
        Reply<string> reply = new();
        yield return Server.AskQuietly(new GetInviteCode(), reply);
        inviteCode = reply.Value ?? "";
    }

    /// <summary>Shows what has changed: the player's own figure and account, or what has become of the friendship.</summary>
    private void ShowNews()
    {
        if (!isEditMode)
            ShowRelation();
        else if (avatarObject is not null && ClientData.instance is { AvatarData: { } figure, userData: { } account })
            Show(avatarObject = figure, account);
    }

    private void Show(AvatarObject profile, UserDataObject account)
    {
        scene.Show(profile);
        userIcon.Fill(Shown(account.units?.Find(static unit => UnitDataObject.IsMyMainUnit(unit.id)) ?? account.GetLeader()));
        (userNameLabel.Text, userIDLabel.Text) = (profile.name ?? "", profile.publicID ?? "");
        // Neighbours whom the server plays have no number by which they could be found.
        numberRow.SetShown(userIDLabel.Text.All(char.IsAsciiDigit));
        userTitleLabel.SetShown(profile.titleID >= 0);
        userTitleLabel.Text = profile.titleID < 0 ? "" : Caption.GetAchievementTitleName(profile.titleID);
        knightsNameLabel.Text = profile.guildName is { Length: > 0 } guild ? guild : Caption.Get("SnsUserProfile_NoKnight");
        // The own account hears of new friends at once, the figure only when it is read again.
        int friends = isEditMode ? account.friends?.Count ?? 0 : profile.friendsAmount;
        otherFriends = friends - (IsFriend ? 1 : 0);
        int[] amounts = [profile.unitsAmount, profile.titleAmount, friends, profile.weaponsAmount];
        for (int i = 0; i < amounts.Length; i++)
            counts[i].Text = Written(amounts[i]);
        ShownUnit? lent = Shown(account.GetUnitObjByID(profile.supportFriendUnit) ?? account.GetLeader());
        supportUnit.Show(lent);
        supportName.Text = lent?.Name ?? Caption.Get("None");
        foreach (Widget key in editModeObjectList)
            key.SetShown(isEditMode);
        ShowIntroduction(profile.profileIntro ?? "");
        inviteRow.SetShown(isEditMode && inviteCode != "");
        inviteLabel.Text = inviteCode;
        ShowRelation();

        ShownUnit? Shown(UnitObject? unit) => unit?.Kind is { } kind
            ? new ShownUnit(kind, unit, isEditMode ? "" : profile.UID ?? "", profile)
            : null;
    }

    private void ShowRelation()
    {
        // Friends who part can begin anew.
        if (IsFriend)
            asked = null;
        addFriendButton.SetShown(OtherPlayers.RelationTo(owner) == Relation.Stranger);
        (addFriendButton.Caption, addFriendButton.Enabled) = asked == owner ? ("Social_asked", false) : ("Social_ask", true);
        talk.SetShown(IsFriend);
        counts[Friends].Text = Written(otherFriends + (IsFriend ? 1 : 0));
    }

    // ---- Words about oneself

    /// <summary>Shows the introduction. Text that the player is writing stays, since the account may be refreshed meanwhile.</summary>
    private void ShowIntroduction(string words)
    {
        originIntroString = words;
        introLabelInput.Touchable = isEditMode;
        introEditButton.SetShown(isEditMode && !isIntroEditing);
        introSubmitButton.SetShown(isIntroEditing);
        if (!isIntroEditing)
            introLabelInput.Value = words;
        if (!isEditMode || draft == "")
            return;
        if (draft != words)
        {
            introLabelInput.Value = draft;
            EditIntroduction();
        }
        draft = "";
    }

    /// <summary>What has been written stays until the player keeps it, or drops it with Escape.</summary>
    private void EditIntroduction()
    {
        isIntroEditing = true;
        introEditButton.Hide();
        introSubmitButton.Show();
    }

    private void DropIntroduction()
    {
        isIntroEditing = false;
        ShowIntroduction(originIntroString);
    }

    /// <summary>Sends the introduction. It stays open until the server has it.</summary>
    private void IsSubmitIntro()
    {
        introLabelInput.HasFocus = false;
        string words = introLabelInput.Value;
        // An empty text would leave the old one unchanged; a space clears it.
        ChangeUserProfile change = new() { profileIntro = words == "" ? " " : words };
        CoroutineHub.GetInstance().StartRoutine("intro", Profiles.Change(change, _ =>
        {
            if (!isIntroEditing)
                return;
            isIntroEditing = false;
            ShowIntroduction(words);
        }));
    }

    // ---- What the keys do

    private void CopyUserID() => Copy("CopyUserIDResult", userIDLabel.Text);

    private void CopyInviteCode() => Copy("CopyInviteCodeResult", inviteCode);

    private static void Copy(string caption, string code)
    {
        ClipboardManager.CopyToClipboard(Caption.Get(caption, code) is { Length: > 0 } text ? text : code);
        Notice.Show(Caption.Get("Profile_copied", code));
    }

    private void ChangeAvatarSkin() => Wardrobe.Open(Address);

    private static void OpenTitles() => UIFrameManager.GoURL(AchievementTitlePage.Address);

    private static void ChangePlace() => UIFrameManager.GoURL(SnsThemePage.Address);

    private void MakeFriend()
    {
        if (Player is { } player)
            Friendships.Ask(player, () =>
            {
                asked = player.UID;
                ShowRelation();
            });
    }

    private void Talk()
    {
        if (Player is { } friend)
            ChatRoomPage.TalkWith(friend);
    }

    private PlayerInfo? Player => OtherPlayers.Describe(userDataObject, avatarObject);
}
