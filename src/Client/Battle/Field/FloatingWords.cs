using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Battle.Field;

/// <summary>Finds a place for each word and number that rises from a unit, so that none hides another.</summary>
public static class FloatingWords
{
    private const float LineGap = 14;

    /// <summary>The words that rise in a layer now.</summary>
    public static IEnumerable<AirText> In(SceneObject? layer) =>
        (layer?.Children ?? []).Select(static child => child.Get<AirText>()).OfType<AirText>();

    /// <summary>The room that words take when they have risen.</summary>
    public static Box RoomOf(AirText words) =>
        Box.At(words.Object.Position.X, words.Object.Position.Y + words.Rise, WidthOf(words), words.Style.Size);

    /// <summary>
    /// Gives new words the lowest place that is free of all others, also of those over neighbours; where the bars at the upper edge leave
    /// no room for it, the highest one below. They rise only to the first place: on the way to another one they would cross the others.
    /// </summary>
    /// <param name="headroom">The height of the bars at the upper edge.</param>
    public static void Place(AirText words, float headroom)
    {
        float height = words.Style.Size, foot = words.Object.Position.Y, highest = Screen.Visible.Top - headroom - height / 2 - foot;
        AirText[] others = [.. In(words.Parent).Where(other => other != words && IsAbove(other)).OrderBy(TopOf)];
        float first = Math.Min(words.Rise, highest), place = FreeFrom(others, 1);
        if (place > highest)
            place = FreeFrom([.. others.Reverse()], -1);
        if (place != first)
            words.Rise = 0;
        // The bars must not hide them either when the view moves.
        WorldAnchor anchor = words.Object.Get<WorldAnchor>()!;
        (anchor.Aside, anchor.Room) = (new Vector2(0, place - words.Rise), new Box(0, 0, 0, headroom + height / 2 + words.Rise));
        // The next words may follow before it is placed.
        words.Object.Position += new Vector3(0, place - words.Rise, 0);

        float TopOf(AirText word) => word.Object.Position.Y + word.Rise - foot;

        float FreeFrom(AirText[] taken, int way)
        {
            float free = first;
            foreach (AirText other in taken)
            {
                float room = (other.Style.Size + height) / 2 + LineGap;
                if (Math.Abs(TopOf(other) - free) < room)
                    free = TopOf(other) + way * room;
            }
            return free;
        }

        bool IsAbove(AirText other) =>
            Math.Abs(other.Object.Position.X - words.Object.Position.X) < (WidthOf(other) + WidthOf(words)) / 2;
    }

    private static float WidthOf(AirText words) => Pen.Measure(words.Text, words.Style).X;
}
