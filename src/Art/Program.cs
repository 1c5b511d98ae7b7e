using System.Globalization;
using Vellmarch.Art.Areas;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Crates;
using Vellmarch.Art.Pictures;
using Vellmarch.Art.Sound;
using Vellmarch.Art.Sound.Ears;
using Vellmarch.Art.Stories;
using Vellmarch.Art;
using Vellmarch.Art.World;

// Numbers are written with a point whatever the machine's language, even where a developer's environment brings languages back.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
BakeJob[] jobs = [.. SoundJobs.All, .. WorldJobs.All, .. CrateJobs.All, .. StoryJobs.All, .. AreaJobs.All, .. PictureJobs.All];
switch (args)
{
    case ["bake", "--out", string folder, .. string[] names]:
        return Bake(folder, names);
    case ["bake", .. string[] names]:
        return Bake(Path.Combine("artifacts", "assets"), names);
    case ["icon", string folder]:
        AppIcon.Save(folder);
        return 0;
    case ["sheets", string folder, .. string[] names]:
        Sheets.Save(folder, names);
        return 0;
    case ["listen", .. string[] names]:
        return Examination.Run(names) ? 0 : 1;
    case ["draw", string name, string picture, .. string[] times]:
        double[] seconds = [.. times.Select(double.Parse)];
        Portrait.Draw(Collection.Record(name), picture, seconds.ElementAtOrDefault(0), seconds.ElementAtOrDefault(1));
        return 0;
    default:
        Console.WriteLine("""
            bake [--out <folder>]           makes everything seen and heard, as far as it has changed
            bake [--out <folder>] <names>   makes anew what has one of the names in its path
            icon <folder>                   saves the game's sign as folders and menus show it
            sheets <folder> [names]         saves pictures of everybody and everything, side by side
            listen [names]                  listens to the sounds and lists what is wrong
            draw <name> <picture> [from seconds]   draws a sound, for those who cannot hear it
            """);
        return 1;
}

int Bake(string folder, string[] names)
{
    try
    {
        IReadOnlyCollection<string> faults = new Oven(folder).Bake(jobs, names);
        foreach (string fault in faults)
            Console.Error.WriteLine(fault);
        return faults.Count == 0 ? 0 : 1;
    }
    catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
    {
        Console.Error.WriteLine($"The game's pictures and sounds cannot be saved: {problem.Message}");
        return 1;
    }
}
