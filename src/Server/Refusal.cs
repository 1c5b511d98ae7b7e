using System.Diagnostics.CodeAnalysis;

namespace Vellmarch.Server;

/// <summary>Ends a command without any changes. The word is the key of the caption that the player reads.</summary>
public sealed class Refusal(string word) : Exception(word)
{
    public const string BadRequest = "error_BadRequest";

    /// <summary>The word for a client that asks for more at a time than others can do without.</summary>
    public const string TooMuch = "error_TooMuch";

    public string Word => Message;

    /// <summary>Refuses unless the condition holds.</summary>
    public static void Unless([DoesNotReturnIf(false)] bool condition, string word = BadRequest)
    {
        if (!condition)
            throw new Refusal(word);
    }
}
