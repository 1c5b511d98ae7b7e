namespace Vellmarch.Tests.Engine;

/// <summary>Warnings and errors since a test began. Errors that the test has not taken make it fail.</summary>
public sealed class Complaints : List<string>
{
    private readonly HashSet<string> errors = [];

    /// <summary>Errors that the test did not expect.</summary>
    public IReadOnlyList<string> Errors => FindAll(errors.Contains);

    public void Add(LogLevel level, string text)
    {
        if (level == LogLevel.Error)
            errors.Add(text);
        Add(text);
    }

    /// <summary>Removes all complaints that contain a text; there must be at least one.</summary>
    public void Take(string words)
    {
        string all = string.Join('\n', this);
        Assert.True(RemoveAll(line => line.Contains(words, StringComparison.Ordinal)) > 0, $"Nothing complains of '{words}', only:\n{all}");
    }
}
