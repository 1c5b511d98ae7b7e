using Vellmarch.Art.Sound.Instruments;
using Vellmarch.Art.Sound.Notation;
using Vellmarch.Art.Sound.Signal;

namespace Vellmarch.Art.Sound.Ears;

/// <summary>
/// Listens to all players at once, accompaniment included, for notes a semitone (or a ninth of that kind) apart that stay
/// together long enough to hurt.
/// </summary>
public static class Clashes
{
    private const double Patience = 1;

    public static IEnumerable<string> Find(Score score)
    {
        (string Player, Note Note)[] notes = [.. Performer.Play(score).Parts
            .SelectMany(part => part.Notes, (part, note) => (part.Instrument, note))
            .Where(played => played.note.Pitch > 0)
            .OrderBy(played => played.note.Start)];
        for (int i = 0; i < notes.Length; i++)
        {
            (string player, Note held) = notes[i];
            foreach ((string other, Note note) in notes.Skip(i + 1).TakeWhile(later => later.Note.Start < held.End - Patience))
                if (note.End > note.Start + Patience && Math.Abs(held.Pitch - note.Pitch) is 1 or 13)
                    yield return $"{note.Start:0} s: {player} {Pitch.Name(held.Pitch)} hurts {other} {Pitch.Name(note.Pitch)}";
        }
    }
}
