using Vellmarch.Engine;

namespace Vellmarch.Client.Stories.Lessons;

/// <summary>Has somebody explain the thing on its object when the player first sees it.</summary>
public sealed class TutorialTrigger : Component
{
    /// <summary>An entry of the world's lessons: newTutorialActive in StaticData/MasterDataSwitcher.txt.</summary>
    public string tutorialKey { get; init; } = "";

    /// <summary>Each time until it has been told: somebody else may have been speaking, or the player was gone too soon.</summary>
    protected override void OnEnabled() => Teacher.Explain(tutorialKey, this);
}
