using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>The buttons of a game pad, by where they are. The numbers are those that windows report.</summary>
public enum PadButton
{
    None, CrossUp, CrossRight, CrossDown, CrossLeft, Upper, Right, Lower, Left,
    LeftShoulder, LeftTrigger, RightShoulder, RightTrigger, View, Home, Menu, LeftStick, RightStick,
}

/// <summary>Lets a game pad do what the keys do, so that pages and battles need nothing for it.</summary>
public sealed class GamePad
{
    /// <summary>How far a stick has to lean until it counts, and how far back until it no longer does.</summary>
    private const float Leans = 0.55f, Rests = 0.35f;

    /// <summary>Seconds until a held direction repeats, and from then on.</summary>
    private const double FirstRepeat = 0.4, NextRepeats = 0.12;

    private static readonly Dictionary<PadButton, Key[]> Meant = new()
    {
        [PadButton.CrossUp] = [Key.Up], [PadButton.CrossRight] = [Key.Right], [PadButton.CrossDown] = [Key.Down], [PadButton.CrossLeft] = [Key.Left],
        [PadButton.Lower] = [Key.Enter], [PadButton.Right] = [Keys.Back], [PadButton.Left] = [Key.Space], [PadButton.Upper] = [Key.C],
        [PadButton.LeftShoulder] = [Key.LeftShift, Key.Tab], [PadButton.RightShoulder] = [Key.Tab],
        [PadButton.LeftTrigger] = [Key.Q], [PadButton.RightTrigger] = [Key.E],
        [PadButton.View] = [Key.R], [PadButton.Menu] = [Keys.Back], [PadButton.LeftStick] = [Key.G], [PadButton.RightStick] = [Key.F],
    };

    private List<Key> held = [];
    private double repeatsAt;

    /// <param name="buttons">All that are held.</param>
    /// <param name="left">Where the left stick leans, from -1 to 1; y points up.</param>
    /// <param name="seconds">The time now.</param>
    /// <returns>Whether that meant anything new.</returns>
    public bool Tell(IEnumerable<PadButton> buttons, Vector2 left, Vector2 right, double seconds)
    {
        IEnumerable<Key> pressed = buttons.Where(Meant.ContainsKey).SelectMany(static button => Meant[button]);
        IEnumerable<Key> leaning = [.. Lean(left, Key.Left, Key.Right, Key.Down, Key.Up), .. Lean(right, Key.A, Key.D, Key.S, Key.W)];
        List<Key> meant = [.. pressed.Concat(leaning).Distinct()];
        List<Key> gone = [.. held.Except(meant).Reverse()], come = [.. meant.Except(held)];
        gone.ForEach(Keys.Release);
        come.ForEach(Keys.Press);
        held = meant;
        if (gone.Count + come.Count > 0)
        {
            repeatsAt = seconds + FirstRepeat;
            return true;
        }
        if (seconds < repeatsAt || !held.Exists(IsArrow))
            return false;
        repeatsAt = seconds + NextRepeats;
        held.FindAll(IsArrow).ForEach(Keys.Press);
        return true;
    }

    private static bool IsArrow(Key key) => key is Key.Left or Key.Right or Key.Up or Key.Down;

    /// <summary>The one direction in which a stick leans most.</summary>
    private IEnumerable<Key> Lean(Vector2 stick, Key left, Key right, Key down, Key up)
    {
        bool isAcross = MathF.Abs(stick.X) > MathF.Abs(stick.Y);
        float way = isAcross ? stick.X : stick.Y;
        Key key = isAcross ? way < 0 ? left : right : way < 0 ? down : up;
        return MathF.Abs(way) > (held.Contains(key) ? Rests : Leans) ? [key] : [];
    }
}
