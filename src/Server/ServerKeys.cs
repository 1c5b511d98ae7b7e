using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server;

/// <summary>The keys for communication with clients, created when a server first starts and kept from then on.</summary>
public static class ServerKeys
{
    private const string FileName = "keys.json";

    public static bool Exist(string folder) => File.Exists(Path.Combine(folder, FileName));

    public static WireKeys Load(string folder)
    {
        string path = Path.Combine(folder, FileName);
        if (File.Exists(path))
        {
            return Json.TryRead(File.ReadAllText(path), out WireKeys? kept, out string problem)
                ? kept
                : throw new IOException($"'{path}' holds no keys: {problem}");
        }
        WireKeys keys = WireKeys.Make();
        SecretFile.Write(path, Json.Write(keys));
        return keys;
    }
}
