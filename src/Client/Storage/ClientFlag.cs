using System.Globalization;
using System.Text;
using Vellmarch.Engine;

namespace Vellmarch.Client.Storage;

/// <summary>Small named values, one file each: what the player has seen, orders of lists, filters.</summary>
public static class ClientFlag
{
    private const string dir = "/ClientFlags/";

    private static readonly Dictionary<string, string> cache = [];

    public static int Get(string key)
    {
        string text = GetStr(key);
        if (text == "" || int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value) is false)
            return 0;
        return value;
    }

    public static string GetStr(string key)
    {
        string name = NameOf(key);
        if (!LocalFileHandler.instance.FileExsist(name))
            return "";
        if (!cache.TryGetValue(name, out string? text))
            cache[name] = text = LocalFileHandler.instance.Load(name);
        return text;
    }

    public static void Set(string key, int value) => SetStr(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetStr(string key, string value)
    {
        Directory.CreateDirectory(Folders.Data + dir);
        string name = NameOf(key);
        LocalFileHandler.instance.Save(value, name);
        cache.Remove(name);
    }

    /// <summary>Forgets what was read, after the player's folder has changed.</summary>
    public static void ClearCache() => cache.Clear();

    /// <summary>Some keys come from outside, so whatever could mean a path is written as its codes.</summary>
    private static string NameOf(string key)
    {
        StringBuilder name = new(dir);
        foreach (byte letter in Encoding.UTF8.GetBytes(key))
        {
            if (char.IsAsciiLetterOrDigit((char)letter) || letter is (byte)'_' or (byte)'-')
                name.Append((char)letter);
            else
                name.Append('%').Append(letter.ToString("X2", CultureInfo.InvariantCulture));
        }
        return name.ToString();
    }
}
