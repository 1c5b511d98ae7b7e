using Vellmarch.Art.Sound.Effects;
using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound.Places;

/// <summary>The areas of the march by the names of their tiles. All of them lie far below the music.</summary>
public static class PlaceBook
{
    public static IReadOnlyList<Place> Places { get; } =
    [
        // Late sun, hens, a kettle somewhere.
        new("Village", -33,
            [new(420, 0.7, 0.15, 2, 0.6), new(3200, 0.8, 0.036, 3, 0.7)],
            [
                new(static table => AnimalCalls.Hen(table, 0, 0.5), 5, -8, 0.6),
                new(static table => table.Play(0, "kettle", "D5 - A - - -", 0.3, 0.4, 0.3), 1, -16, 0.9),
                new(static table => AnimalCalls.Goat(table, 0, 0.5), 1, -14, 0.9),
            ]),
        // An owl, drops and a door, far away.
        new("VillageNight", -38,
            [new(260, 0.7, 0.15, 1, 0.5), new(900, 3, 0.036, 2, 0.9)],
            [
                new(static table => AnimalCalls.Owl(table, 0, 0.4), 1, -8, 0.9),
                new(FarSounds.Drip, 3, -14, 1),
                new(FarSounds.Door, 1, -10, 1),
            ]),
        new("Fen", -33,
            [new(600, 0.6, 0.09, 2, 0.6), new(2400, 1.2, 0.024, 3, 0.8)],
            [
                new(static table => AnimalCalls.Frog(table, 0, 0.6), 9, -9, 0.5),
                new(static table => AnimalCalls.Peeper(table, 0, 0.25), 34, -15, 0.7),
                new(FarSounds.Drip, 7, -10, 0.3),
                new(static table => table.Play(0, "bell", "A4 - - -", 0.4, 0.5, 0.5), 1, -16, 1),
            ]),
        // Hammers exactly on the beat.
        new("Quarry", -33,
            [new(300, 0.6, 0.15, 1, 0.3), new(1500, 0.7, 0.03, 2, 0.5)],
            [
                new(FarSounds.Hammer, 16, -8, 0.6) { IsPunctual = true },
                new(static table => table.Creak(0, 0.7, 260, 0.3), 2, -14, 0.8),
                new(static table => table.Air(0, 0.05, 0.9, 2600, 1300, 0.4), 2, -14, 0.7),
            ]),
        // Wind, and one flute.
        new("Snow", -33,
            [new(340, 1, 0.18, 2, 0.8), new(820, 4, 0.09, 3, 0.95), new(2100, 5, 0.024, 5, 0.95)],
            [
                new(static table => table.Play(0, "flute", "B4 - E - - - -", 0.45, 0.4, 0.3), 1, -15, 1),
                new(static table => table.Creak(0, 0.5, 330, 0.25), 2, -16, 0.6),
            ]),
        // Surf, gulls, and slow footsteps.
        new("Rim", -32,
            [new(520, 0.5, 0.27, 3, 0.85), new(2600, 0.6, 0.09, 3, 0.95)],
            [
                new(static table => AnimalCalls.Seagull(table, 0, 0.5), 3, -10, 0.8),
                new(FarSounds.HillFoot, 2, -13, 1) { IsPunctual = true },
            ]),
        new("Church", -36,
            [new(210, 0.8, 0.15, 1, 0.5), new(560, 5, 0.06, 2, 0.95)],
            [new(FarSounds.Drip, 6, -8, 0.8), new(static table => table.Creak(0, 0.6, 240, 0.3), 1, -12, 0.9)])
        {
            Room = Room.Hall,
        },
    ];
}
