namespace Vellmarch.Craft.Shapes;

/// <summary>Repeatable chance: the same place always gives the same value, so a map looks alike on every visit.</summary>
public static class Noise
{
    /// <summary>An even value from 0 to 1 for a whole-numbered place.</summary>
    public static float Chance(int x, int y, int salt = 0)
    {
        uint h = (uint)(x * 374761393 + y * 668265263 + salt * 1442695041);
        h = (h ^ h >> 13) * 1274126177;
        h = (h ^ h >> 15) * 2246822519;
        return ((h ^ h >> 16) & 0xffffff) / 16777215f;
    }

    /// <summary>Soft hills from 0 to 1, about one per unit.</summary>
    public static float Soft(float x, float y, int salt = 0)
    {
        int left = (int)MathF.Floor(x), low = (int)MathF.Floor(y);
        float u = Ease.Smooth(x - left), v = Ease.Smooth(y - low);
        return Ease.Mix(
            Ease.Mix(Chance(left, low, salt), Chance(left + 1, low, salt), u),
            Ease.Mix(Chance(left, low + 1, salt), Chance(left + 1, low + 1, salt), u), v);
    }

    /// <summary>Soft hills with smaller ones on them.</summary>
    public static float Rough(float x, float y, int salt = 0) =>
        0.55f * Soft(x, y, salt) + 0.30f * Soft(x * 2.1f, y * 2.1f, salt + 1) + 0.15f * Soft(x * 4.3f, y * 4.3f, salt + 2);
}
