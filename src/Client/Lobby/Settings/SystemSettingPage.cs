using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Web;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>The settings for sound and notices, and everything about the account.</summary>
public sealed partial class SystemSettingPage : SectionPage
{
    private const int Speaker = 2015;
    private const float PreviewPause = 0.5f, VoicePause = 2;

    /// <summary>What the player wrote last, as long as nobody has accepted it.</summary>
    private string refusedName = "", refusedCode = "";
    private double lastTimeSV = -2, lastTimeCVV = -2;

    public override string URL => "/systempage/";

    private static SystemSetting Settings => ClientData.instance.systemSetting;

    public override void OnOpen(string[] param)
    {
        refusedName = refusedCode = "";
        BGVolumn.Value = Settings.Volumn_Background / 100f;
        SVolumn.Value = Settings.Volumn_System / 100f;
        CVVolumn.Value = Settings.Volumn_CV / 100f;
        SwitchPushLabel.IsOn = Settings.isEnablePush;
        SwitchBuffFXLabel.IsOn = !Settings.isDisableBuffFX;
        ShowFullScreen();
        SwitchAllyLabel.IsOn = Preferences.TakesStrangers;
        giftButton.SetShown(ClientData.GetMasterData()?.canUseCoupons == true);
        newsButton.SetShown(OpenWebButton.AddressOf("TitleBoardURL") != "");
        base.OnOpen(param);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Host.FullScreenChanged += ShowFullScreen;
    }

    protected override void OnDisabled()
    {
        Host.FullScreenChanged -= ShowFullScreen;
        base.OnDisabled();
    }

    /// <summary>Follows the key that fills the screen as well.</summary>
    private void ShowFullScreen() => fullScreen.IsOn = Host.IsFullScreen;

    // ---- Sound

    /// <summary>Saves the volumes at once, since the game may be closed on this page.</summary>
    private void KeepVolumes(float volume)
    {
        Settings.Volumn_Background = Preferences.PercentOf(BGVolumn.Value);
        Settings.Volumn_System = Preferences.PercentOf(SVolumn.Value);
        Settings.Volumn_CV = Preferences.PercentOf(CVVolumn.Value);
        ClientData.instance.SaveSystemSetting();
    }

    private void ChangeSystemVolumn(float volume)
    {
        Preferences.SetEffectsVolume(volume);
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

    private void SwitchPush()
    {
        SoundOf(SwitchPushLabel.IsOn);
        Preferences.EnableReminders(SwitchPushLabel.IsOn);
    }

    private void SwitchBuffFX()
    {
        SoundOf(SwitchBuffFXLabel.IsOn);
        Preferences.ShowBuffEffects(SwitchBuffFXLabel.IsOn);
    }

    private static void ShowSwitchBuffInfo()
    {
        ButtonSFX.Tip();
        Tell(Caption.Get("BuffFXSetting"), Caption.Get("BuffFXSetting_Msg"));
    }

    private void SwitchRandomAlly()
    {
        SoundOf(SwitchAllyLabel.IsOn);
        Preferences.TakesStrangers = SwitchAllyLabel.IsOn;
    }

    private static void SoundOf(bool on)
    {
        if (on)
            ButtonSFX.Ok();
        else
            ButtonSFX.Cancel();
    }

    // ---- The account

    private void TransformAccount()
    {
        StartRoutine("code", AccountCodes.FetchForTransfer(Tell, static (code, text) => Message.Offer(
            Caption.Get("TransferAccountTitle"), text, Caption.Get("CopyAndClose"), () => AccountCodes.Copy(code))));
    }

    private void ChangeAvatarName()
    {
        string limit = Caption.Get("error_AvatarName_Limit", $"{SocialLimits.Name}");
        Message.AskText(
            Caption.Get("ChangeIDTitle"), $"{limit}\n{Caption.Get("ChangeIDTips")}",
            refusedName == "" ? ClientData.instance.AvatarData?.name ?? "" : refusedName, SocialLimits.NameField, ChangeNameCallBack);
    }

    private void ChangeNameCallBack(string written)
    {
        string name = refusedName = written.Trim();
        string problem = name.Length > SocialLimits.Name
            ? Caption.Get("error_AvatarName_Limit", $"{SocialLimits.Name}")
            : name == "" ? Caption.Get("Error_AvatarName_empty")
            : name == ClientData.instance.AvatarData?.name ? Caption.Get("Error_AvatarName_same")
            : "";
        if (problem != "")
        {
            Message.Tell(Caption.Get("Error"), problem, ChangeAvatarName);
            return;
        }
        CoroutineHub.GetInstance().StartOnce(nameof(ChangeAvatarName), Ask(new ChangeAvatarName { avatarName = name }, avatar =>
        {
            // The old figure is replaced only by one that can be read.
            if (string.IsNullOrEmpty(avatar?.name))
            {
                Tell(Caption.Get("Error"), Caption.Get("UnkownError"));
                return;
            }
            ClientData.instance.AvatarData = avatar;
            refusedName = "";
            Tell(Caption.Get("ChangeIDTitle"), Caption.Get("ChangeIDMsg"));
        }));
    }

    private void ChangeAvatarSkin() => Wardrobe.Open(URL);

    private void EnterSpecialGift() =>
        Message.AskText(Caption.Get("EnterGiftCode"), Caption.Get("EnterGiftCodeTips"), refusedCode, SocialLimits.GiftCode, SendGiftCode);

    private void SendGiftCode(string code)
    {
        refusedCode = code;
        if (code == "")
        {
            Message.Tell(Caption.Get("Warning"), Caption.Get("error_EmptyInput"), EnterSpecialGift);
            return;
        }
        Orders.Send(new GetSpecialGift { code = code }, _ =>
        {
            refusedCode = "";
            Tell(Caption.Get("EnterGiftCode"), Caption.Get("Success"));
        });
    }

    private static void WatchAnnouncement() => WebViewPage.OpenActivityDetail(OpenWebButton.AddressOf("TitleBoardURL"));

    private void GoBackOp() => Message.Ask(Caption.Get("BackToOp"), Caption.Get("BackToOp_Msg"), () =>
    {
        Close();
        MySceneManager.SwitchScene(MySceneManager.Type.TITLE);
    });

    /// <summary>Sends a request while the player waits, and shows an error when it fails.</summary>
    private static IEnumerator Ask<T>(Request<T> request, Action<T?> answered) where T : class
    {
        Reply<T> reply = new();
        yield return Server.Do(request, reply);
        if (reply.IsGood)
            answered(reply.Value);
    }

    private static void Tell(string title, string text) => Message.Tell(title, text);
}
