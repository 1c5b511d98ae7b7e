namespace Vellmarch.Client.App.Launch;

/// <summary>The texts of the launch. They are built in, for the case that no language file can be read.</summary>
internal static class LaunchTexts
{
    private static readonly Dictionary<string, string> init_tc = new()
    {
        ["GetServerConfigUrl"] = Caption.BuiltIn("取得伺服器位置中", "Looking for the server..."),
        ["GetServerConfigUrlFailed"] = Caption.BuiltIn(
            "伺服器位置取得失敗\n請檢查網路狀況後重啟遊戲", "The server cannot be found.\nPlease check the connection, and start the game again."),
        ["JoinedServerNotFound"] = Caption.BuiltIn(
            "找不到朋友的伺服器，自動重試中\n若伺服器已搬遷，請向其主人索取新的邀請",
            "Your friends' server cannot be found. Trying again...\nIf it has moved, ask its owner for the new invitation."),
        ["ServerNotTrusted"] = Caption.BuiltIn(
            "無法確認朋友伺服器的憑證，自動重試中\n請檢查本機日期，或詢問其主人",
            "Your friends' server has no valid certificate. Trying again...\nIf this device has the right date, tell the server's owner."),
        ["PlayAlone"] = Caption.BuiltIn("獨自遊玩", "Play on your own"),
        ["GetServerConfigUrlSuccess"] = Caption.BuiltIn("取得位置完成", "Server found"),
        ["EnterPrologueTitle"] = Caption.BuiltIn("序章", "Prologue"),
        ["EnterPrologueMsg"] = Caption.BuiltIn(
            "還未擁有帳號，要進入《序章》進行遊玩嗎？\n（教學關卡）", "There is no account yet. Play the prologue?\n(It shows how battles work.)"),
        ["FeedBackUrl"] = "",
        ["GetClientInfo"] = Caption.BuiltIn("取得設定檔中", "Fetching the settings..."),
        ["GetClientInfoFailed"] = Caption.BuiltIn(
            "取得設定檔失敗，請檢查網路狀況\n自動重試中", "The settings cannot be fetched. Please check the connection.\nTrying again..."),
        ["GetClientInfoSuccess"] = Caption.BuiltIn("取得設定檔完成，版本確認中", "Comparing versions..."),
        ["AppVersionError"] = Caption.BuiltIn("版本錯誤", "Wrong version"),
        ["AppVersionErrorMsg"] = Caption.BuiltIn(
            "點擊確定至商店頁面更新App", "Please get the new version of the game from its page."),
        ["AppVersionErrorMsg_noPage"] = Caption.BuiltIn(
            "請至取得遊戲的地方更新遊戲", "This server needs another version of the game. Please get it where you got this one."),
        ["StartCheckMasterData"] = Caption.BuiltIn("遊戲資料確認中", "Checking the game's data..."),
        ["CheckMasterData_MD5"] = Caption.BuiltIn("比對遊戲資料", "Comparing the game's data..."),
        ["CheckMasterData_Download"] = Caption.BuiltIn("更新遊戲資料", "Fetching the game's data..."),
        ["CheckMasterData_Extra"] = Caption.BuiltIn("解壓縮遊戲資料", "Unpacking the game's data..."),
        ["CheckMasterDataFailed"] = Caption.BuiltIn("系統", "System"),
        ["CheckMasterDataFailedMsg"] = Caption.BuiltIn(
            "遊戲資料更新失敗\n是否再試一次？", "The game's data could not be brought up to date.\nTry again?"),
        ["CheckMasterDataFinished"] = Caption.BuiltIn("更新遊戲資料完成", "The game's data is up to date"),
        ["SetupMasterData"] = Caption.BuiltIn("遊戲資料初始化", "Reading the game's data..."),
        ["SetupLanguageFile"] = Caption.BuiltIn("語言資料初始化", "Reading the texts..."),
        ["CheckAssetPackage"] = Caption.BuiltIn("比對資源檔", "Comparing the files..."),
        ["ServerConnectFailed"] = Caption.BuiltIn("連線錯誤", "The server does not answer."),
        ["OldInvitationTitle"] = Caption.BuiltIn("邀請", "Invitation"),
        ["OldInvitation"] = Caption.BuiltIn(
            "此伺服器已不再接受您的邀請，請向其主人索取新的邀請。\n在此期間，您可以獨自遊玩。",
            "This server no longer takes your invitation. Ask its owner for the new one.\nMeanwhile, you can play on your own."),
        ["ServerHasMoved"] = Caption.BuiltIn(
            "依此邀請，朋友的伺服器已搬至 {0}。\n請確認邀請來自伺服器的主人：錯誤地址的主人可能奪走您的帳號。",
            "By this invitation, your friends' server has moved to {0}.\n"
            + "Only go on if it comes from the server's owner: at a wrong address, somebody could take your account."),
        ["GoThere"] = Caption.BuiltIn("前往", "Go on"),
        ["TryAgain"] = Caption.BuiltIn("再試一次", "Try again"),
        ["CheckDownloadAssetPackage"] = Caption.BuiltIn("確認檔案下載", "Files to download"),
        ["CheckDownloadAssetPackageSize"] = Caption.BuiltIn(
            "準備下載所需要的資源檔。\n推薦使用Wi-Fi進行下載。\n下載容量：{0}", "The game has files to download.\nA fast connection is best.\nSize: {0}"),
        ["AssetPackagePrefix_download"] = Caption.BuiltIn("下載", "Fetching"),
        ["AssetPackagePrefix_loaded"] = Caption.BuiltIn("讀取", "Reading"),
        ["AssetPackageMessage"] = Caption.BuiltIn("{0}資源檔中", "{0} files..."),
        ["AssetPackageDone"] = Caption.BuiltIn("{0}資源檔完成", "{0} files: done"),
    };

    public static string Get(string key) =>
        Caption.Get("Init_" + key) is { Length: > 0 } text ? text : init_tc.GetValueOrDefault(key) ?? "";

    public static string Get(string key, string parameter) => Get(key).Replace("{0}", parameter);
}
