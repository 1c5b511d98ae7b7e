// Measures the memory of the running game, and how long pages take to open for the first time: starts the real game on a
// virtual screen, walks through it and prints a table. Under software drawing, pictures in graphics memory count as well.
//
//     dotnet run -c Release --project bench/Weight [-- BATTLES VISITS]
//     dotnet run -c Release --project bench/Weight -- pace                  only how fast a crowded battle is drawn
//     dotnet run -c Release --project bench/Weight -- hours 2 [SHARE]       hours of play in all pages, on an account of some weeks;
//                                                                           with 5, in every fifth page
//     dotnet run -c Release --project bench/Weight -- rest                  only the work of pages that nobody touches

using System.Diagnostics;
using System.Globalization;
using Vellmarch;
using Vellmarch.Bench;
using Vellmarch.Client.App;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Platform;
using Vellmarch.Engine.Testing;
using Vellmarch.Server;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

bool onlyPace = args is ["pace"], onlyRest = args is ["rest"];
int hours = args is ["hours", string count, ..] ? int.Parse(count, CultureInfo.InvariantCulture) : 0;
int share = args is ["hours", _, string part] ? int.Parse(part, CultureInfo.InvariantCulture) : 1;
int battles = args.Length > 0 && char.IsAsciiDigit(args[0][0]) ? int.Parse(args[0], CultureInfo.InvariantCulture) : 10;
int visits = args.Length > 1 && hours == 0 ? int.Parse(args[1], CultureInfo.InvariantCulture) : 50;
string[] pages = ["quest", "units", "armory", "summon", "market"];

NativeMemory.GiveBackEarly();
AssetStore.MountAll(ShippedFolders.Assets);
Game.Prepare(new ContentFolder(ShippedFolders.Content));
using PlayerFolder folder = new(null, passing: true);
using VirtualScreen? screen = VirtualScreen.HasRealScreen ? null : VirtualScreen.Start(1280, 800);
// The company is made stronger than it is, which other servers would notice.
await using GameServer server = await GameServer.StartAsync(new ServerOptions
{
    DataFolder = Path.Combine(Folders.Data, "server"), BelievesVictories = true, AreSeasoned = onlyRest || hours > 0,
});
string invitation = Path.Combine(Folders.Data, Invitation.FileName);
new Invitation { Address = server.Address.Host, Port = server.Address.Port, Keys = server.Keys }.Save(invitation);
using Player player = new(new Options { Invitation = invitation });
Driver driver = new() { Limit = 240, Frame = hours > 0 ? 1 / 15f : 1 / 30f };
Marches marches = new(driver);
Work work = new();

player.Begin();
if (onlyPace)
{
    Pace.Measure(driver, player.Window);
    return;
}
Memory.Print("launch");
if (onlyRest || hours > 0)
{
    Hour hour = new(driver, player.Window, marches);
    hour.EnterLobby();
    Play(10);
    Memory.Print("home");
    if (onlyRest)
        MeasureRests();
    for (int i = 1; i <= hours; i++)
        hour.Play(i, share);
    return;
}
foreach (string button in (string[])["begin", "no", "enter", "agree", "accept", "male", "random name", "create", "no code",
    "skip"])
{
    work.Begin();
    driver.Press(button);
    driver.Wait(1);
    work.Print(button);
}
driver.Find("way on");
Teacher.KnowAll();
driver.Wait(3);
Play(10);
Memory.Print("home");
foreach (string page in pages)
    Visit(page);
Memory.Print("every page once");
foreach (string page in pages)
    Visit(page);
for (int i = 0; i < visits; i++)
    Visit(pages[i % pages.Length], tells: false);
Play(10);
Memory.Print($"{visits} pages");
for (int i = 0; i < battles; i++)
{
    marches.GoOn();
    Play(10);
    Memory.Print($"battle {i + 1}");
}
if (battles + visits == 0)
    return;
if (battles > 0)
{
    // The first presents wait at home until a newcomer has won.
    foreach (string button in (string[])["home", "ok", "ok"])
        driver.Press(button);
    driver.Find("way on");
}
MeasureRests();

void MeasureRests()
{
    foreach (string page in (string[])["home", .. pages])
    {
        if (page != "home")
            driver.Press(page);
        driver.Wait(3);
        // By then, the player has left.
        Play(16);
        MeasureRest(page);
    }
}

void Visit(string page, bool tells = true)
{
    work.Begin();
    driver.Press(page);
    driver.Wait(1.5f);
    if (tells)
        work.Print(page);
    driver.Press("back");
    driver.Find("march on");
    driver.Wait(0.5f);
}

void MeasureRest(string page)
{
    const double Seconds = 5;
    Process me = Process.GetCurrentProcess();
    TimeSpan before = me.TotalProcessorTime;
    Play(Seconds);
    me.Refresh();
    Console.WriteLine($"{page,-24}{(me.TotalProcessorTime - before).TotalSeconds / Seconds,8:P0} of a core at rest");
}

// Runs in real time, so that the game measures how much work this machine can take.
void Play(double seconds)
{
    Stopwatch watch = Stopwatch.StartNew();
    player.Window.RunWhile(() => watch.Elapsed.TotalSeconds < seconds);
}
