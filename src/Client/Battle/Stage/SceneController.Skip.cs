using System.Collections;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Audio;
using Vellmarch.Engine;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The player need not watch what the others do.</summary>
public sealed partial class SceneController
{
    /// <summary>Behind the curtain everything happens as it would before it, only in no time and without a sound.</summary>
    private const float Haste = 40;

    private bool skipAITurn, isCovered;

    /// <summary>Leaves out what can be seen until it is the player's turn again.</summary>
    public void SkipAITurn()
    {
        if (skipAITurn || ShownTurn == GameState.Turn.Player || Battle.IsOver)
            return;
        skipAITurn = true;
        SystemSFX.GetInstance().setSFXVolume(0);
        mode.Curtain(isDrawn: true).Then(() => isCovered = skipAITurn);
    }

    /// <summary>The player may choose another speed meanwhile; that one counts afterwards.</summary>
    private void MakeHaste()
    {
        if (isCovered)
            Clock.Scale = Haste;
    }

    private IEnumerator ShowAgain()
    {
        if (!skipAITurn)
            yield break;
        skipAITurn = isCovered = false;
        Hud.ApplySpeed();
        SystemSFX.GetInstance().RefreshVolume();
        yield return mode.Curtain(isDrawn: false);
    }
}
