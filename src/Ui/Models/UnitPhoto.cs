using System.Runtime.CompilerServices;
using Vellmarch.Engine.Assets;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models;

/// <summary>Pictures of units from the knees up, for widgets that paint one among other things.</summary>
public static class UnitPhoto
{
    private const int Size = 600, MaleUnit = 1000;

    /// <summary>
    /// The frame of the picture, in shares of that of the player's figure: about as large as for other units, with room for the highest
    /// hair.
    /// </summary>
    private const float Wide = 608f / 512, High = 608f / 800, Raised = 14f / 800;

    private static readonly ConditionalWeakTable<AvatarObject, Texture> Figures = [];

    /// <summary>The files that were found so far, since scrolling lists ask for them all the time.</summary>
    private static readonly ConditionalWeakTable<UnitDataObject, string> Files = [];

    /// <summary>The player's own figure for a main unit, the drawn portrait for all others; null for units without one.</summary>
    public static Texture? Of(int unitID) => UnitDataObject.IsMyMainUnit(unitID)
        ? Of(ClientData.instance.AvatarData ?? new AvatarObject { gender = unitID < MaleUnit ? 0 : 1 })
        : FileManager.LoadAsset<Texture>(PortraitOf(unitID));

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
        lock (Figures)
        {
            if (Figures.TryGetValue(player, out Texture? known))
                return known;
            CharactorGen look = new();
            look.Setup(player);
            if (AvatarPortrait.Draw(look, isSmall: false)?.Framed(Wide, High, Raised).ToTexture("figure", Size, Size) is { } picture)
                Figures.Add(player, known = picture);
            return known;
        }
    }

    /// <summary>Whether a player's figure has been drawn before.</summary>
    public static bool IsDrawn(AvatarObject player) => Figures.TryGetValue(player, out _);

    /// <summary>The path of a portrait, also for pictures in stories that belong to no unit.</summary>
    private static string PortraitOf(int unitID) => $"Unit/Image/{ClientData.Tables.StaticUnitData?.Find(unitID)?.image ?? unitID}";
}
