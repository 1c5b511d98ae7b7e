using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The key that skips the turns of the other sides.</summary>
public sealed partial class OrderHud
{
    private TealButton skip = null!;
    private UIWaitAIObject waiting = null!;

    /// <summary>
    /// Whether Space, which ends the player's turn, skips the others'. Turns also end by themselves, so somebody has to be seen moving
    /// first, and the key names it from then on.
    /// </summary>
    private bool SpaceSkips => skip.IsShown()
        && stage.Figures.Any(figure => figure.Unit.IsActived && figure.Unit.Side == stage.ShownTurn);

    private void AddSkip()
    {
        Children.Add(skip = new TealButton
        {
            Name = "skip others", Caption = "Battle_skipOthers", Width = EndTurn.Width, Height = EndTurn.Height,
            Parts = { Corner(right: Edge, bottom: Edge) },
            Clicked = () =>
            {
                ButtonSFX.Ok();
                stage.SkipAITurn();
            },
        });
        Children.Add(waiting = new UIWaitAIObject { Name = "waiting", Parts = { Corner(right: Edge, bottom: Edge + EndTurn.Height + 8) } });
    }

    /// <summary>Shows the skip key in place of the end-turn key while another side acts.</summary>
    private void OfferSkip()
    {
        bool isTheirs = stage.ShownTurn != GameState.Turn.Player && !stage.Battle.IsOver;
        skip.SetShown(isTheirs);
        skip.Caption = SpaceSkips ? "Battle_skipBySpace" : "Battle_skipOthers";
        EndTurn.SetShown(!isTheirs);
        waiting.Watch(isTheirs || (stage.IsAuto && !stage.Battle.IsOver), stage.ShownTurn);
    }
}
