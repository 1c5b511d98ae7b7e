namespace Vellmarch.Client.App.Launch;

/// <summary>The texts of the launch. They are built in, for the case that no language file can be read.</summary>
internal static class LaunchTexts
{
    private static readonly Dictionary<string, string> init_tc = new()
    {
        ["GetServerConfigUrl"] = "取得伺服器位置中",
        ["GetServerConfigUrlFailed"] = "伺服器位置取得失敗\n請檢查網路狀況後重啟遊戲",
        ["GetServerConfigUrlSuccess"] = "取得位置完成",
        ["EnterPrologueTitle"] = "序章",
        ["EnterPrologueMsg"] = "還未擁有帳號，要進入《序章》進行遊玩嗎？\n（教學關卡）",
        ["FeedBackUrl"] = "",
        ["GetClientInfo"] = "取得設定檔中",
        ["GetClientInfoFailed"] = "取得設定檔失敗，請檢查網路狀況\n自動重試中",
        ["GetClientInfoSuccess"] = "取得設定檔完成，版本確認中",
        ["AppVersionError"] = "版本錯誤",
        ["AppVersionErrorMsg"] = "點擊確定至商店頁面更新App",
        ["StartCheckMasterData"] = "遊戲資料確認中",
        ["CheckMasterData_MD5"] = "比對遊戲資料",
        ["CheckMasterData_Download"] = "更新遊戲資料",
        ["CheckMasterData_Extra"] = "解壓縮遊戲資料",
        ["CheckMasterDataFailed"] = "系統",
        ["CheckMasterDataFailedMsg"] = "遊戲資料更新失敗\n是否再試一次？",
        ["CheckMasterDataFinished"] = "更新遊戲資料完成",
        ["SetupMasterData"] = "遊戲資料初始化",
        ["SetupLanguageFile"] = "語言資料初始化",
        ["CheckAssetPackage"] = "比對資源檔",
        ["ServerConnectFailed"] = "連線錯誤",
        ["CheckDownloadAssetPackage"] = "確認檔案下載",
        ["CheckDownloadAssetPackageSize"] = "準備下載所需要的資源檔。\n推薦使用Wi-Fi進行下載。\n下載容量：{0}",
        ["AssetPackagePrefix_download"] = "下載",
        ["AssetPackagePrefix_loaded"] = "讀取",
        ["AssetPackageMessage"] = "{0}資源檔中",
        ["AssetPackageDone"] = "{0}資源檔完成",
    };

    public static string Get(string key) =>
        Caption.Get("Init_" + key) is { Length: > 0 } text ? text : init_tc.GetValueOrDefault(key) ?? "";

    public static string Get(string key, string parameter) => Get(key).Replace("{0}", parameter);
}
