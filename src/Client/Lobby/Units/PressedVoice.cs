using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The voice of a unit that can be pressed: one of four lines, but not at every press of somebody impatient.</summary>
public sealed class PressedVoice
{
    private const float Patience = 0.8f;

    private static readonly (SpeakEvent When, int Line)[] lines =
        [(SpeakEvent.beforeAttack, 0), (SpeakEvent.beforeAttack, 1), (SpeakEvent.beforeAttack, 2), (SpeakEvent.stage, 0)];

    private double lastTime = -Patience;

    public void Speak(int unit)
    {
        if (Clock.RealTime - lastTime <= Patience)
            return;
        lastTime = Clock.RealTime;
        (SpeakEvent when, int line) = lines[Random.Shared.Next(lines.Length)];
        CVManager.PlayVoiceOvershadow(unit, when, line);
    }
}
