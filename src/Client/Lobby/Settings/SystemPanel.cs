using System.Collections;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>The settings in short, for scenes without pages. Volumes are kept only when the player says so.</summary>
public sealed class SystemPanel : Panel
{
    private const float RowWidth = 460;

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
                Row(134, "Settings_music", BGVolumn = new BrassSlider
                {
                    Name = "music", Changed = static volume => MusicManager.setVolume(volume, 0),
                }),
                Row(82, "Settings_effects", SVolumn = new BrassSlider { Name = "effects", Changed = SystemSettingPage.SetEffectsVolume }),
                SwitchRow(30, "PushSetting", SwitchPushLabel = new Switch { Name = "reminders", Clicked = SwitchPush }),
                SwitchRow(-22, "Settings_buffs", SwitchBuffFXLabel = new Switch { Name = "buff effects", Clicked = SwitchBuffFX }),
                Key<TealButton>("transfer", "Settings_transfer", new Vector2(-118, -98), TransformAccount),
                Key<TealButton>("invite", "InviteCode", new Vector2(118, -98), GetInviteCode),
                Key<PaperButton>("close", "Cancel", new Vector2(-118, -178), Close),
                Key<GoldButton>("save", "Settings_save", new Vector2(118, -178), Save),
            },
        });
        Object.Active = false;
    }

    /// <summary>Tells what the server says.</summary>
    public required MessageBox MessageBox { get; init; }

    /// <summary>Called when the player has left the panel.</summary>
    public Action? Closed { get; init; }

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
        ButtonSFX.Ok();
        (Settings.Volumn_Background, Settings.Volumn_System) =
            (SystemSettingPage.PercentOf(BGVolumn.Value), SystemSettingPage.PercentOf(SVolumn.Value));
        ClientData.instance.SaveSystemSetting();
    }

    private void Close()
    {
        ButtonSFX.Cancel();
        ShowSaved();
        this.Hide();
        Closed?.Invoke();
    }

    private void SwitchPush()
    {
        ButtonSFX.Ok();
        Settings.isEnablePush = SwitchPushLabel.IsOn;
        ClientData.instance.SaveSystemSetting();
        PushHelper.instance?.StartSync();
    }

    private void SwitchBuffFX()
    {
        ButtonSFX.Ok();
        Settings.isDisableBuffFX = !SwitchBuffFXLabel.IsOn;
        ClientData.instance.SaveSystemSetting();
    }

    private void TransformAccount() => StartRoutine(Ask(
        new GetTransferID { deviceID = ClientData.instance.LocalDataCache?.deviceID ?? "" },
        code => MessageBox.Show(Caption.Get("TransferAccountTitle"), SystemSettingPage.TransferText(code), null, isCancel: false)));

    private void GetInviteCode() =>
        StartRoutine(Ask(new GetInviteCode(), code => MessageBox.Show(Caption.Get("InviteCode"), code, null, isCancel: false)));

    private IEnumerator Ask(Request<string> request, Action<string> answered)
    {
        ButtonSFX.Ok();
        Reply<string> reply = new();
        yield return Server.Do(request, reply);
        if (reply.Value is { Length: > 0 } answer)
            answered(answer);
        else if (reply.IsGood)
            MessageBox.Show(Caption.Get("Error"), Caption.Get("error_BadRequest"), null, isCancel: false);
    }

    private static Widget Row(float y, string caption, Widget value)
    {
        value.Position = new Vector2(RowWidth / 2 - value.Width / 2, 0);
        return new Widget
        {
            Name = caption, Width = RowWidth, Height = 40, Position = new Vector2(0, y),
            Children =
            {
                new Label
                {
                    Caption = caption, Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Left,
                    Position = new Vector2(-RowWidth / 2, 0),
                },
                value,
            },
        };
    }

    private static Widget SwitchRow(float y, string caption, Switch value) => value.Row = Row(y, caption, value);

    private static T Key<T>(string name, string caption, Vector2 place, Action clicked) where T : EnamelButton, new() =>
        new() { Name = name, Caption = caption, Width = 220, Height = 56, Position = place, Clicked = clicked };
}
