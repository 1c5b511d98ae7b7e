using Vellmarch.Battle.Rules;
using Vellmarch.Client.Audio;
using Vellmarch.Engine;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>While others act, one key leaves out what they do.</summary>
public sealed partial class BattleHud
{
    private TealButton skip = null!;
    private UIWaitAIObject waiting = null!;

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

    /// <summary>While others act, the key that ends the player's turn makes way.</summary>
    private void OfferSkip()
    {
        var isTheirs = stage.ShownTurn != GameState.Turn.Player && !stage.Battle.IsOver;
        skip.SetShown(isTheirs);
        EndTurn.SetShown(!isTheirs);
        waiting.Watch(isTheirs || (stage.IsAuto && !stage.Battle.IsOver), stage.ShownTurn);
    }
}
