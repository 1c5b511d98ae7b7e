using Vellmarch.Client.App;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;
using Vellmarch.Engine.Platform;
using Vellmarch.Engine.Platform.Graphics;
using Vellmarch.Engine.Platform.Graphics.Scenes;
using Vellmarch.Engine.Testing;
using Vellmarch.Engine.World;
using Vellmarch.Client.Tools;
using Vellmarch.Server;
using Vellmarch.Server.Check;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Wire;

namespace Vellmarch;

/// <summary>One run of the game: its server, its window, and the client in it.</summary>
internal sealed class Player : IDisposable
{
    private const float PictureStep = 1 / 30f;
    private const string FormerInvitation = "invitation-before.json";

    /// <summary>Only one in so many frames is drawn on the way to a picture, since drawing without a graphics card is slow.</summary>
    private const int DrawnOnTheWay = 10;

    private readonly Options options;
    private readonly Task<GameServer>? server;
    private readonly Invitation? invitation;
    private readonly InterfaceRenderer pages;
    private NativeAudio? audio;
    private WorldPainter? world;

    public Player(Options options)
    {
        this.options = options;
        // The server starts while the window opens.
        invitation = FindInvitation();
        // Tools show the world as it lies in its folder, not as the last game has downloaded it.
        if (options.Tool != null)
            ServerFolder.EnterWorkshop();
        string accounts = Path.Combine(Folders.Data, "server");
        if (invitation != null)
            ServerFolder.Enter(invitation);
        else
            server = Task.Run(() => GameServer.StartAsync(new ServerOptions
            {
                DataFolder = accounts, Complain = Log.Error,
                AreSeasoned = options.Shot is { } shot && Shots.All[shot].IsSeasoned,
                AllowsCommands = options.HasConsole,
            }));

        (int width, int height) = options.Size ?? (IsPlayed ? ScreenSettings.Window : null) ?? Options.UsualSize;
        if (IsPlayed)
            ScreenSettings.Follow(opensWindow: options.Size != null);
        string title = invitation is null ? "Vellmarch" : $"Vellmarch on {invitation.Url.Host}";
        Window = new NativeWindow(title, width, height, hidden: options.Shot != null);
        pages = new InterfaceRenderer();
        (Window.PaintWorld, Window.PaintInterface) = (DrawWorld, pages.Draw);
    }

    public NativeWindow Window { get; }

    /// <summary>Whether the player wants to play at home, since the other server cannot be found.</summary>
    public bool WantsToPlayAlone { get; private set; }

    /// <summary>Cameras that take a picture for a page are on for a few frames only, so all of these are drawn.</summary>
    private static bool TakesPageCamera => Camera.All.Any(static camera => camera.Target is not null);

    private bool IsPlayed => options is { Shot: null, Prove: false };

    /// <summary>Shows the first scene, and then does all that its first picture need not wait for.</summary>
    /// <exception cref="IOException">The server cannot start.</exception>
    public void Begin()
    {
        bool beginsWithLogo = options is { Shot: null, Tool: null };
        if (beginsWithLogo)
        {
            Game.Begin();
            Window.Step(0);
        }
        if (options.Shot is null && NativeAudio.Open() is { } device)
            Listener.Device = audio = device;
        Window.SetIcon(Game.Sign);
        if (beginsWithLogo)
            Window.RunWhile(() => server is { IsCompleted: false });
        Connect();
        WorldPainter.Prepare();
        if (options.Tool is { } tool)
        {
            new Workshop(ShippedFolders.Content, static () => ContentCheck.Run(ShippedFolders.Content), tool).Register();
            Game.Begin(Workshop.SceneName);
        }
    }

    public int Run()
    {
        if (options.Shot != null)
        {
            Quality.Chosen = Quality.Fine;
            return TakePicture();
        }
        if (options.HasConsole)
            GmConsole.Start();
        if (options.Prove)
            return Prove();
        Window.Run();
        ScreenSettings.Keep();
        return 0;
    }

    public void Dispose()
    {
        Loop.Reset();
        pages.Dispose();
        world?.Dispose();
        audio?.Dispose();
        Window.Dispose();
        if (server is { IsCompletedSuccessfully: true })
            server.Result.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(3));
    }

    /// <summary>The way to the server that the player has joined, now or before; null for playing at home.</summary>
    private Invitation? FindInvitation()
    {
        if (options.IsAlone)
            return null;
        string kept = Path.Combine(Folders.Data, Invitation.FileName);
        // Whoever goes home while the other server is off wants to come back one day.
        if (options.GoesHome && File.Exists(kept))
            File.Move(kept, Path.Combine(Folders.Data, FormerInvitation), overwrite: true);
        if (options.Invitation is null)
            return options.Tool is null && File.Exists(kept) ? LoadKept(kept) : null;
        return Invitation.Load(options.Invitation);
    }

    private static Invitation LoadKept(string kept)
    {
        try
        {
            return Invitation.Load(kept);
        }
        catch (IOException problem)
        {
            throw new IOException($"{problem.Message}\nJoin the server again with the file from its owner, or delete this one.", problem);
        }
    }

    private void Connect()
    {
        if (server != null)
        {
            GameServer running = server.GetAwaiter().GetResult();
            if (running.Parts.Loss is { } loss && IsPlayed)
                SystemMessage.Show("Vellmarch", loss);
            Game.PlayOn(running.Address, running.Keys);
            AssetStore.MountAt(running.Parts.Packages.PackOwn().GetAwaiter().GetResult());
            return;
        }
        Game.PlayOn(invitation!.Url, invitation.Keys);
        Game.KeepInvitation = () => ServerFolder.Keep(invitation);
        Game.PlayAlone = () =>
        {
            WantsToPlayAlone = true;
            Loop.Quit();
        };
    }

    /// <summary>The painter is made for the first scene with a camera, so that the first picture does not wait for it.</summary>
    private void DrawWorld()
    {
        if (world is null && Camera.All.Count > 0)
        {
            world = new WorldPainter();
            NativeMemory.TidyUpBetweenScenes();
        }
        world?.Draw();
    }

    private int TakePicture()
    {
        Shot shot = Shots.All[options.Shot!];
        Routine pose = shot.Begin();
        float waited = 0;
        Action? draw = Loop.Draw;
        for (int frame = 0; !pose.IsDone && waited < shot.Limit; frame++, waited += PictureStep)
        {
            Loop.Draw = frame % DrawnOnTheWay == 0 || TakesPageCamera ? draw : null;
            Step();
        }
        for (float settled = 0; settled < shot.Settle; settled += PictureStep)
        {
            // The last pictures follow each other, for what is drawn from the one before.
            Loop.Draw = settled + 4 * PictureStep >= shot.Settle || TakesPageCamera ? draw : null;
            Step();
        }
        if (!pose.IsDone)
        {
            Console.Error.WriteLine($"'{options.Shot}' was not ready after {shot.Limit} seconds.");
            return 1;
        }
        Window.Save(options.PictureFile == "" ? options.Shot + ".png" : options.PictureFile);
        foreach (string text in Legibility.Complain(Window.Read()))
            Console.WriteLine(text);
        return 0;
    }

    /// <summary>Real answers of the server come in real time, so the game's clock waits for them.</summary>
    private void Step()
    {
        BackgroundWork.AwaitAll(TimeSpan.FromSeconds(2));
        Window.Step(PictureStep);
    }

    /// <summary>Runs the game for some seconds and checks that the window shows something.</summary>
    private int Prove()
    {
        const float Seconds = 8;
        const int LeastColors = 200;
        for (float passed = 0; passed < Seconds; passed += PictureStep)
            Step();
        int colors = Window.Read().Distinct().Count();
        Console.WriteLine($"The window shows {colors} colours of {Scenes.Active.Name}.");
        return colors >= LeastColors ? 0 : 1;
    }
}
