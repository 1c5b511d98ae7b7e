using System.Globalization;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>Asks for the number of a room, in the yard.</summary>
public sealed class ChangeRoomPanel() : EntryPanel("ChangeRoom", limit: 3, showsCount: false)
{
    public override string URL => "/changeroompanel/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        InputBox.Value = $"{ClientData.instance.userData?.room}";
        InputBox.Select(0, InputBox.Value.Length);
    }

    protected override bool Take(string entry)
    {
        if (!int.TryParse(entry, NumberStyles.None, CultureInfo.InvariantCulture, out int room) || room is < 1 or > SocialLimits.LastRoom)
        {
            Tell("Error", "ChangeRoom_Tips");
            return false;
        }
        UIFrameManager.GetPage<SNSPanel>()?.ChangeRoom(room, "", "");
        return true;
    }
}
