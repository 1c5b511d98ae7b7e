using Vellmarch.Client.Lobby.Settings;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>A short form of the settings, for scenes without pages. Volumes are saved only when the player confirms them.</summary>
public sealed class SystemPanel : Panel
{
    private const float RowWidth = 460, FirstRow = 134, RowStep = 52;

    private readonly BrassSlider BGVolumn, SVolumn;
    private readonly Switch SwitchPushLabel, SwitchBuffFXLabel;

    public SystemPanel()
    {
        (OnTop, Width, Height) = (true, Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.5f });
        Children.Add(new LacquerPanel
        {
            Name = "system", Width = 560, Height = 470, Touchable = true,
            Children =
            {
                new Label { Caption = "Settings", Style = Lettering.PageTitle.At(30), Position = new Vector2(0, 190) },
                Row(0, "Settings_music", BGVolumn = new BrassSlider { Name = "music", Changed = Preferences.SetMusicVolume }),
                Row(1, "Settings_effects", SVolumn = new BrassSlider { Name = "effects", Changed = Preferences.SetEffectsVolume }),
                Row(2, "PushSetting", SwitchPushLabel = new Switch { Name = "reminders", Clicked = SwitchPush }),
                Row(3, "Settings_buffs", SwitchBuffFXLabel = new Switch { Name = "buff effects", Clicked = SwitchBuffFX }),
                Key<TealButton>("transfer", "Settings_transfer", new Vector2(-118, -98), TransformAccount),
                Key<TealButton>("invite", "InviteCode", new Vector2(118, -98), GetInviteCode),
                Key<PaperButton>("close", "Cancel", new Vector2(-118, -178), Close),
                Key<GoldButton>("save", "Settings_save", new Vector2(118, -178), Save),
            },
        });
        Parts.Add(new BackKey(StepBack));
        Object.Active = false;
    }

    /// <summary>Shows the server's replies.</summary>
    public required MessageBox MessageBox { get; init; }

    private static SystemSetting Settings => ClientData.instance.systemSetting;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowSaved();
    }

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
    }

    /// <summary>Closes the message over the settings, or else the settings.</summary>
    private void StepBack()
    {
        if (MessageBox.showing)
            MessageBox.OnOkCallback();
        else
            Close();
    }

    private void Close()
    {
        ButtonSFX.Cancel();
        ShowSaved();
        this.Hide();
    }

    private void SwitchPush()
    {
        ButtonSFX.Ok();
        Preferences.EnableReminders(SwitchPushLabel.IsOn);
    }

    private void SwitchBuffFX()
    {
        ButtonSFX.Ok();
        Preferences.ShowBuffEffects(SwitchBuffFXLabel.IsOn);
    }

    private void TransformAccount()
    {
        ButtonSFX.Ok();
        StartRoutine("code", AccountCodes.FetchForTransfer(Tell, (_, text) => Tell(Caption.Get("TransferAccountTitle"), text)));
    }

    private void GetInviteCode()
    {
        ButtonSFX.Ok();
        StartRoutine("code", AccountCodes.FetchForFriends(Tell));
    }

    private void Tell(string title, string text) => MessageBox.Show(title, text, null, isCancel: false);

    private static SettingRow Row(int number, string caption, Widget value) =>
        new(caption, value, RowWidth) { Position = new Vector2(0, FirstRow - number * RowStep) };

    private static T Key<T>(string name, string caption, Vector2 place, Action clicked) where T : EnamelButton, new() =>
        new() { Name = name, Caption = caption, Width = 220, Height = 56, Position = place, Clicked = clicked };
}
