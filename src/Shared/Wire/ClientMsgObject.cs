namespace Vellmarch.Shared.Wire;

/// <summary>Actions that a message asks of the client; the values are bits.</summary>
public static class ClientMsgAct
{
    public const int Success = 1;
    public const int ShowMsg = 2;
    public const int ReloadData = 4;
    public const int RetrySendServer = 8;
    public const int BackToTitle = 16;
    public const int ResetData = 32;
}

/// <summary>A message from the server, with the actions it asks for.</summary>
public sealed class ClientMsgObject
{
    public string msg = "";
    public int act;
    public object?[]? args;

    public bool IsSuccess => Has(ClientMsgAct.Success);

    [FixedName]
    public bool IsShowMsg => Has(ClientMsgAct.ShowMsg);

    public bool IsReloadData => Has(ClientMsgAct.ReloadData);

    public bool IsRetrySendServer => Has(ClientMsgAct.RetrySendServer);

    [FixedName]
    public bool IsBackToTitle => Has(ClientMsgAct.BackToTitle);

    public bool IsResetData => Has(ClientMsgAct.ResetData);

    [FixedName]
    public void SetSuccessAct() => act |= ClientMsgAct.Success;

    [FixedName]
    public void SetShowMsgAct() => act |= ClientMsgAct.ShowMsg;

    [FixedName]
    public void SetReloadAct() => act |= ClientMsgAct.ReloadData;

    [FixedName]
    public void SetRetryAct() => act |= ClientMsgAct.RetrySendServer;

    [FixedName]
    public void SetBackToTitleAct() => act |= ClientMsgAct.BackToTitle;

    private bool Has(int bit) => (act & bit) != 0;
}
