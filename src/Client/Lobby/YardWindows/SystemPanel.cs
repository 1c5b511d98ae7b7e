using Vellmarch.Client.Lobby.Settings;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>A short form of the settings. Volumes are kept only when the player saves them.</summary>
public sealed class SystemPanel : YardWindow
{
    private const float Inside = 524, KeyWidth = 256, FirstRow = 108, KeyRow = -116, FootRow = -180;

    private BrassSlider BGVolumn = null!, SVolumn = null!;
    private Switch SwitchPushLabel = null!, SwitchBuffFXLabel = null!;
    private Button invite = null!;

    public override string URL => "/systempanel/";

    private static SystemSetting Settings => ClientData.instance.systemSetting;

    public override void OnOpen(string[] param)
    {
        ShowSaved();
        invite.SetShown(ClientData.GetMasterData()?.canUseInvitation == true);
        base.OnOpen(param);
    }

    public override void OnClose()
    {
        ShowSaved();
        base.OnClose();
    }

    protected override Panel BuildWindow() => MakeWindow(
        "system", "Settings", Inside, 466,
        Row(0, "Settings_music", BGVolumn = new BrassSlider { Name = "music", Changed = Preferences.SetMusicVolume }),
        Row(1, "Settings_effects", SVolumn = new BrassSlider { Name = "effects", Changed = Preferences.SetEffectsVolume }),
        Row(2, "PushSetting", SwitchPushLabel = new Switch
        {
            Name = "reminders", Clicked = () => Preferences.EnableReminders(SwitchPushLabel.IsOn),
        }),
        Row(3, "Settings_buffs", SwitchBuffFXLabel = new Switch
        {
            Name = "buff effects", Clicked = () => Preferences.ShowBuffEffects(SwitchBuffFXLabel.IsOn),
        }),
        new TealButton
        {
            Name = "transfer", Caption = "Settings_transfer", Width = KeyWidth, Height = 52,
            Position = new Vector2((KeyWidth - Inside) / 2, KeyRow), Clicked = TransformAccount,
        },
        invite = new TealButton
        {
            Name = "invite", Caption = "InviteCode", Width = KeyWidth, Height = 52,
            Position = new Vector2((Inside - KeyWidth) / 2, KeyRow), Clicked = GetInviteCode,
        },
        new GoldButton
        {
            Name = "save", Caption = "Settings_save", Width = Inside, Height = 56, Position = new(0, FootRow), Clicked = Save,
        });

    private static SettingRow Row(int number, string caption, Widget value) =>
        new(caption, value, Inside) { Position = new Vector2(0, FirstRow - number * SettingRow.RowHeight) };

    private void ShowSaved()
    {
        (BGVolumn.Value, SVolumn.Value) = (Settings.Volumn_Background / 100f, Settings.Volumn_System / 100f);
        (SwitchPushLabel.IsOn, SwitchBuffFXLabel.IsOn) = (Settings.isEnablePush, !Settings.isDisableBuffFX);
    }

    private void Save()
    {
        (Settings.Volumn_Background, Settings.Volumn_System) =
            (Preferences.PercentOf(BGVolumn.Value), Preferences.PercentOf(SVolumn.Value));
        ClientData.instance.SaveSystemSetting();
        Close();
    }

    private void TransformAccount() =>
        StartRoutine("code", AccountCodes.FetchForTransfer(Tell, static (_, text) => Tell(Caption.Get("TransferAccountTitle"), text)));

    private void GetInviteCode() => StartRoutine("code", AccountCodes.FetchForFriends(Tell));

    private static void Tell(string title, string text) => Message.Tell(title, text);
}
