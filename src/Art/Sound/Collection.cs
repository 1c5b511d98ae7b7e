using Vellmarch.Art.Sound.Effects;
using Vellmarch.Art.Sound.Music;
using Vellmarch.Art.Sound.Places;
using Vellmarch.Art.Sound.Signal;
using Vellmarch.Art.Sound.Studio;
using Vellmarch.Art.Sound.Voices;

namespace Vellmarch.Art.Sound;

/// <summary>All sounds by their plain names, for tools that record and check them.</summary>
public static class Collection
{
    /// <summary>Makes a piece, a place, or the first take of an effect.</summary>
    public static Stereo Record(string name)
    {
        if (EffectBook.Effects.Concat(VoiceBook.Calls).FirstOrDefault(effect => effect.Name == name) is { } effect)
            return effect.Record(0);
        if (PlaceBook.Places.FirstOrDefault(place => place.Name == name) is { } place)
            return place.Record();
        return Recording.Of(MusicBook.Pieces.First(piece => piece.Name == name)).Sound;
    }
}
