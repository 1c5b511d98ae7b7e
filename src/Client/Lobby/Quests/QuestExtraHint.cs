using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>An icon for a special use of a stage, shown once the player has won there.</summary>
public sealed class QuestExtraHint : Sprite
{
    /// <param name="hint">The number of its icon and of the caption that explains it.</param>
    public QuestExtraHint(int hint)
    {
        (Name, Touchable) = ($"hint {hint}", true);
        Parts.Add(new Explains(() => new GoodsDetails(Caption.Get($"QuestHint_{hint}"), "", Caption.Get($"QuestHint_Info_{hint}"))));
        if (ExtIconsMap.GetEntry(IconType.Misc, hint) is { atlasPath: { Length: > 0 } path, sprite: { Length: > 0 } sprite })
            LateAsset.Show<SpriteAtlas>(this, path, atlas => (Atlas, SpriteName) = (atlas, atlas is null ? "" : sprite));
        else
            Log.Warning($"Cannot find MiscIcons [{hint}]");
    }
}
