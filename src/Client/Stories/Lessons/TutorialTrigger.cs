using Vellmarch.Engine;

namespace Vellmarch.Client.Stories.Lessons;

/// <summary>Starts a lesson when the player first sees its object.</summary>
public sealed class TutorialTrigger : Component
{
    /// <summary>An entry of the world's lessons: newTutorialActive in StaticData/MasterDataSwitcher.txt.</summary>
    public string tutorialKey { get; init; } = "";

    /// <summary>Each time until it has been told: another lesson may have been running, or the player was gone too soon.</summary>
    protected override void OnEnabled() => Teacher.Explain(tutorialKey, this);
}
