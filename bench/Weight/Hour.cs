using System.Diagnostics;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Platform;
using Vellmarch.Engine.Testing;
using Vellmarch.Session;

namespace Vellmarch.Bench;

/// <summary>
/// An hour of a well-travelled player: every page that has a picture, with stories, bells and other players among them, and a battle after
/// every few, in two sizes of the window.
/// </summary>
internal sealed class Hour(Driver driver, NativeWindow window, Marches marches)
{
    private const int Companions = 40, Battles = 20;
    private const int MostPages = 20;

    /// <summary>Seconds at rest after which the game has given back what it no longer needs.</summary>
    private const double OfTidying = 70;

    private const float Step = 1 / 10f, Stay = 6, Patience = 40;

    /// <summary>Pictures that may take longer show battles, which would be left in the middle. Others are fought to their end.</summary>
    private const float FightLimit = 200;

    /// <summary>One picture in so many is drawn, as drawing without a graphics card takes nearly all the time.</summary>
    private const int DrawnOneIn = 10;

    /// <summary>Its press shows the weapons in use, which the bag goes on showing, so that the next press hides them again.</summary>
    private const string Switched = "bag-weapons-used";

    private static readonly (int Width, int Height)[] Sizes = [(1280, 720), (1024, 768)];

    /// <summary>Goes on to the lobby from wherever the game is.</summary>
    public void EnterLobby()
    {
        string question = Caption.Get("Quiting_Game");
        // The back key closes one page after the other, and asks at last whether to leave the game.
        for (int i = 0; i < MostPages && BaseLobbyMode.instance && !driver.Sees(question); i++)
        {
            driver.Tap(Key.Escape);
            driver.Wait(0.5f);
        }
        driver.Tap(Key.Escape);
        driver.Wait(0.5f);
        Routine way = CoroutineHub.GetInstance().StartRoutine(AppShots.EnterLobby());
        driver.WaitUntil("the lobby", () => way.IsDone);
        int companions = ClientData.instance.userData!.units?.Count ?? 0;
        if (companions < Companions)
            throw new InvalidOperationException($"The account has only {companions} companions.");
    }

    /// <param name="share">Only one in so many pages is seen, and as few battles are fought.</param>
    public void Play(int number, int share)
    {
        double began = Clock.RealTime;
        KeyValuePair<string, Shot>[] pages =
        [
            .. Shots.All.Where(static one => one.Value is { IsSeasoned: true, Limit: < FightLimit } && one.Key != Switched)
                .OrderBy(static one => one.Key).Where((_, i) => i % share == 0),
        ];
        int battles = 0;
        for (int i = 0; i < pages.Length; i++)
        {
            if (i % (pages.Length / Sizes.Length + 1) == 0)
                Resize(Sizes[i * Sizes.Length / pages.Length]);
            Visit(pages[i].Key, pages[i].Value);
            if ((i + 1) * (Battles / share) / pages.Length == battles)
                continue;
            battles++;
            EnterLobby();
            // Behind the last stage of the story there is no way on.
            if (driver.Sees("march on"))
                marches.GoOn();
            Rest(3);
            Memory.Print($"{i + 1} pages, {battles} battles");
        }
        EnterLobby();
        Rest(OfTidying);
        Memory.Print($"hour {number}, {(Clock.RealTime - began) / 60:0} minutes");
    }

    private void Visit(string name, Shot page)
    {
        Action draw = Loop.Draw!;
        Routine pose = page.Begin();
        int frames = 0;
        float waited = 0, shown = 0;
        while (shown < Stay && waited < Math.Min(page.Limit, Patience))
        {
            (pose.IsDone ? ref shown : ref waited) += Step;
            Loop.Draw = frames++ % DrawnOneIn == 0 ? draw : null;
            BackgroundWork.AwaitAll(TimeSpan.FromSeconds(2));
            window.Step(Step);
        }
        Loop.Draw = draw;
        if (!pose.IsDone)
            Console.WriteLine($"'{name}' was not ready after {waited:0} seconds.");
        pose.Stop();
        Rest(0.2);
    }

    private static void Resize((int Width, int Height) size) => Raylib_cs.Raylib.SetWindowSize(size.Width, size.Height);

    /// <summary>Runs in real time, in which the game looks after its memory.</summary>
    private void Rest(double seconds)
    {
        Stopwatch watch = Stopwatch.StartNew();
        window.RunWhile(() => watch.Elapsed.TotalSeconds < seconds);
    }
}
