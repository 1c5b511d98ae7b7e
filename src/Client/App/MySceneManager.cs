namespace Vellmarch.Client.App;

/// <summary>The scenes by their numbers.</summary>
public static class MySceneManager
{
    private static readonly string[] Names =
        ["Logo", "Title", "Op", "UISystemGen", "UISystem", "Stage", "", "", "", "BattleResult", "Gacha", "UserAvatarEdit"];

    /// <summary>The scenes that a story may open. Scripts can come from a server, and not every scene is made for players.</summary>
    private static readonly Type[] OpenToStories = [Type.LOGO, Type.TITLE, Type.OP, Type.LOBBY];

    public enum Type
    {
        LOGO = 1,
        TITLE,
        OP,
        SYSTSEM_GEN,
        LOBBY,
        STAGE,
        BATTLE_RESULT = 10,
        GACHA,
        USER_AVATAR_EDITOR,
    }

    /// <summary>The name of a scene; empty where there is none.</summary>
    private static string NameOf(Type type) => Names.ElementAtOrDefault((int)type - 1) ?? "";

    /// <summary>Hides the lobby, and loads a scene with the next frame, so that the caller can finish its step.</summary>
    public static SceneLoad SwitchScene(Type type)
    {
        InitPrefab.Close();
        return Engine.Scenes.Load(NameOf(type));
    }

    public static SceneLoad SwitchScene(int buildIndex)
    {
        InitPrefab.Close();
        return Engine.Scenes.Load(buildIndex);
    }

    public static bool IsOpenToStories(int buildIndex) =>
        OpenToStories.Any(type => NameOf(type) == Engine.Scenes.NameOf(buildIndex));
}
