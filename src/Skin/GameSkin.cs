using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin.Painting;
using Vellmarch.Skin.Scenery;

namespace Vellmarch.Skin;

/// <summary>Brings all sprites of the game's look together. A new family of sprites is added here.</summary>
public static class GameSkin
{
    private static bool isReady;

    /// <summary>Makes the sprites known to all widgets. They are painted when they are first seen.</summary>
    public static void Register()
    {
        if (isReady)
            return;
        isReady = true;
        SpriteAtlas atlas = SpriteAtlas.Skin;
        Icons.Register(atlas);
        Grain.Register(atlas);
        Panels.Register(atlas);
        Frames.Register(atlas);
        Buttons.Register(atlas);
        Tabs.Register(atlas);
        Bars.Register(atlas);
        Badges.Register(atlas);
        Inputs.Register(atlas);
        Emblems.Register(atlas);
        Ornaments.Register(atlas);
        Post.Register(atlas);
        Parcels.Register(atlas);
        Heraldry.Register(atlas);
        Jewels.Register(atlas);
        Stove.Register(atlas);
        Moments.Register(atlas);
        Cards.Register(atlas);
        Logo.Register(atlas);
        Navigation.Register(atlas);
        Backdrops.Register(atlas);
        KeyFocus.MakeRing = static () => new Sprite { SpriteName = "focus" };
    }
}
