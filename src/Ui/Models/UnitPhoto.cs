using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Vellmarch.Engine.Assets;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models;

/// <summary>Pictures of units from the knees up, for widgets that paint one among other things.</summary>
public static class UnitPhoto
{
    private const int Size = 600;

    /// <summary>
    /// The frame of the picture, in shares of that of the player's figure: about as large as for other units, with room for the highest
    /// hair.
    /// </summary>
    private const float Wide = 608f / 784, High = 608f / 800, Raised = 14f / 800;

    private static readonly ConditionalWeakTable<AvatarObject, Texture> Figures = [];

    /// <summary>The pictures in use by look, since lists that follow the server get new records of the same players.</summary>
    private static readonly ConcurrentDictionary<Look, WeakReference<Texture>> Looks = [];

    /// <summary>The files that were found so far, since scrolling lists ask for them all the time.</summary>
    private static readonly ConditionalWeakTable<UnitDataObject, string> Files = [];

    static UnitPhoto() => Loop.AddReset(Looks.Clear);

    /// <summary>All that a figure's picture depends on.</summary>
    private readonly record struct Look(int Gender, int Clothes, int Face, int Hair, int HairColor, int SkinColor, int EyesColor);

    /// <summary>The player's own figure for a main unit, the drawn portrait for all others; null for units without one.</summary>
    public static Texture? Of(int unitID) =>
        UnitDataObject.IsMyMainUnit(unitID) ? Of(OwnFigure(unitID)) : FileManager.LoadAsset<Texture>(PortraitOf(unitID));

    /// <summary>The player's own figure; until it is known, a plain one of the main unit's gender.</summary>
    public static AvatarObject OwnFigure(int mainUnit) =>
        ClientData.instance.AvatarData ?? new AvatarObject { gender = UnitDataObject.GenderOf(mainUnit) };

    /// <summary>
    /// The file of the drawn portrait, for callers that read it later by themselves; null for the player's own figure.
    /// </summary>
    public static string? FileOf(int unitID)
    {
        if (UnitDataObject.IsMyMainUnit(unitID))
            return null;
        UnitDataObject? kind = ClientData.Tables.StaticUnitData?.Find(unitID);
        if (kind is not null && Files.TryGetValue(kind, out string? file))
            return file;
        if (!AssetStore.Exists<Texture>(file = PortraitOf(unitID)))
            return null;
        if (kind is not null)
            Files.Add(kind, file);
        return file;
    }

    /// <summary>
    /// The picture of a player's figure. It is kept as long as the record, since another look comes with another record. The first
    /// call draws it, on any thread.
    /// </summary>
    public static Texture? Of(AvatarObject player)
    {
        if (Find(player) is { } known)
            return known;
        lock (Figures)
            // Another thread may have drawn it meanwhile.
            return Find(player) ?? Draw(player);
    }

    /// <summary>Whether a player's figure, or one that looks the same, has been drawn before.</summary>
    public static bool IsDrawn(AvatarObject player) => Find(player) is not null;

    private static Texture? Find(AvatarObject player)
    {
        if (Figures.TryGetValue(player, out Texture? picture))
            return picture;
        if (Looks.TryGetValue(LookOf(player), out WeakReference<Texture>? known) && known.TryGetTarget(out picture))
            Figures.AddOrUpdate(player, picture);
        return picture;
    }

    private static Texture? Draw(AvatarObject player)
    {
        CharactorGen look = new();
        look.Setup(player);
        if (AvatarPortrait.Draw(look, isSmall: false)?.Framed(Wide, High, Raised).ToTexture("figure", Size, Size) is not { } picture)
            return null;
        Figures.AddOrUpdate(player, picture);
        Looks[LookOf(player)] = new WeakReference<Texture>(picture);
        return picture;
    }

    private static Look LookOf(AvatarObject player) => new(
        player.gender, player.clothesID, player.faceID, player.hairID, player.hairColorID, player.skinColorID, player.eyesColorID);

    /// <summary>The path of a portrait, also for pictures in stories that belong to no unit.</summary>
    private static string PortraitOf(int unitID) => $"Unit/Image/{ClientData.Tables.StaticUnitData?.Find(unitID)?.image ?? unitID}";
}
