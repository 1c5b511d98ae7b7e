namespace Vellmarch.Client.Stories.Lessons;

/// <summary>Starts a lesson when the player first sees its object.</summary>
public sealed class TutorialTrigger : Component
{
    /// <summary>The key of the lesson: an entry of newTutorialActive in StaticData/MasterDataSwitcher.txt.</summary>
    public string tutorialKey { get; init; } = "";

    /// <summary>Tries each time until the lesson has been told: another one may be running, or the object hidden too soon.</summary>
    protected override void OnEnabled() => Teacher.Explain(tutorialKey, this);
}
