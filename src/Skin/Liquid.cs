namespace Vellmarch.Skin;

/// <summary>What fills a glass tube: jade for health and action points, gold for experience, coral for danger, sky for ours.</summary>
public enum Liquid
{
    Jade,
    Gold,
    Sky,
    Coral,
}
