using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Session;

/// <summary>Volumes in percent, switches and the window, as stored in the file.</summary>
public sealed class SystemSetting
{
    public int Volumn_Background { get; set; } = 100;

    public int Volumn_System { get; set; } = 75;

    public int Volumn_CV { get; set; } = 50;

    public string? PushID { get; set; }

    public bool isPushSetToServer { get; set; } = true;

    public bool isEnablePush { get; set; } = true;

    public bool isDisableBuffFX { get; set; }

    /// <summary>The player's last window size; 0 before the player has changed it.</summary>
    public int WindowWidth { get; set; }

    public int WindowHeight { get; set; }

    public bool isFullScreen { get; set; }
}

/// <summary>The player's notification settings on the server.</summary>
public sealed class PushDataObject
{
    public string? PushID { get; set; }

    public bool isPushSetToServer { get; set; }

    public bool isEnablePush { get; set; }
}

/// <summary>The player's own settings.</summary>
public sealed class PlayerSettings
{
    /// <summary>The file of the settings, which belong to the device.</summary>
    internal const string File = "SystemSetting";

    private SystemSetting? _systemSetting;

    public PushDataObject? pushDataObject { get; set; }

    public SystemSetting systemSetting => _systemSetting ??=
        Json.TryRead(LocalFileHandler.instance.Load(File), out SystemSetting? saved) ? saved : new SystemSetting();

    public void SaveSystemSetting() => LocalFileHandler.instance.Save(Json.Write(systemSetting), File);
}
