using Vellmarch.Shared.Rules;

namespace Vellmarch.Session;

/// <summary>What keeps companions from something, as the player reads it.</summary>
public static class HindranceWords
{
    extension(Hindrance reason)
    {
        public string Words => reason.InWords(static key => Caption.Get(key), static unit => Caption.GetUnitName(unit));

        public string Names => string.Join(", ", reason.Units.Select(static unit => Caption.GetUnitName(unit)));
    }
}
