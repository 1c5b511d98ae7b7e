using Vellmarch.Engine;

namespace Vellmarch.Client.App;

/// <summary>The lobby is built once and kept; while the player is elsewhere it is hidden.</summary>
public static class InitPrefab
{
    /// <summary>The root of the lobby's interface; null before the first visit.</summary>
    public static SceneObject? memoryObject { get; private set; }

    public static void Close()
    {
        if (memoryObject)
            memoryObject.Hide();
    }

    public static void GoStageScene()
    {
        Close();
        MySceneManager.SwitchScene(MySceneManager.Type.STAGE);
    }

    public static void GoAvatarEditScene()
    {
        Close();
        MySceneManager.SwitchScene(MySceneManager.Type.USER_AVATAR_EDITOR);
    }

    public static void GoGVGScene()
    {
        Close();
        Scenes.Load("GuildArena");
    }
}
