using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Tables;

public enum AvatarPart
{
    face = 1,
    hair = 2,
    hairColor = 3,
    eyesColor = 4,
    clothes = 5,
    skinColor = 6,
}

/// <summary>A row of StaticData/AvatarStyle.txt: one choice for one part of the player's figure.</summary>
public sealed class AvatarStyleObject
{
    /// <summary>Stands for all genders where styles are chosen.</summary>
    public const int AnyGender = -1;

    public int id { get; set; }
    public AvatarPart avatarPart { get; set; }
    public int gender { get; set; }

    /// <summary>The number that figures store.</summary>
    public int index { get; set; }

    public string? styleName { get; set; }

    // The sprites and the colours of its layers; colours without "#".
    public string? file1 { get; set; }
    public string? file2 { get; set; }
    public string? file3 { get; set; }
    public string? file4 { get; set; }
    public string? file5 { get; set; }
    public string? hexCode1 { get; set; }
    public string? hexCode2 { get; set; }
    public string? hexCode3 { get; set; }
    public string? hexCode4 { get; set; }
    public string? hexCode5 { get; set; }

    /// <summary>The item that unlocks it; -1 when it is free for all.</summary>
    public int itemID { get; set; }

    public int viewItemID { get; set; }
}

/// <summary>StaticData/AvatarColors.txt. Not used: the colours of figures are in the table of their styles.</summary>
public sealed class AvatarColors
{
    public List<JsonColor>? skinColor { get; set; }
    public List<JsonColor>? otherColor { get; set; }
}

/// <summary>A colour in parts from 0 to 255.</summary>
public sealed class JsonColor
{
    public int r { get; set; } = 255;
    public int g { get; set; } = 255;
    public int b { get; set; } = 255;
    public int a { get; set; } = 255;
}

/// <summary>A row of StaticData/UserProfileBackground.json.</summary>
public sealed class UserProfileBackgroundObject
{
    public int id { get; set; }
    public string? bundleAsset { get; set; }

    /// <summary>The item that unlocks it; -1 when it is free for all.</summary>
    public int itemID { get; set; }

    /// <summary>Whether a player can choose it.</summary>
    public bool IsOpenTo(UserDataObject account, Func<int, ItemDataObject?> itemOf) => itemID < 0
        || account.GetItemCount(itemID) > 0 && itemOf(itemID) is { type: (int)ItemType.ProfileTheme, basicValue: >= 1 };
}

/// <summary>A row of StaticData/ThemesList.txt: a theme of the lobby.</summary>
public sealed class ThemesObject
{
    public int id { get; set; }
    public string? path { get; set; }
    public string? url_2d { get; set; }
    public string? url_3d { get; set; }

    /// <summary>The music; empty for the default.</summary>
    public string? bgmPath { get; set; }
}

/// <summary>A row of StaticData/ExtraAnim.txt: clips that units use with certain weapons in place of their class's own.</summary>
public sealed class WeaponAnim
{
    /// <summary>The <see cref="WeaponType"/> numbers that it applies to.</summary>
    public int[]? weaponIDs { get; set; }

    public AnimSetting[]? settings { get; set; }

    public sealed class AnimSetting
    {
        /// <summary>The units that it applies to; without a list, all.</summary>
        public int[]? ids { get; set; }

        public Dictionary<string, string>? anims { get; set; }
    }
}
