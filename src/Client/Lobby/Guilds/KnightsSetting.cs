using System.Text.Json;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The guild's settings, and the button to leave it. Settings are read-only if the player's rank does not allow changes.</summary>
public sealed partial class KnightsSetting : CloseUpPage
{
    private KnightsGuildObject guildObject = new();

    /// <summary>The words for newcomers that the player knows of.</summary>
    private string? wordsRead;

    public override string URL => "/knightssetting/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        inviteInput.Value = "";
        if (OwnGuild.Now is { } guild)
            Setup(guild);
    }

    public void Setup(KnightsGuildObject guild)
    {
        KnightsGuildSetting? setting = ClientData.GetGuildSetting();
        (guildObject, wordsRead) = (guild, guild.hireBoard);
        Head.Note = guild.name ?? "";
        banner.Show(guild.iconID);
        hiring.Switch.IsOn = guild.isHiring;
        Fill(directions, fixedDirection, "Directions", setting?.Directions ?? [], guild.direction);
        Fill(doors, fixedDoor, "JoinMethods", setting?.JoinMethods ?? [], guild.joinMethod);
        (hiringInput.CharacterLimit, hiringInput.Value) = (setting?.HireBoardTextLimit ?? 0, guild.hireBoard ?? "");
        ShowRights();
    }

    /// <summary>Offers what the player's rank allows. It can change while the page is open.</summary>
    private void ShowRights()
    {
        hiring.IsOpen = Office.Allows("isHiring");
        Offer(directions, fixedDirection, "direction");
        Offer(doors, fixedDoor, "joinMethod");
        hiringInput.Enabled = Office.Allows("hireBoard");
        inviteInput.Enabled = inviteFriend.Enabled = inviteButton.Enabled = Office.Allows(nameof(InviteJoinGuild));
        changeIconButton.Enabled = Office.Allows("iconID");
        saveButton.SetShown(hiring.IsOpen || directions.Object.Active || doors.Object.Active || hiringInput.Enabled);
        destroyButton.SetShown(Office.Allows(nameof(DestroyGuild)));
        leaveButton.SetShown(Office.Allows(nameof(LeaveGuild)));
    }

    private static void Offer(DropDown list, Label standIn, string action)
    {
        bool isOpen = Office.Allows(action);
        list.SetShown(isOpen);
        standIn.SetShown(!isOpen);
    }

    private static void Fill(DropDown list, Label standIn, string family, IEnumerable<string> words, string? current)
    {
        list.Items.Clear();
        list.Items.AddRange(words);
        list.TextFor = word => Caption.Get(family + word);
        (list.Value, standIn.Text) = (current ?? "", Caption.Get(family + current));
    }

    private void FollowGuild()
    {
        if (!isOK || OwnGuild.Now is not { } guild)
            return;
        banner.Show(guild.iconID);
        KnightsGuildObject former = guildObject;
        guildObject = guild;
        // What another officer has changed is shown where this one has chosen nothing else.
        if (hiring.Switch.IsOn == former.isHiring)
            hiring.Switch.IsOn = guild.isHiring;
        if (doors.Value == (former.joinMethod ?? ""))
            doors.Value = guild.joinMethod ?? "";
        if (directions.Value == (former.direction ?? ""))
            directions.Value = guild.direction ?? "";
        if (hiringInput.Value == (former.hireBoard ?? ""))
            hiringInput.Value = wordsRead = guild.hireBoard ?? "";
        ShowRights();
    }

    // ---- Settings

    /// <summary>Asks before changes that would surprise others, and then sends everything that differs.</summary>
    private void ClickSaveSetting()
    {
        bool closesList = guildObject.isHiring && !hiring.Switch.IsOn;
        bool wasOpen = guildObject.isHiring && guildObject.joinMethod == GuildDoor.Open;
        bool opensDoor = !wasOpen && hiring.Switch.IsOn && doors.Value == GuildDoor.Open;
        string[] questions = [closesList ? "HiringSettingConfirm" : "", opensDoor ? "JoinSettingConfirm" : ""];
        string question = string.Join('\n', questions.Where(static key => key != "").Select(static key => Caption.Get(key)));
        if (question == "")
            StartOnce("save", Save());
        else
            Message.Ask(Caption.Get("Guild_settings"), question, () => StartOnce("save", Save()), () =>
            {
                // Only this stays as it was. Whatever else was changed can still be saved.
                hiring.Switch.IsOn |= closesList;
                // An open door counts only while the guild looks for people.
                if (opensDoor && guildObject.joinMethod == GuildDoor.Open)
                    hiring.Switch.IsOn = false;
                else if (opensDoor)
                    doors.Value = guildObject.joinMethod ?? "";
            });
    }

    private IEnumerator Save()
    {
        // Who may come in counts before others learn of the guild: the line may be cut in between.
        (string Key, object Old, object New)[] all =
        [
            ("joinMethod", guildObject.joinMethod ?? "", doors.Value), ("isHiring", guildObject.isHiring, hiring.Switch.IsOn),
            ("direction", guildObject.direction ?? "", directions.Value), ("hireBoard", guildObject.hireBoard ?? "", hiringInput.Value),
        ];
        foreach ((string key, object _, object value) in all.Where(static one => !one.Old.Equals(one.New)))
        {
            Reply<string> reply = new();
            string? was = key == "hireBoard" ? wordsRead ?? "" : null;
            yield return Server.Do(new SetGuildInfo { key = key, val = JsonSerializer.SerializeToElement(value), was = was }, reply);
            if (reply.IsGood)
                continue;
            yield return OwnGuild.Refresh();
            wordsRead = OwnGuild.Now?.hireBoard;
            yield break;
        }
        yield return OwnGuild.Refresh();
        Notice.Show(Caption.Get("Setting_saved"));
        Close();
    }

    private void ChangeSign() => KnightsSelectIconPage.Open(guildObject.name ?? "", OwnGuild.Now?.iconID ?? -1, isCreating: false);

    // ---- People

    private void ClickInvite()
    {
        ButtonSFX.Click();
        if (inviteInput.Value.Trim() is { Length: > 0 } number)
            StartOnce("invite", InviteNumber(number));
    }

    private IEnumerator InviteNumber(string number)
    {
        Reply<List<string>> found = new();
        yield return Server.Do(new FetchUserUID { f0 = number }, found);
        if (found.Value is [var uid])
            yield return Invite(uid);
        else if (found.Value is { Count: > 1 })
            Message.Tell("", Caption.Get("Setting_sameName", number));
        else if (found.IsGood)
            Message.Tell("", Caption.Get("NoneSearchFriendResult", number));
    }

    private IEnumerator Invite(string uid)
    {
        Reply<string> reply = new();
        yield return OwnGuild.Do(new InviteJoinGuild { targetUID = uid }, reply);
        if (!reply.IsGood)
            yield break;
        inviteInput.Value = "";
        Notice.Show(Caption.Get("InviteSendSuccess"));
    }

    private void AskFriend() => InviteFriendPage.Open(who => StartOnce("invite", Invite(who.UID)));

    private void ClickLeaveGuild()
    {
        Message.AskLoss(
            Caption.Get("LeaveGuild"), Caption.Get("LeaveGuildMessage", guildObject.name ?? ""),
            () => StartOnce("leave", OwnGuild.Do(new LeaveGuild(), new Reply<string>())));
    }

    private void ClickDestroyGuild()
    {
        int rest = (ClientData.GetGuildSetting()?.GuildDestroyCoolDownMin ?? 0) / 60;
        Message.AskLoss(
            Caption.Get("DestroyGuild"), Caption.Get("DestroyGuildMessage", guildObject.name ?? "", $"{rest}"),
            () => StartOnce("leave", OwnGuild.Do(new DestroyGuild(), new Reply<string>())));
    }
}
