using Vellmarch.Art.Sound.Instruments;

namespace Vellmarch.Art.Sound.Effects;

/// <summary>What things are made of: the tones they give when knocked. Here the ring is in seconds.</summary>
public static class Material
{
    public static readonly Overtone[] Wood = [new(1, 1, 0.07), new(2.57, 0.5, 0.035), new(4.6, 0.25, 0.02)];
    public static readonly Overtone[] Stone = [new(1, 1, 0.035), new(1.83, 0.7, 0.03), new(2.9, 0.5, 0.02), new(4.4, 0.3, 0.015)];
    public static readonly Overtone[] Clay = [new(1, 1, 0.12), new(2.2, 0.5, 0.07), new(3.65, 0.3, 0.04)];
    public static readonly Overtone[] Glass = [new(1, 1, 0.5), new(2.32, 0.5, 0.3), new(4.25, 0.3, 0.18), new(6.6, 0.15, 0.1)];
    public static readonly Overtone[] Coin = [new(1, 1, 0.3), new(1.37, 0.8, 0.26), new(2.13, 0.5, 0.2), new(2.9, 0.35, 0.12)];
    public static readonly Overtone[] Pan =
    [
        new(1, 1, 0.4), new(1.52, 0.8, 0.3), new(2.41, 0.6, 0.24), new(3.14, 0.5, 0.18), new(4.37, 0.35, 0.12), new(6.1, 0.2, 0.08),
    ];
    public static readonly Overtone[] Blade =
    [
        new(1, 0.7, 0.5), new(1.47, 0.9, 0.42), new(2.09, 1, 0.34), new(2.76, 0.7, 0.28), new(3.62, 0.6, 0.22), new(5.1, 0.4, 0.15),
    ];
}
