using System.Diagnostics;
using System.Globalization;
using Vellmarch.Client.App;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Platform;
using Vellmarch.Server;
using Vellmarch.Shared;

namespace Vellmarch;

/// <summary>A run of the game from the command line to its end.</summary>
internal static class Run
{
    /// <returns>What the process tells whoever started it: 0 if all went well.</returns>
    public static int Begin(string[] args)
    {
        // Numbers are written with a point whatever the machine's language, even where a developer's environment brings languages back.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        // A published game has no terminal on Windows, even if it is started from one.
        Action<string>? explain = OperatingSystem.IsWindows() ? static text => SystemMessage.Show("Vellmarch", text) : null;
        if (args is ["--help" or "-h"])
        {
            (explain ?? Console.WriteLine)(Options.Usage);
            return 0;
        }
        if (Options.Read(args, out string wrong) is not { } options)
        {
            (explain ?? Console.Error.WriteLine)($"'{wrong}' is no option, or what follows it doesn't fit.\n\n{Options.Usage}");
            return 1;
        }
        NativeMemory.GiveBackEarly();
        // Pictures are taken of a fresh sample account, not of the player's own.
        bool isWatched = options is { Shot: null, Prove: false };
        Action<string> tell = NativeWindow.Refused =
            isWatched ? static text => SystemMessage.Show("Vellmarch", text) : Console.Error.WriteLine;
        try
        {
            using PlayerFolder folder = new(options.Data, passing: !isWatched);
            if (Play(options, isWatched, folder, tell) is { } result)
                return result;
        }
        catch (IOException problem)
        {
            tell($"Vellmarch cannot start: {problem.Message}");
            return 1;
        }
        // Only now is the player's folder free for the next game.
        Process.Start(Environment.ProcessPath!, Options.Alone(args)).Dispose();
        return 0;
    }

    /// <returns>The result for <see cref="Begin"/>; null if the player wants to play alone, for which the game starts again.</returns>
    private static int? Play(Options options, bool isWatched, PlayerFolder folder, Action<string> tell)
    {
        string failure = "cannot start";
        try
        {
            MissingFiles.Check();
            Task assets = Task.Run(static () => AssetStore.MountAll(ShippedFolders.Assets));
            Game.Prepare(new ContentFolder(ShippedFolders.Content) { Complain = Log.Error });
            if (options.Shot != null && !Shots.All.ContainsKey(options.Shot))
            {
                Console.Error.WriteLine($"Pictures can be taken of: {string.Join(", ", Shots.All.Keys.Order())}");
                return 1;
            }
            (int width, int height) = options.Size ?? Options.UsualSize;
            using VirtualScreen? screen = isWatched || VirtualScreen.HasRealScreen ? null : VirtualScreen.Start(width, height);
            using Player player = new(options);
            assets.GetAwaiter().GetResult();
            player.Begin();
            failure = "had to stop";
            int result = player.Run();
            Log.Info("The game was closed.");
            return player.WantsToPlayAlone ? null : result;
        }
        catch (Exception problem)
        {
            Log.Error($"The game {failure}", problem);
            tell($"Vellmarch {failure}: {MissingFiles.Explain(problem)}\nMore about it stands in {folder.LogPath}");
            return 1;
        }
    }
}
