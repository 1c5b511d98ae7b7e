using System.Collections;
using System.Globalization;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.App.Title;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Audio;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>What the player hears and is told, and everything about the account.</summary>
public sealed partial class SystemSettingPage : SectionPage
{
    private const string RandomAllyFlag = "noRandomAlly";
    private const int NameField = 15, CodeField = 12;
    private const int Speaker = 2015;
    private const float PreviewPause = 0.5f, VoicePause = 2;

    private float lastTimeSV = -2, lastTimeCVV = -2;

    public override string URL => "/systempage/";

    private static SystemSetting Settings => ClientData.instance.systemSetting;

    public override void OnOpen(string[] param)
    {
        BGVolumn.Value = Settings.Volumn_Background / 100f;
        SVolumn.Value = Settings.Volumn_System / 100f;
        CVVolumn.Value = Settings.Volumn_CV / 100f;
        SwitchPushLabel.IsOn = Settings.isEnablePush;
        SwitchBuffFXLabel.IsOn = !Settings.isDisableBuffFX;
        textSize.Current = Settings.TextSize;
        fullScreen.IsOn = Host.IsFullScreen;
        SwitchAllyLabel.IsOn = ClientFlag.Get(RandomAllyFlag) < 1;
        giftButton.SetShown(ClientData.GetMasterData()?.canUseCoupons == true);
        newsButton.SetShown(ClientData.Tables.webAnnoURLs?.ContainsKey("TitleBoardURL") == true);
        base.OnOpen(param);
    }

    /// <summary>Only what is reached counts; a hair's breadth is allowed, so that a stored volume comes back as it was.</summary>
    internal static int PercentOf(float volume) => (int)(volume * 100 + 0.01f);

    // ---- What one hears

    /// <summary>The game may be closed on this page.</summary>
    private void KeepVolumes(float volume)
    {
        Settings.Volumn_Background = PercentOf(BGVolumn.Value);
        Settings.Volumn_System = PercentOf(SVolumn.Value);
        Settings.Volumn_CV = PercentOf(CVVolumn.Value);
        ClientData.instance.SaveSystemSetting();
    }

    private static void ChangeBackgroundVolumn(float volume) => MusicManager.setVolume(volume, 0);

    internal static void SetEffectsVolume(float volume)
    {
        SystemSFX.GetInstance().setSFXVolume(volume);
        Listener.Volume = volume;
    }

    private void ChangeSystemVolumn(float volume)
    {
        SetEffectsVolume(volume);
        if (!isOK || Clock.RealTime - lastTimeSV <= PreviewPause)
            return;
        lastTimeSV = Clock.RealTime;
        ButtonSFX.Open();
    }

    private void ChangeCVVolumn(float volume)
    {
        CVManager.SetVolume(volume);
        if (!isOK || Clock.RealTime - lastTimeCVV <= VoicePause)
            return;
        lastTimeCVV = Clock.RealTime;
        CVManager.PlayVoice(Speaker, SpeakEvent.stage, 0);
    }

    // ---- Switches

    private void SwitchPush(bool on)
    {
        if (!isOK || Settings.isEnablePush == on)
            return;
        Settings.isEnablePush = on;
        SoundOf(on);
        ClientData.instance.SaveSystemSetting();
        PushHelper.instance?.StartSync();
    }

    private void SwitchBuffFX(bool on)
    {
        if (!isOK || Settings.isDisableBuffFX != on)
            return;
        Settings.isDisableBuffFX = !on;
        SoundOf(on);
        ClientData.instance.SaveSystemSetting();
    }

    private static void ShowSwitchBuffInfo()
    {
        ButtonSFX.Tip();
        Tell("BuffFXSetting", Caption.Get("BuffFXSetting_Msg"));
    }

    private void SwitchRandomAlly(bool on)
    {
        if (!isOK || ClientFlag.Get(RandomAllyFlag) < 1 == on)
            return;
        SoundOf(on);
        ClientFlag.Set(RandomAllyFlag, on ? 0 : 1);
    }

    private static void SoundOf(bool on)
    {
        if (on)
            ButtonSFX.Ok();
        else
            ButtonSFX.Cancel();
    }

    // ---- The account

    /// <summary>The code that takes the account to another computer, with what it is for.</summary>
    internal static string TransferText(string code) => $"{Caption.Get("TransferAccountContent")}\n[B5362B]{code}[-]";

    private void TransformAccount()
    {
        ButtonSFX.Click();
        StartRoutine(Ask(new GetTransferID { deviceID = ClientData.instance.LocalDataCache?.deviceID ?? "" }, static code =>
        {
            if (string.IsNullOrEmpty(code))
            {
                Tell("Error", Caption.Get("error_BadRequest"));
                return;
            }
            BaseLobbyMode.OpenMsgSetYesNo(
                Caption.Get("TransferAccountTitle"), TransferText(code), Caption.Get("CopyAndClose"), Caption.Get("Confirm"),
                _ => CopyCode(code), null);
        }));
    }

    private static void CopyCode(string code) =>
        ClipboardManager.CopyToClipboard(Caption.Get("CopyTransferAccountResult", code) is { Length: > 0 } text ? text : code);

    private void ChangeAvatarName()
    {
        ButtonSFX.Open();
        string limit = Caption.Get("error_AvatarName_Limit", TitleMode.NameLimit.ToString(CultureInfo.InvariantCulture));
        BaseLobbyMode.OpenInputMsg(
            Caption.Get("ChangeIDTitle"), $"{limit}\n{Caption.Get("ChangeIDTips")}", ChangeNameCallBack, null,
            ClientData.instance.AvatarData?.name ?? "", NameField, false);
    }

    private void ChangeNameCallBack(SceneObject page)
    {
        string name = page.Get<MessagePage>()?.InputBox?.Value ?? "";
        string problem = name.Length > TitleMode.NameLimit
            ? Caption.Get("error_AvatarName_Limit", TitleMode.NameLimit.ToString(CultureInfo.InvariantCulture))
            : name.Trim() == "" ? Caption.Get("Error_AvatarName_empty")
            : name == ClientData.instance.AvatarData?.name ? Caption.Get("Error_AvatarName_same")
            : "";
        if (problem != "")
        {
            Tell("Error", problem);
            return;
        }
        StartRoutine(Ask(new ChangeAvatarName { avatarName = name }, static avatar =>
        {
            // Only a figure that can be read takes the place of the old one.
            if (string.IsNullOrEmpty(avatar?.name))
            {
                Tell("Error", Caption.Get("UnkownError"));
                return;
            }
            ClientData.instance.AvatarData = avatar;
            Tell("ChangeIDTitle", Caption.Get("ChangeIDMsg"));
        }));
    }

    private void ChangeAvatarSkin()
    {
        ButtonSFX.Open();
        Wardrobe.Open(URL);
    }

    private void EnterSpecialGift()
    {
        ButtonSFX.Open();
        BaseLobbyMode.OpenInputMsg(
            Caption.Get("EnterGiftCode"), Caption.Get("EnterGiftCodeTips"), SendGiftCode, null, "", CodeField, false);
    }

    private void SendGiftCode(SceneObject page)
    {
        string code = page.Get<MessagePage>()?.InputBox?.Value ?? "";
        if (code == "")
        {
            Tell("Warning", Caption.Get("error_EmptyInput"));
            return;
        }
        StartRoutine(Ask(new GetSpecialGift { code = code }, static _ => Tell("EnterGiftCode", Caption.Get("Success"))));
    }

    private static void WatchAnnouncement() =>
        Home.HomePage.OpenAddress(ClientData.Tables.webAnnoURLs?.GetValueOrDefault("TitleBoardURL") ?? "");

    private void GoBackOp() => BaseLobbyMode.OpenMsg(Caption.Get("BackToOp"), Caption.Get("BackToOp_Msg"), _ =>
    {
        Close();
        InitPrefab.Close();
        MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
    }, null);

    /// <summary>Asks the server while the player waits; what goes wrong is told.</summary>
    private static IEnumerator Ask<T>(Request<T> request, Action<T?> answered)
        where T : class
    {
        Reply<T> reply = new();
        yield return Server.Do(request, reply);
        if (reply.IsGood)
            answered(reply.Value);
    }

    private static void Tell(string title, string text) => BaseLobbyMode.OpenMsg(Caption.Get(title), text, null);
}
