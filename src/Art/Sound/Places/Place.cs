using Vellmarch.Art.Sound.Effects;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound.Places;

/// <summary>Air or water that never stops: noise around a frequency, which comes and goes.</summary>
/// <param name="Swells">How often it rises while the sound goes round once; a whole number, or else the loop would be heard.</param>
/// <param name="Depth">From 0, always the same, to 1, gone in between.</param>
public sealed record Breeze(double Hertz, double Focus, double Level, int Swells, double Depth);

/// <summary>A sound that is heard now and then.</summary>
/// <param name="Times">How often while the sound goes round once.</param>
/// <param name="Level">In decibels against the others.</param>
/// <param name="Distance">From 0 close by to 1 beyond the fields.</param>
public sealed record Guest(Action<Foley> Make, int Times, double Level, double Distance)
{
    /// <summary>Whether the sound comes at even intervals instead of random ones.</summary>
    public bool IsPunctual { get; init; }
}

/// <summary>The background sound of a place, which loops without a seam.</summary>
public sealed record Place(string Name, double Loudness, Breeze[] Air, Guest[] Guests)
{
    private const double Seconds = 24;

    public Room Room { get; init; } = Room.Valley;

    public Stereo Record()
    {
        int length = Audio.Samples(Seconds);
        Desk desk = new(length, loops: true, Room);
        Stereo part = new(new float[length], new float[length]);
        foreach ((int number, Breeze breeze) in Air.Index())
        {
            Blow(part.Left, breeze, Chance.For(Name, 2 * number));
            Blow(part.Right, breeze, Chance.For(Name, 2 * number + 1));
        }
        desk.Add(part, 0, 0);
        foreach ((int number, Guest guest) in Guests.Index())
        {
            part.Clear();
            Invite(part, guest, Chance.For(Name, 100 + number));
            desk.Add(part, guest.Distance, guest.Level);
        }

        Stereo sound = desk.Finish();
        sound.Scale(Audio.Gain(Loudness - Studio.Loudness.Of(sound)));
        Master.Limit(sound, loops: true);
        return sound;
    }

    private static void Blow(float[] ear, Breeze breeze, Chance chance)
    {
        float[] noise = [.. ear.Select(_ => chance.Noise())];
        double begin = chance.Between(0, 1);
        Filter mouth = new(breeze.Hertz, breeze.Focus);

        // The filter runs up to the end first, and so it begins as it will end.
        for (int i = -Audio.Rate; i < ear.Length; i++)
        {
            double round = (double)i / ear.Length, swell = 0.5 + 0.5 * Math.Sin(Math.Tau * (breeze.Swells * round + begin));
            if (i % 64 == 0)
                mouth.Tune(breeze.Hertz * (0.85 + 0.3 * swell), breeze.Focus);
            float air = mouth.Band(noise[i < 0 ? i + ear.Length : i]);
            if (i >= 0)
                ear[i] += (float)(breeze.Level * (1 - breeze.Depth * swell)) * air;
        }
    }

    private static void Invite(Stereo part, Guest guest, Chance chance)
    {
        Track left = new(part.Length, loops: true), right = new(part.Length, loops: true);
        double share = Seconds / guest.Times, side = chance.Between(0.3, 0.9) * Math.Sign(chance.Noise());
        for (int visit = 0; visit < guest.Times; visit++)
        {
            Foley table = new(new Chance((int)(chance.Noise() * int.MaxValue)));
            guest.Make(table);
            double at = share * (visit + (guest.IsPunctual ? 0 : chance.Between(0, 1.4)));
            double angle = ((guest.IsPunctual ? side : chance.Between(-0.9, 0.9)) + 1) * Math.PI / 4;
            left.Add(at, table.Track.Samples, (float)Math.Cos(angle));
            right.Add(at, table.Track.Samples, (float)Math.Sin(angle));
        }
        Track.Mix(part.Left, left.Samples, 1);
        Track.Mix(part.Right, right.Samples, 1);
    }
}
