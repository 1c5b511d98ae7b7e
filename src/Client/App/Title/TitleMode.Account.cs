using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Settings;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.App.Title;

/// <summary>The commands for the account of this device and its files.</summary>
public sealed partial class TitleMode
{
    private const int RightCode = 0, MostTries = 3;

    /// <summary>Seconds in which the server has to tell the code of an account. Nobody waits longer for a mere help.</summary>
    private const float LongestSearch = 15;

    private void OnClickTransferAccount()
    {
        TransferPanel.Input.Value = "";
        TransferPanel.Show();
    }

    private void OnClickCloseTransferAccount()
    {
        TransferPanel.Hide();
    }

    private void OnClickSetTransferAccount()
    {
        if (TransferPanel.Input.Value.Trim() == "")
            return;
        ButtonSFX.Ok();
        StartRoutine(TakeOver(TransferPanel.Input.Value.Trim()));
    }

    /// <summary>Asks before another account takes the place of one that this device has already.</summary>
    private IEnumerator TakeOver(string code)
    {
        TransferPanel.Hide();
        // An earlier move may have succeeded without an answer. Until that is known, its secret must not be replaced.
        if (Credential.Move is { } begun && begun.Code != code)
        {
            yield return FinishMove();
            if (Credential.Move is not null)
            {
                MessageBox.Show(Caption.Get("Error"), Caption.Get("errorConnectFail"), TransferPanel.Show, isCancel: false);
                yield break;
            }
        }
        string? formerCode = null;
        Reply<string> login = new();
        yield return FindWayBack(login, word => formerCode = word);
        // An account that has moved away cannot be lost here.
        if (Account.seqID == NoAccount || login.Refusal?.Word == Login.MovedAccount)
        {
            yield return SetTransferAccount(code, formerCode: "");
            yield break;
        }
        // Without the server there is no other account either, and the way back to this one is worth another try.
        if (formerCode is null)
        {
            MessageBox.Show(Caption.Get("Error"), Caption.Get("errorConnectFail"), TransferPanel.Show, isCancel: false);
            yield break;
        }
        MessageBox.ShowLoss(
            Caption.Get("TransferAccountTitle"), Caption.Get("TransferAccountReplace") + WayBack("ClearAccount_wayBack", formerCode),
            () => StartRoutine(SetTransferAccount(code, formerCode)));
    }

    /// <param name="formerCode">The code that brings back the account that this device forgets; empty for none.</param>
    private IEnumerator SetTransferAccount(string code, string formerCode)
    {
        // The account gets a new secret, so that the former device can no longer open it. A wrong code must not cost this device's own
        // secret where only that can bring back an account whose file was lost.
        if (!(LocalDataCacheObject.HasOnlySecret || Account.Save()) || Credential.BeginMove(code) is not { } begun)
        {
            MessageBox.Show(Caption.Get("Error"), Caption.Get("DiskFull"), null, isCancel: false);
            yield break;
        }
        Reply<SetTransferAccount.Moved> reply = new();
        yield return Server.Do(new SetTransferAccount { deviceID = begun.Secret, transferID = begun.Code }, reply);
        if (reply.Value is not { } moved)
        {
            ForgetRefused(reply);
            yield break;
        }
        if (EndMove(begun, moved))
            TellEnd(
                Caption.Get("TransferAccountTitle"), Caption.Get("TransferAccountDone") + WayBack("TransferAccount_wayBack", formerCode),
                formerCode, ReturnToTitle);
        else
            MessageBox.Show(Caption.Get("Error"), Caption.Get("TransferAccountWrongCode"), TransferPanel.Show, isCancel: false);
    }

    /// <summary>Asks again for an account whose move to this device was not answered.</summary>
    private static IEnumerator FinishMove()
    {
        if (Credential.Move is not { } begun)
            yield break;
        Reply<SetTransferAccount.Moved> reply = new();
        yield return Server.Insist(new SetTransferAccount { deviceID = begun.Secret, transferID = begun.Code }, reply);
        if (reply.Value is { } moved)
            EndMove(begun, moved);
        else
            ForgetRefused(reply);
    }

    /// <summary>A move that the server has refused for good has not happened, and must not stand in the way of the next login.</summary>
    private static void ForgetRefused(Reply<SetTransferAccount.Moved> reply)
    {
        if (reply.Refusal?.Word is Shared.Requests.SetTransferAccount.TooManyTries or Shared.Requests.SetTransferAccount.TooManyMoves)
            Credential.EndMove();
    }

    /// <returns>Whether the account is on this device now; otherwise the code was wrong.</returns>
    private static bool EndMove(BegunMove begun, SetTransferAccount.Moved moved)
    {
        bool isHere = moved is { code: RightCode, UID.Length: > 0 };
        if (!isHere || Adopt(moved.UID, begun.Secret))
            Credential.EndMove();
        if (isHere)
            TeamCommits.Forget(moved.UID);
        return isHere;
    }

    /// <summary>
    /// Makes an account the one of this device. The notes about the former one and its interrupted battle are put aside until it comes
    /// back; the pages of its lobby are forgotten.
    /// </summary>
    /// <returns>Whether the account is saved for the next start.</returns>
    private static bool Adopt(string uid, string secret)
    {
        if (Account.seqID != uid)
        {
            AccountNotes.PutAside(Account.seqID);
            SavedBattle.Forget();
            AccountNotes.TakeOut(uid);
        }
        if (LocalDataCacheObject.HasOnlySecret)
            LocalDataCacheObject.KeepFormer();
        InitPrefab.Forget();
        (Account.deviceID, Account.seqID, Account.publicID) = (secret, uid, "");
        ClientData.instance.TransferID = "";
        return SaveAccount();
    }

    private void OnClickClearCache()
    {
        ButtonSFX.Ok();
        MessageBox.Show(Caption.Get("System"), Caption.Get("ClearCacheMsg"), () => StartRoutine(ClearCache()), null);
    }

    private IEnumerator ClearCache()
    {
        AssetPackageManager.ClearKept();
        DownloadImgManager.Clear();
        StoryPictures.Clear();
        yield return Wait.UntilPlayer(() => !MessageBox.showing);
        MessageBox.Show(Caption.Get("ClearCache"), Caption.Get("Done"), ReturnToTitle, isCancel: false);
    }

    private void OnClickClearAccount()
    {
        ButtonSFX.Ok();
        StartRoutine(ClearAccount());
    }

    /// <summary>
    /// The account stays on the server; this device forgets it after two questions, which show the code that brings it back.
    /// </summary>
    private IEnumerator ClearAccount()
    {
        string? found = null;
        yield return FindWayBack(new Reply<string>(), word => found = word);
        string code = found ?? "";
        string wayBack = found is null ? "\n" + Caption.Get("ClearAccount_noAnswer") : WayBack("ClearAccount_wayBack", code);
        MessageBox.ShowLoss(Caption.Get("ClearferAccountTitle"), Caption.Get("ClearAccountMsg1") + wayBack, () =>
            MessageBox.ShowLoss(Caption.Get("ClearferAccountTitle"), Caption.Get("ClearAccountMsg2") + wayBack, () =>
            {
                AccountNotes.PutAside(Account.seqID);
                Account.Clear();
                // One that was to bring this account back would give it to whoever comes next.
                Credential.ForgetNext();
                SavedBattle.Forget();
                TellEnd(
                    Caption.Get("ClearferAccountTitle"), Caption.Get("Done") + WayBack("ClearAccount_wayBack", code), code, ReturnToTitle);
            }));
    }

    /// <summary>The line that tells how to come back to an account; empty without a code.</summary>
    private static string WayBack(string caption, string code) => code == "" ? "" : "\n" + Caption.Get(caption, code);

    /// <summary>Tells that this device has forgotten an account. A code that brings it back can be copied.</summary>
    private void TellEnd(string title, string text, string code, Action next)
    {
        if (code == "")
        {
            MessageBox.Show(title, text, next, isCancel: false);
            return;
        }
        Answer copy = new(Caption.Get("CopyAndClose"), () =>
        {
            AccountCodes.Copy(code);
            next();
        });
        MessageBox.Show(title, text, ok: new Answer(Caption.Get("Confirm"), next), offer: copy);
    }

    /// <summary>Finds the code that brings back this device's account.</summary>
    /// <param name="login">Gets the server's answer to the login.</param>
    /// <param name="found">Gets the code; empty where none can be had, and null while the server does not answer.</param>
    private IEnumerator FindWayBack(Reply<string> login, Action<string?> found)
    {
        LoadingPanel.Show();
        Reply<string> code = new();
        Routine search = StartRoutine(AskTransferCode(login, code));
        yield return Wait.Until("the code of the account", () => search.IsDone, LongestSearch);
        search.Stop();
        LoadingPanel.Close();
        bool isHeard = Account.seqID == NoAccount || (login.IsGood ? code : login).IsAnswered;
        found(isHeard ? code.Value ?? "" : null);
    }

    /// <summary>Requests the transfer code; there is none without an account or without the server.</summary>
    private static IEnumerator AskTransferCode(Reply<string> login, Reply<string> code)
    {
        if (Account.seqID == NoAccount)
            yield break;
        // An account whose server is gone can be forgotten, too.
        for (int tries = 0; tries < MostTries && !login.IsAnswered; tries++)
        {
            if (tries > 0)
                yield return Wait.RealSeconds(1);
            yield return Server.LogInOnce(Account.seqID, login);
        }
        for (int tries = 0; tries < MostTries && login.IsGood && !code.IsAnswered; tries++)
            yield return Server.AskQuietly(new GetTransferID { deviceID = Account.deviceID }, code);
    }
}
