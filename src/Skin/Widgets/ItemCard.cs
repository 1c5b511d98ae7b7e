using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>An item or a reward: its picture on the metal of its rarity, and how many there are.</summary>
public class ItemCard : Button
{
    private int rarity = 1;
    private string count = "", icon = "";
    private Texture? picture;
    private bool chosen;

    public ItemCard() => (Width, Height) = (72, 72);

    /// <summary>From 1 to 6; 0 for an empty place.</summary>
    public int Rarity
    {
        get => rarity;
        set => Change(ref rarity, Math.Clamp(value, 0, 6));
    }

    /// <summary>Is written in the lower right corner.</summary>
    public string Count
    {
        get => count;
        set => Change(ref count, value ?? "");
    }

    /// <summary>A name of the icon set, when there is neither a sprite nor a picture.</summary>
    public string Icon
    {
        get => icon;
        set => Change(ref icon, value ?? "");
    }

    /// <summary>A painted picture of the item; else the card's sprite is shown.</summary>
    public Texture? Picture
    {
        get => picture;
        set => Change(ref picture, value);
    }

    public bool IsChosen
    {
        get => chosen;
        set => Change(ref chosen, value);
    }

    protected override void Paint(Ui ui)
    {
        Tint light = Enabled ? Color.White : new Color(0.55f, 0.55f, 0.55f);
        if (chosen || Hover > 0)
            ui.Sprite("card.chosen", Box, Tint.Alpha(chosen ? 1 : Hover * 0.6f));
        if (rarity == 0)
        {
            ui.Sprite("card.empty", Box);
            return;
        }
        ui.Sprite($"item.{rarity}", Box, light);
        Box inside = Box.At(Box.Center, Width * 0.72f, Height * 0.72f);
        if (picture != null)
            ui.Texture(picture, inside, new PixelRect(0, 0, 1, 1), light);
        else if (SpriteName.Length > 0)
            ui.Sprite(Source, SpriteName, inside, light);
        else if (icon.Length > 0)
        {
            ui.Icon(icon, Box.Center + new Vector2(0, -2), Width * 0.62f, Palette.Night.Fade(0.5f));
            ui.Icon(icon, Box.Center, Width * 0.62f, new Tint(Palette.Paper, Palette.Sand) * light.Top);
        }
        if (count.Length > 0)
            ui.Text(count, Box.Inset(6, 3).TakeBottom(18), Lettering.Strong.At(15).In(Palette.Paper).Outlined(1.8f), 1);
    }
}
