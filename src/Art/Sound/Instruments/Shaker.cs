using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>Grains in a pod: each stroke is a crowd of tiny knocks that gathers, peaks and scatters.</summary>
public sealed class Shaker : Struck
{
    public double Hertz { get; init; } = 6200;

    protected override double Longest => 0.3;

    protected override void Strike(Note note, Span<float> sound, Chance chance)
    {
        // "s" throws the grains forward, "b" brings them back, softer and a little duller.
        bool back = note.Stroke == 'b';
        double gather = (back ? 0.045 : 0.03) * chance.About(0.2), scatter = (back ? 0.05 : 0.065) * chance.About(0.2);
        Filter pod = new(Hertz * (back ? 0.85 : 1) * chance.About(0.05), 1.4), shell = new(Hertz * 1.7, 1);
        double strength = Math.Pow(note.Force, 1.3) * (back ? 0.6 : 1);
        for (int i = 0; i < sound.Length; i++)
        {
            double time = (double)i / Audio.Rate;
            double crowd = time < gather ? Math.Pow(time / gather, 2) : Math.Exp(-(time - gather) / scatter * 3);
            float grain = chance.Noise();
            grain *= grain * grain;
            sound[i] = (float)(strength * crowd) * (pod.Band(grain) + 0.4f * shell.Band(grain));
        }
    }
}
