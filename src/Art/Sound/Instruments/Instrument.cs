using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Instruments;

/// <summary>Turns the notes of a part into sound, as one player would.</summary>
public abstract class Instrument
{
    /// <summary>Seconds between two notes of a chord that is played with one hand.</summary>
    public double Strum { get; init; }

    public abstract void Play(IReadOnlyList<Note> part, Chance chance, Track track);
}

/// <summary>An instrument whose notes are let go as soon as they are made: everything plucked or struck.</summary>
public abstract class Struck : Instrument
{
    /// <summary>The longest that a note can ring.</summary>
    protected virtual double Longest => 5;

    /// <summary>Seconds until a note has died once its written length is over.</summary>
    protected virtual double Damper => double.PositiveInfinity;

    public override void Play(IReadOnlyList<Note> part, Chance chance, Track track)
    {
        float[] sheet = new float[Audio.Samples(Longest)];
        foreach (Note note in part)
        {
            double rest = Math.Min(Longest, note.Length + Damper * 1.3);
            Span<float> sound = sheet.AsSpan(0, Audio.Samples(rest));
            sound.Clear();
            Strike(note, sound, chance);
            if (rest < Longest)
                Damp(sound[Math.Min(sound.Length, Audio.Samples(note.Length))..]);
            track.Add(note.Start, sound);
        }
    }

    protected abstract void Strike(Note note, Span<float> sound, Chance chance);

    private void Damp(Span<float> tail)
    {
        double level = 1, fade = Math.Pow(0.001, 1 / (Damper * Audio.Rate));
        for (int i = 0; i < tail.Length; i++, level *= fade)
            tail[i] *= (float)level;
    }
}

/// <summary>An instrument that holds its notes with breath, bow or bellows, and so plays whole phrases.</summary>
public abstract class Sustained : Instrument
{
    protected abstract Manner Manner { get; }

    public override void Play(IReadOnlyList<Note> part, Chance chance, Track track)
    {
        foreach (IGrouping<int, Note> voice in part.GroupBy(note => note.Voice))
            foreach (List<Note> phrase in Phrases([.. voice.OrderBy(note => note.Start)]))
                track.Add(phrase[0].Start, Sound(Gesture.Of(phrase, Manner, chance), chance));
        Resonate(track.Samples, chance);
    }

    protected abstract float[] Sound(Gesture gesture, Chance chance);

    /// <summary>Adds the resonance of the instrument's body.</summary>
    protected virtual void Resonate(Span<float> sound, Chance chance)
    {
    }

    /// <summary>Splits a voice into phrases, at the places where it breathes.</summary>
    private static IEnumerable<List<Note>> Phrases(Note[] voice)
    {
        List<Note> phrase = [];
        foreach (Note note in voice)
        {
            if (phrase.Count > 0 && note.Start > phrase[^1].End + 0.03)
            {
                yield return phrase;
                phrase = [];
            }
            phrase.Add(note);
        }
        if (phrase.Count > 0)
            yield return phrase;
    }
}
