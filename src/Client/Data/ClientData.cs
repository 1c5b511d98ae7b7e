using Vellmarch.Client.Storage;

namespace Vellmarch.Client.Data;

/// <summary>
/// The one object through which every part of the client reaches the game's data: the master tables, the player's account,
/// what is known of other players, the settings. It is made on first use and lives as long as the process.
/// </summary>
public sealed partial class ClientData
{
    private static ClientData? _instance;

    public static ClientData instance => _instance ??= new ClientData();

    /// <summary>Forgets everything, as a new start of the program would.</summary>
    public static void Restart() => _instance = null;

    /// <summary>The account with which this device logs in.</summary>
    public LocalDataCacheObject? LocalDataCache { get; set; }

    /// <summary>Whether the account document has come since the start.</summary>
    public bool IsAccountLoaded => hasUserData == "true";

    /// <summary>"true" once a document has been stored; the server is told so.</summary>
    public string hasUserData { get; set; } = "false";

    /// <summary>With this later commands prove whose they are; empty until the login has brought it.</summary>
    public string TransferID { get; set; } = "";
}
