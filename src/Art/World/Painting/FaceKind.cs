namespace Vellmarch.Art.World.Painting;

/// <summary>The faces that there are, each with all moods. The last ones are those among which players choose.</summary>
public enum FaceKind
{
    Woman, Man, Girl, Boy, Lady, Elder, Keen, Sleepy, Merry, Stern, Critter,
    Head1_g, Head2_g, Head3_g, Head4_g, Head1_b, Head2_b, Head3_b, Head4_b,
}

/// <summary>What makes one face differ from the next. Lengths are parts of half a face.</summary>
internal sealed record FaceStyle
{
    public float EyeHigh { get; init; } = 0.35f;

    public float EyeWide { get; init; } = 0.232f;

    /// <summary>How much higher the outer corner of the eye lies than the inner one.</summary>
    public float Slant { get; init; } = 0.10f;

    /// <summary>How far the upper lid hangs down: 0 is wide open, 1 closed.</summary>
    public float Lid { get; init; }

    /// <summary>0 for none, 1 for long ones.</summary>
    public float Lashes { get; init; } = 1;

    public float Brow { get; init; } = 0.024f;

    /// <summary>Raises the middle of the brow; below 0 it runs straight and low.</summary>
    public float BrowArch { get; init; } = 0.07f;

    /// <summary>How far the corners of the mouth go up when nothing happens.</summary>
    public float Smile { get; init; } = 0.05f;

    public bool Freckles { get; init; }

    public bool Wrinkles { get; init; }

    private static readonly FaceStyle Woman = new();

    private static readonly FaceStyle Man = new() { EyeHigh = 0.295f, EyeWide = 0.218f, Slant = 0.06f, Lashes = 0, Brow = 0.040f,
        Smile = 0.04f };

    public static FaceStyle Of(FaceKind kind) => kind switch
    {
        FaceKind.Woman or FaceKind.Head1_g => Woman,
        FaceKind.Man or FaceKind.Head1_b => Man,
        FaceKind.Girl => Woman with { EyeHigh = 0.375f, EyeWide = 0.245f, Lashes = 0.6f, Brow = 0.020f, Smile = 0.07f },
        FaceKind.Boy => Man with { EyeHigh = 0.345f, EyeWide = 0.238f, Brow = 0.030f, Smile = 0.06f },
        FaceKind.Lady => Woman with { EyeHigh = 0.31f, EyeWide = 0.240f, Slant = 0.18f, Lid = 0.22f, BrowArch = 0.10f },
        FaceKind.Elder => Man with { EyeHigh = 0.21f, EyeWide = 0.185f, Slant = -0.12f, Lid = 0.15f, Brow = 0.046f, BrowArch = 0.04f,
            Smile = 0.07f, Wrinkles = true },
        FaceKind.Keen => Woman with { EyeHigh = 0.285f, EyeWide = 0.244f, Slant = 0.30f, Lashes = 0.5f, Brow = 0.030f, BrowArch = 0.03f,
            Smile = 0.02f },
        FaceKind.Sleepy => Man with { EyeHigh = 0.30f, Slant = -0.08f, Lid = 0.42f, Brow = 0.034f, BrowArch = 0.02f, Smile = 0.01f },
        FaceKind.Merry => Woman with { EyeHigh = 0.33f, Lashes = 0.4f, Brow = 0.028f, BrowArch = 0.10f, Smile = 0.10f, Freckles = true },
        FaceKind.Stern => Man with { EyeHigh = 0.255f, EyeWide = 0.224f, Slant = 0.14f, Lid = 0.12f, Lashes = 0.2f, Brow = 0.034f,
            BrowArch = -0.03f, Smile = -0.01f },
        FaceKind.Head2_g => Woman with { EyeHigh = 0.31f, Slant = 0.24f, Lashes = 0.8f, BrowArch = 0.04f, Smile = 0.03f },
        FaceKind.Head3_g => Woman with { EyeHigh = 0.33f, EyeWide = 0.242f, Slant = -0.04f, Lashes = 0.6f, BrowArch = 0.09f, Smile = 0.08f,
            Freckles = true },
        FaceKind.Head4_g => Woman with { EyeHigh = 0.33f, Slant = 0.04f, Lid = 0.26f, BrowArch = 0.05f, Smile = 0.03f },
        FaceKind.Head2_b => Man with { EyeHigh = 0.25f, EyeWide = 0.228f, Slant = 0.20f, BrowArch = 0.01f, Smile = 0.02f },
        FaceKind.Head3_b => Man with { EyeHigh = 0.33f, EyeWide = 0.234f, Slant = -0.04f, Brow = 0.034f, BrowArch = 0.10f, Smile = 0.08f,
            Freckles = true },
        FaceKind.Head4_b => Man with { EyeHigh = 0.29f, Slant = -0.04f, Lid = 0.30f, Brow = 0.048f, Smile = 0.02f },
        _ => Man,
    };
}
