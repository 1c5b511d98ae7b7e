namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The guild's settings, and the button to leave it. Settings are read-only if the player's rank does not allow changes.</summary>
public sealed partial class KnightsSetting : CloseUpPage
{
    public override string URL => "/knightssetting/";

    public void Setup(KnightsGuildObject guild)
    {
        KnightsGuildSetting? setting = ClientData.GetGuildSetting();
        Head.Note = guild.name ?? "";
        banner.Show(guild.iconID);
        (hiring.Switch.IsOn, hiring.IsOpen) = (guild.isHiring, Office.Allows("isHiring"));
        Fill(directions, "Directions", setting?.Directions ?? [], guild.direction, Office.Allows("direction"), fixedDirection);
        Fill(doors, "JoinMethods", setting?.JoinMethods ?? [], guild.joinMethod, Office.Allows("joinMethod"), fixedDoor);
        (hiringInput.CharacterLimit, hiringInput.Value) = (setting?.HireBoardTextLimit ?? 0, guild.hireBoard ?? "");
        hiringInput.Enabled = Office.Allows("hireBoard");
        inviteInput.Enabled = inviteFriend.Enabled = inviteButton.Enabled = Office.Allows("InviteJoinGuild");
        changeIconButton.Enabled = Office.Allows("iconID");
        saveButton.SetShown(hiring.IsOpen || hiringInput.Enabled);
        destroyButton.SetShown(Office.Allows("DestroyGuild"));
        leaveButton.SetShown(Office.Allows("LeaveGuild"));
    }

    private static void Fill(DropDown list, string family, IEnumerable<string> words, string? current, bool isOpen, Label standIn)
    {
        list.Items.Clear();
        list.Items.AddRange(words);
        list.TextFor = word => Caption.Get(family + word);
        (list.Value, standIn.Text) = (current ?? "", Caption.Get(family + current));
        list.SetShown(isOpen);
        standIn.SetShown(!isOpen);
    }
}
