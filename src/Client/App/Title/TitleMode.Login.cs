using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.App.Title;

/// <summary>Logging in, and the ways on from there: the lobby, a battle that was interrupted, or the making of a figure.</summary>
public sealed partial class TitleMode
{
    private IEnumerator DoLogin()
    {
        if (Credential.Move is not null)
        {
            yield return FinishMove();
            if (Credential.Move is not null)
            {
                yield return GiveUp("FailedToConnectRetrying");
                yield break;
            }
        }
        if (LocalDataCacheObject.HasOnlySecret)
        {
            yield return BeginAnew();
            yield break;
        }
        if (LocalDataCacheObject.IsDamaged)
        {
            AskForNewAccount("FailedToLogin_damaged");
            yield break;
        }
        if (Account.seqID == NoAccount)
        {
            yield return GetFreeAccount();
            yield break;
        }
        Reply<string> reply = new();
        yield return Server.LogIn(Account.seqID, reply);
        Log.Info($"LoginProcess {reply.Result}");
        // The player has given it up, and begins again.
        if (!reply.IsAnswered)
            yield break;
        if (reply.IsGood)
            yield return EnterAccount();
        else if (reply.Refusal?.Word == Login.UnknownAccount)
            AskForNewAccount("FailedToLogin");
        else if (reply.Refusal?.Word == Login.MovedAccount)
            AskForNewAccount("FailedToLogin_moved", hasMoved: true);
        else
            StopWith(Caption.Get("FailedToLoginWithError", reply.Refusal?.Caption ?? reply.Result));
    }

    /// <summary>Asks before a new account takes the place of the device's own.</summary>
    private void AskForNewAccount(string reason, bool hasMoved = false)
    {
        MakeWay();
        MessageBox.ShowLoss(Caption.Get("Warning"), Caption.Get(reason), () => StartRoutine(BeginAnew(hasMoved)), GoBackToTitle);
    }

    /// <summary>
    /// Gets the account that the device's secret opens, or a new one with the same secret. The server may know the former account again
    /// later, when its owner has found a newer copy, and gives it back then.
    /// </summary>
    /// <param name="hasMoved">
    /// Whether the former account lives on another device. The new one gets a secret of its own then: its player may be somebody else, and
    /// a server with an older copy would give them the former one.
    /// </param>
    private IEnumerator BeginAnew(bool hasMoved = false)
    {
        LocalDataCacheObject.KeepFormer();
        if (hasMoved || Credential.AskAgain())
            yield return GetFreeAccount();
        else
            StopWith(Caption.Get("DiskFull"));
    }

    private IEnumerator EnterAccount()
    {
        Log.Info("Login was successful.");
        Reply<List<AvatarObject>> figures = new();
        yield return Server.Insist(new FetchAvatarData().About([Account.seqID]), figures);
        if (figures.Value is not { } found)
        {
            if (figures.IsAnswered)
                StopWith(Caption.Get("FailedToConnectRetrying"));
            yield break;
        }
        if (!found.Exists(static figure => figure.UID == Account.seqID))
        {
            Log.Info("Account is existed but no avatar.");
            AcceptUserTreaty();
            yield break;
        }
        SaveAccount();
        EnterBase();
    }

    /// <summary>Makes an account with a secret of its own, and logs in with it.</summary>
    private IEnumerator GetFreeAccount()
    {
        Status("LoadingData");
        // An account that cannot be saved would be lost with the end of the game. With the same secret the server gives the same
        // account again, should its answer get lost.
        if (!SaveAccount() || Credential.Next() is not { } secret)
        {
            StopWith(Caption.Get("DiskFull"));
            yield break;
        }
        ClientData.instance.TransferID = "";
        Reply<GetFreeAcountID.Made> reply = new();
        yield return Server.Insist(new GetFreeAcountID { deviceID = secret }, reply);
        if (reply.Value is not { newID.Length: > 0 } made)
        {
            Log.Warning("GetFreeAcountID Failed!");
            if (reply.IsAnswered)
                StopWith(reply.Refusal?.Caption ?? Caption.Get("FailedToConnectRetrying"));
            yield break;
        }
        if (Adopt(made.newID, secret))
            Credential.ForgetNext();

        Reply<string> login = new();
        yield return Server.LogIn(Account.seqID, login);
        if (!login.IsGood)
        {
            // The account is kept, so the next attempt only has to log in.
            if (login.IsAnswered)
                yield return GiveUp("FailedToConnectRetrying");
            yield break;
        }
        // It has a figure already if the answer to a move from another device was lost.
        yield return EnterAccount();
    }

    /// <returns>Whether the account is saved, or need not be.</returns>
    private static bool SaveAccount() => SystemConfig.IsOn("isOfflineState") || Account.Save();

    /// <summary>Enters the lobby, or the battle that was interrupted.</summary>
    private void EnterBase()
    {
        Log.Info("Load ZQ_TacticsSave...");
        string text = SavedBattle.Read();
        if (text == "")
            StartRoutine(EnterLobby());
        else if (SavedBattle.Parse(text) is not { } left)
            ResumeBattleFailed("ResumeBattleFailed_broken");
        // There is nothing to decide about a victory that the server may not know of yet.
        else if (left.Save.IsWon)
            StartRoutine(Resume(text, left.Stage, left.Save));
        else if (left.Save.IsGivenUp)
            StartRoutine(GiveUpBattle(left.Stage, left.Save));
        else
            AskForBattle(text, left.Stage, left.Save);
    }

    private void AskForBattle(string text, int stage, SavedStage save)
    {
        MakeWay();
        MessageBox.Show(
            Caption.Get("AskResumeBattle_title"), Caption.Get("AskResumeBattle_msg", save.Visit.FindQuest()?.Title ?? ""),
            () => StartRoutine(Resume(text, stage, save)),
            () => MessageBox.ShowLoss(
                Caption.Get("RetreatTitle"), Caption.Get(save.Visit.RetreatWords), () => StartRoutine(GiveUpBattle(stage, save)),
                () => AskForBattle(text, stage, save)));
    }

    private IEnumerator EnterLobby()
    {
        ClientData.instance.saveString = "";
        Log.Info("Enter Base now...");
        yield return DrawCurtain();
        MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
    }

    private IEnumerator Resume(string text, int stage, SavedStage save)
    {
        Log.Warning("Continue the battle!!");
        yield return DrawCurtain();
        Transition.Text = Caption.Get("LoadingData");
        Transition.Cover();
        bool isUpdated = false;
        yield return UpdateUserDataAndAvatar(() => isUpdated = true);
        if (!isUpdated)
            yield break;
        StageCache? open = ClientData.instance.stageCache;
        if (SavedBattle.GoesOnIn(open, stage) || (open is null && save is { IsWon: true, Gains: not null }))
        {
            ClientData.instance.saveString = text;
            InitPrefab.GoStageScene();
        }
        else
        {
            ResumeBattleFailed("ResumeBattleFailed_msg");
        }
    }

    /// <summary>Tells the server that the interrupted battle is given up, since what it has done so far may count, and goes home.</summary>
    private IEnumerator GiveUpBattle(int stage, SavedStage save)
    {
        Status("LoadingData");
        bool isUpdated = false;
        yield return UpdateUserDataAndAvatar(() => isUpdated = true);
        if (!isUpdated)
            yield break;
        if (SavedBattle.GoesOnIn(ClientData.instance.stageCache, stage) && SceneController.GiveUp(save) is { } report)
        {
            Reply<string> reply = new();
            yield return save.Visit.Kind.Report(report, reply);
            if (reply.Ending is Ending.Lost or Ending.Failed)
            {
                yield return GiveUp("FailedToConnectRetrying");
                yield break;
            }
            if (reply.IsGood)
                SceneController.NoteLoot(save.Visit.WaveGains);
        }
        SavedBattle.Forget();
        yield return EnterLobby();
    }

    private IEnumerator UpdateUserDataAndAvatar(Action succeeded)
    {
        Reply<UserDataObject> account = new();
        Reply<AvatarObject> avatar = new();
        yield return CoroutineHub.AtOnce(
            Server.Insist(new GetUserData { ignoreArr = [] }, account), Server.Insist(new GetAvatarData { UID = Account.seqID }, avatar));
        if (account.IsFailed)
        {
            yield return FailedTo("GetUserData");
            yield break;
        }
        AccountDocument.Take(account.Result);
        if (avatar.Value is not { } figure)
        {
            yield return FailedTo("GetAvatarData");
            yield break;
        }
        ClientData.instance.AvatarData = figure;
        succeeded();
    }

    private IEnumerator FailedTo(string command)
    {
        Log.Warning($"{command} Failed!");
        Transition.Text = Caption.Get("FailedToConnectRetrying");
        yield return Wait.Seconds(ReadingTime);
        GoBackToTitle();
    }

    private void ResumeBattleFailed(string why)
    {
        Appear();
        MessageBox.Show(Caption.Get("ResumeBattleFailed_title"), Caption.Get(why), () =>
        {
            Log.Warning("The interrupted battle cannot go on and is forgotten.");
            ClientData.instance.saveString = "";
            MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
        }, isCancel: false);
    }

    private IEnumerator DrawCurtain()
    {
        if (isCurtainClosed)
        {
            Tween.Stop(this, "curtain");
            isCurtainClosed = false;
            yield break;
        }
        Status("EnteringGame");
        yield return AnyPress.OrAfter(1);
        Transition.FadeOut();
        MusicManager.stop(1);
        Log.Info("Fade out music...");
        yield return AnyPress.OrAfter(CurtainTime, least: Transition.Duration);
    }
}
