using Vellmarch.Engine;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Reads the colours that tables hold as text.</summary>
public static class Colors
{
    private static readonly Color Nothing = new(0, 0, 0, 0);

    extension(JsonColor color)
    {
        public Color GetColor() => new(color.r / 255f, color.g / 255f, color.b / 255f, color.a / 255f);
    }

    extension(AvatarStyleObject style)
    {
        /// <summary>The colour of six or eight hex digits; without a text, the style's first colour; transparent for other texts.</summary>
        public Color GetColor(string? hex) => Color.TryHex(hex ?? style.hexCode1) ?? Nothing;

        /// <summary>The colours of the five layers, and white.</summary>
        public Color[] GetColors() =>
        [
            .. new[] { style.hexCode1, style.hexCode2, style.hexCode3, style.hexCode4, style.hexCode5 }.Select(
                hex => Color.TryHex(hex) ?? Nothing),
            Color.White,
        ];
    }
}
