using Vellmarch.Client.App;

namespace Vellmarch.Client.Stories;

/// <summary>What the scripts of stories and those of lessons have in common: music, sounds, and the way to another scene.</summary>
/// <param name="sounds">Stands before the names of sounds. Lessons write their whole path.</param>
public sealed class StoryCommands(string sounds)
{
    /// <summary>Plays what is heard with a line.</summary>
    public void Accompany(EventNode line)
    {
        if (line.music is { Length: > 0 } music)
            MusicManager.play(music, 1, 1);
        if (line.sound is { Length: > 0 } sound)
            SystemSFX.Play(sounds + sound);
    }

    /// <summary>Carries out a command. Words that only one kind of script knows are left to its player.</summary>
    /// <returns>Whether the game goes to another scene.</returns>
    public bool Obey(EventNode node)
    {
        switch (node.command)
        {
            case "changeScene" when int.TryParse(node.message, out int scene) && MySceneManager.IsOpenToStories(scene):
                MySceneManager.SwitchScene(scene);
                return true;
            case "changeScene":
                Log.Error("Invalid change scene command!!");
                break;
            case "impact":
                SystemSFX.Play(sounds + "fx_fistHit");
                break;
            case "mute":
                MusicManager.stop(1);
                break;
        }
        return false;
    }
}
