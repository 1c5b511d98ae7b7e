using Vellmarch.Client.Tools;

namespace Vellmarch;

/// <summary>What the player, or a developer, asked for on the command line.</summary>
public sealed record Options
{
    public const string Usage = """
        vellmarch [--data FOLDER] [--join INVITATION | --home | --alone] [--size WxH]

          --data FOLDER      keeps settings, saves and the local server's accounts in this folder
          --join FILE        plays on another server, with the invitation that its owner gave you; the next start leads there again
          --home             plays on your own again; the invitation is kept in your folder as invitation-before.json
          --alone            plays on your own this time; the next start leads to the other server again
          --size WxH         the size of the window, such as 1600x900

        For developers:
          --shot NAME FILE   saves a picture of a page or scene, names texts in it that are hard to read, and ends;
                             without a name it lists them
          --tool KIND WHAT   edits the world, as in --tool stage 1-3, --tool model 2001 or --tool story s1_1a
          --console          lets the key at the left of 1 open a console for commands
          --prove            starts the game, looks whether it shows something, and ends
        """;

    public static readonly (int Width, int Height) UsualSize = (1280, 720);

    public string? Data { get; init; }

    public string? Invitation { get; init; }

    /// <summary>Whether the player leaves the server that they have joined.</summary>
    public bool GoesHome { get; init; }

    /// <summary>Whether the player is at home this time, but stays on the server that they have joined.</summary>
    public bool IsAlone { get; init; }

    /// <summary>The size of the window; null for that of the last time.</summary>
    public (int Width, int Height)? Size { get; init; }

    /// <summary>The page or scene of which a picture is wanted; empty for the list of them.</summary>
    public string? Shot { get; init; }

    public string PictureFile { get; init; } = "";

    public bool Prove { get; init; }

    /// <summary>Whether a key opens a console for commands.</summary>
    public bool HasConsole { get; init; }

    /// <summary>The address of a tool that opens in place of the game; null for the game.</summary>
    public string? Tool { get; init; }

    /// <summary>The command line that starts the same game at home, for one time.</summary>
    public static IReadOnlyList<string> Alone(string[] args)
    {
        int join = Array.IndexOf(args, "--join");
        return [.. args.Where((_, place) => join < 0 || place != join && place != join + 1), "--alone"];
    }

    /// <summary>Reads the command line; null when it makes no sense.</summary>
    /// <param name="args">The command line.</param>
    /// <param name="wrong">The first option that is none, or has no value that fits; "" when all make sense.</param>
    public static Options? Read(string[] args, out string wrong)
    {
        wrong = "";
        Options options = new();
        for (int i = 0; i < args.Length; i++)
        {
            string? next = args.ElementAtOrDefault(i + 1) is { Length: > 0 } word ? word : null;
            switch (args[i])
            {
                case "--data" when next != null:
                    options = options with { Data = next };
                    i++;
                    break;
                case "--join" when next != null:
                    options = options with { Invitation = next };
                    i++;
                    break;
                case "--home":
                    options = options with { GoesHome = true };
                    break;
                case "--alone":
                    options = options with { IsAlone = true };
                    break;
                case "--size" when next?.Split('x') is [var width, var height]
                    && int.TryParse(width, out int w) && int.TryParse(height, out int h) && w > 0 && h > 0:
                    options = options with { Size = (w, h) };
                    i++;
                    break;
                case "--shot":
                    options = options with { Shot = next ?? "", PictureFile = args.ElementAtOrDefault(i + 2) ?? "" };
                    i += 2;
                    break;
                case "--tool" when next != null && args.ElementAtOrDefault(i + 2) is { } what && Workshop.AddressOf(next, what) is { } tool:
                    options = options with { Tool = tool };
                    i += 2;
                    break;
                case "--console":
                    options = options with { HasConsole = true };
                    break;
                case "--prove":
                    options = options with { Prove = true };
                    break;
                default:
                    wrong = args[i];
                    return null;
            }
        }
        return options;
    }
}
