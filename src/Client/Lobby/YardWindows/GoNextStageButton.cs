using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The key to the next stage of the story, in the yard. It opens the choice of difficulty and ally.</summary>
public sealed class GoNextStageButton : EnamelButton
{
    private (QuestGroupObject Area, QuestObject Stage)? next;

    public GoNextStageButton() => (Enamel, Clicked) = (Enamel.Teal, GoNextStage);

    /// <summary>Whether there is a next stage.</summary>
    public bool HasNext => next is not null;

    /// <summary>Finds the next stage. After the last one the key is hidden.</summary>
    public void Setup()
    {
        next = NewNextStage.FindNext(ClientData.instance.userData);
        this.SetShown(next is not null);
        if (next is { } found)
            Text = Session.Caption.Get("GoNextStage", $"{found.Area.groupId}-{found.Stage.id}");
    }

    private void GoNextStage()
    {
        ButtonSFX.Ok();
        if (next is { } found)
            QuestDiffPanel.Ask(found.Area.groupId, found.Stage);
    }
}
