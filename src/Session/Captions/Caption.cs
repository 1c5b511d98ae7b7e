using Vellmarch.Engine.Platform;
using Vellmarch.Shared;

namespace Vellmarch.Session;

/// <summary>The source of nearly all texts that players read.</summary>
public static partial class Caption
{
    /// <summary>Writes dates in the language of the captions.</summary>
    public static DateWords Dates => new(Get);

    public static string Get(string? input) => string.IsNullOrEmpty(input) ? "" : LanguageLoader.GetInstance().GetCaption(input);

    /// <summary>The text, or a fallback where there is none.</summary>
    public static string GetOr(string? input, string other) => Get(input) is { Length: > 0 } text ? text : other;

    /// <summary>A text for the case that no caption can be read: in Chinese on machines that speak it, else in English.</summary>
    public static string BuiltIn(string chinese, string english) => SystemLanguage.IsChinese ? chinese : english;

    /// <summary>The text with "{0}" to "{9}" replaced; missing parameters become empty.</summary>
    public static string Get(string? input, params ReadOnlySpan<string?> paramList) => Blanks.Fill(Get(input), paramList);

    /// <summary>Several things within a sentence, such as "bread, cheese and soup".</summary>
    public static string GetList(IReadOnlyList<string> things) => string.Concat(things.Select((thing, i) =>
        Get(i == 0 ? "HaveItem" : i == things.Count - 1 ? "HaveItemSubEnd" : "HaveItemSub", thing)));
}
