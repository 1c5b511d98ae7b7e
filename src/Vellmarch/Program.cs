using Vellmarch;
using Vellmarch.Client.App;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Platform;
using Vellmarch.Server;
using Vellmarch.Shared;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Usage);
    return 1;
}
AssetStore.MountAll(ShippedFolders.Assets);
Game.Prepare(new ContentFolder(ShippedFolders.Content));
if (options.Shot != null && !Shots.All.ContainsKey(options.Shot))
{
    Console.Error.WriteLine($"Pictures can be taken of: {string.Join(", ", Shots.All.Keys.Order())}");
    return 1;
}

bool watched = options is { Shot: null, Prove: false };
using VirtualScreen? screen = watched || VirtualScreen.HasRealScreen ? null : VirtualScreen.Start(options.Width, options.Height);
try
{
    using Player player = new(options);
    return player.Run();
}
catch (Exception problem) when (problem is IOException or InvalidOperationException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"Vellmarch cannot start: {problem.Message}");
    Log.Info(problem.ToString());
    return 1;
}
