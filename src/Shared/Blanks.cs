using System.Text;

namespace Vellmarch.Shared;

/// <summary>Texts with places for names and numbers. Whoever rewrites one may slip, and must not break what it is about.</summary>
public static class Blanks
{
    /// <summary>The text with "{0}" to "{9}" replaced; missing parts become empty.</summary>
    public static string Fill<T>(string text, params ReadOnlySpan<T> parts)
    {
        StringBuilder result = new(text.Length + 16);
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == '{' && i + 2 < text.Length && char.IsAsciiDigit(text[i + 1]) && text[i + 2] == '}')
            {
                int number = text[i + 1] - '0';
                if (number < parts.Length)
                    result.Append(parts[number]);
                i += 2;
            }
            else
            {
                result.Append(text[i]);
            }
        }
        return result.ToString();
    }
}
