using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Lets the player skip the turns of the other sides.</summary>
public sealed partial class SceneController
{
    /// <summary>The speed of skipped turns. They run as usual behind a curtain, only faster and without sound.</summary>
    private const float Haste = 40;

    private bool skipAITurn, isCovered;

    /// <summary>Whether turns are being skipped behind the curtain.</summary>
    public bool IsSkipping => skipAITurn;

    /// <summary>Skips ahead to the player's next turn.</summary>
    public void SkipAITurn()
    {
        if (skipAITurn || ShownTurn == GameState.Turn.Player || Battle.IsOver)
            return;
        Cover();
    }

    /// <summary>Draws the curtain, and hurries what happens behind it.</summary>
    private void Cover()
    {
        skipAITurn = true;
        SystemSFX.GetInstance().setSFXVolume(0);
        mode.Curtain(isDrawn: true).Then(() =>
        {
            isCovered = skipAITurn;
            MakeHaste();
        });
    }

    /// <summary>Keeps the speed of skipped turns, even if the player chooses another one for later.</summary>
    private void MakeHaste()
    {
        if (isCovered)
            Clock.Scale = Haste;
    }

    internal IEnumerator ShowAgain()
    {
        if (!skipAITurn)
            yield break;
        skipAITurn = isCovered = false;
        Hud.ApplySpeed();
        SystemSFX.GetInstance().RefreshVolume();
        yield return mode.Curtain(isDrawn: false);
    }
}
