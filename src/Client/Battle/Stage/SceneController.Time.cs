using Vellmarch.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The time limit of a battle.</summary>
public sealed partial class SceneController
{
    /// <summary>When the current try began, in real time without the machine's sleep; null until the units can be led.</summary>
    private double? startTime;

    /// <summary>The seconds that are left for the battle: those of its kind, or else those of the stage; null without a limit.</summary>
    private float? TimeLeft => Visit.Kind.TimeLeft
        ?? (Battle.quest.timeLimitSec < 0 || Shared is not null ? null
            : Battle.quest.timeLimitSec - (float)(Clock.RealTime - (startTime ?? Clock.RealTime)));

    /// <summary>Shows the time that is left for the battle, and ends it when there is none.</summary>
    private void WatchTime()
    {
        if (Clock.HasSlept)
            startTime += Clock.FrameLength;
        if (!Ending.IsFighting || counted is not null || TimeLeft is not { } left)
            return;
        Hud.Time.Show();
        Hud.Time.Show("", Math.Max(0, left));
        bool isOfKind = Visit.Kind.TimeLeft is not null;
        // The last attack may still count, unless the kind of battle ends it as it stands.
        if (left > 0 || (!isOfKind && Actions.IsRunning))
            return;
        if (!isOfKind && !Battle.IsOver)
        {
            foreach (Happening one in Battle.Do(new StageCommand { type = StageCommand.CommandType.TimeUp }))
                Speech.Hear(one);
        }
        Ending.Begin();
    }
}
