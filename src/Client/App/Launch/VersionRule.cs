using System.Globalization;

namespace Vellmarch.Client.App.Launch;

/// <summary>Whether this client may play on a server: the first part must be the same, the second at least the server's.</summary>
public static class VersionRule
{
    public static bool Accepts(string server, string local)
    {
        string[] theirs = server.Split('.'), ours = local.Split('.');
        return theirs.Length >= 2 && ours.Length >= 2 && theirs[0] == ours[0]
            && int.TryParse(theirs[1], NumberStyles.None, CultureInfo.InvariantCulture, out int least)
            && int.TryParse(ours[1], NumberStyles.None, CultureInfo.InvariantCulture, out int own)
            && own >= least;
    }
}
