using System.Globalization;
using System.Text;
using Vellmarch.Engine;

namespace Vellmarch.Session.Storage;

/// <summary>Small named values, one file each: what the player has seen, sort orders of lists, filters.</summary>
public static class ClientFlag
{
    private const string dir = "/ClientFlags/";

    private static readonly Dictionary<string, string> cache = [];

    /// <summary>Values that could not be written to the disk; they are kept until the program ends.</summary>
    private static readonly Dictionary<string, string> unsaved = [];

    static ClientFlag() => Loop.AddReset(ReadAnew);

    /// <summary>Forgets what was read, since other files have taken the place of the former ones.</summary>
    internal static void ReadAnew()
    {
        cache.Clear();
        unsaved.Clear();
    }

    public static int Get(string key) =>
        int.TryParse(GetStr(key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value) ? value : 0;

    /// <summary>Whether something is marked as new: a piece of news, a lesson. All that was never marked is.</summary>
    public static bool IsNew(string key) => Get(key) == 0;

    /// <summary>Marks something as new, or as seen.</summary>
    public static void SetNew(string key, bool isNew) => Set(key, isNew ? 0 : 1);

    public static string GetStr(string key)
    {
        string name = NameOf(key);
        if (unsaved.TryGetValue(name, out string? text))
            return text;
        if (!LocalFileHandler.instance.FileExsist(name))
            return "";
        if (!cache.TryGetValue(name, out text))
            cache[name] = text = LocalFileHandler.instance.Load(name);
        return text;
    }

    public static void Set(string key, int value) => SetStr(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Stores a value. Nothing happens for one that is stored already: to write it would take time on a slow disk.</summary>
    public static void SetStr(string key, string value)
    {
        string name = NameOf(key);
        if (GetStr(key) == value && !unsaved.ContainsKey(name))
            return;
        cache.Remove(name);
        if (LocalFileHandler.instance.Save(value, name))
            unsaved.Remove(name);
        else
            unsaved[name] = value;
        Topics.Tell(Topic.Flags);
    }

    /// <summary>Some keys come from outside, so characters that could form a path are replaced by their codes.</summary>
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
