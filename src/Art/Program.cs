using Vellmarch.Art.Baking;
using Vellmarch.Art.Sound;
using Vellmarch.Art.Sound.Ears;

switch (args)
{
    case ["bake", .. string[] rest]:
        string folder = rest is ["--out", string chosen] ? chosen : "artifacts/assets";
        Directory.CreateDirectory(folder);
        IReadOnlyCollection<string> faults = new Oven(folder).Bake([.. SoundJobs.All]);
        foreach (string fault in faults)
            Console.Error.WriteLine(fault);
        return faults.Count == 0 ? 0 : 1;
    case ["listen", .. string[] names]:
        return Examination.Run(names) ? 0 : 1;
    default:
        Console.WriteLine("""
            bake [--out <folder>]   makes everything seen and heard, as far as it has changed
            listen [names]          listens to the sounds and lists what is wrong
            """);
        return 1;
}
