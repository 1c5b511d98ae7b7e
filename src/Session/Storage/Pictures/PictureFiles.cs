using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Shared;

namespace Vellmarch.Session.Storage.Pictures;

/// <summary>Downloaded pictures as files, named by a number made from their address.</summary>
internal static class PictureFiles
{
    public static string PathOf(string folder, string url) => Path.Combine(folder, NumberOf(url).ToString(CultureInfo.InvariantCulture));

    /// <summary>The picture of a file; null when there is none or it is damaged.</summary>
    public static Texture? Read(string file) => File.Exists(file) ? Texture.Decode(file, File.ReadAllBytes(file)) : null;

    public static void Write(string file, byte[] bytes)
    {
        try
        {
            WholeFile.Write(file, bytes);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A picture could not be kept: {error.Message}");
        }
    }

    /// <summary>Deletes the pictures of a folder, but no other files in it.</summary>
    public static void DeleteAll(string folder, IReadOnlySet<string>? except = null)
    {
        if (!Directory.Exists(folder))
            return;
        foreach (string file in Directory.EnumerateFiles(folder).ToArray())
        {
            string name = Path.GetFileName(file);
            if (int.TryParse(name, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _) && except?.Contains(name) != true)
                File.Delete(file);
        }
    }

    /// <summary>A number for an address that stays the same at every start, unlike the runtime's own hash.</summary>
    private static int NumberOf(string url)
    {
        uint number = 2166136261;
        foreach (char letter in url)
            number = (number ^ letter) * 16777619;
        return unchecked((int)number);
    }
}
