using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>
/// The player's own figure. Its colours are chosen in the game: coat, trim and scarf are the dyes of one material, trousers, boots
/// and skin those of another. Hair comes in files of its own.
/// </summary>
internal static class Wayleader
{
    /// <summary>In the order of the numbers that figures remember.</summary>
    private static readonly HairStyle[] Styles =
    [
        HairStyle.Ponytail, HairStyle.Braid, HairStyle.Tousled, HairStyle.Bob, HairStyle.Long,
        HairStyle.TwinTails, HairStyle.Swept, HairStyle.Pixie, HairStyle.Curls, HairStyle.Spiky,
        HairStyle.CrownBraid, HairStyle.Fluffy,
    ];

    private const byte DyesOfMaterial = 3;

    /// <summary>The coat ends below the scarf, or slivers of it would show at the neck.</summary>
    private const float Collar = 0.585f, Throat = 0.075f;

    private static readonly Vector3 Tucked = new(0.55f, 0.97f, 0.55f);

    private static readonly Color Ribbon = Hue.Gold.Color;

    public static int HairCount => Styles.Length;

    /// <summary>Their numbers begin with 1.</summary>
    public const int FaceCount = 4;

    public static FaceKind FaceOf(bool woman, int number) => (woman ? FaceKind.Head1_g : FaceKind.Head1_b) + number - 1;

    public static Figure Make(bool woman)
    {
        Body body = new(woman ? Build.Female : Build.Male);
        string gender = woman ? "g" : "b";
        (Paint coat, Paint trim, Paint scarf, Paint trousers, Paint boots, Paint skin) = (Dyed(1), Dyed(2), Dyed(3), Dyed(4), Dyed(5),
            Dyed(6));
        // The coat is one size too large, because it belonged to another person before.
        Solid clothes = new Tailor(body, Color.White).Shirt(Hue.Cream, Hue.Cream).Trousers(trousers).Boots(boots, boots.Darker(0.25f), 1.1f)
            .LampCoat(coat, trim, 0.150f, 0.022f).Belt(Hue.DarkLeather, Hue.Gold).LongScarf(scarf, 0.36f).Finish()
            .Add(body.Neck(skin))
            .Edit(static (ref MeshVertex vertex) => vertex.Position = IsCollar(vertex) ? vertex.Position * Tucked : vertex.Position);
        return new Figure(body.Anatomy,
            new FigurePart(Figure.Body, clothes.Take(static vertex => vertex.Skin.W <= DyesOfMaterial), $"lead_{gender}_1"),
            new FigurePart(Figure.Body, clothes.Take(static vertex => vertex.Skin.W > DyesOfMaterial)
                .Edit((ref MeshVertex vertex) => vertex.Skin = vertex.Skin with { W = (byte)(vertex.Skin.W - DyesOfMaterial) }),
                $"lead_{gender}_2"),
            new FigurePart(Figure.HandR, Hands.Make(HandForm.Closed, body), $"lead_{gender}_2"),
            new FigurePart(Figure.HandL, Hands.Make(HandForm.ClosedLeft, body), $"lead_{gender}_2"),
            new FigurePart(Figure.Head, Dye(Skull.Make(Color.White), 3)),
            new FigurePart(Figure.Hair, MakeHair(2)),
            new FigurePart(Figure.WeaponR, new Smith(3, Hue.Teal).Held(Weapon.Sword, body.Anatomy, Bone.GripR)))
        {
            Face = FaceOf(woman, 1),
        };
    }

    /// <summary>One hair style alone; it bends with the joints of the figure that wears it.</summary>
    public static Figure Hair(bool woman, int number) =>
        new(new Body(woman ? Build.Female : Build.Male).Anatomy, new FigurePart(Figure.Hair, MakeHair(number)));

    private static Solid MakeHair(int number)
    {
        Solid hair = HairStyles.Make(Styles[number], Color.White, Ribbon);
        return hair.Edit((ref MeshVertex vertex) => vertex.Skin = vertex.Skin with { W = IsRibbon(vertex) ? (byte)0 : (byte)1 });
    }

    private static bool IsCollar(MeshVertex vertex) =>
        vertex.Skin.W is 1 or 2 && vertex.Position.Y > Collar && new Vector2(vertex.Position.X, vertex.Position.Z).Length() < Throat;

    private static bool IsRibbon(MeshVertex vertex) => vertex.Color.X > vertex.Color.Z + 60;

    private static Solid Dye(Solid solid, byte dye) => solid.Edit((ref MeshVertex vertex) => vertex.Skin = vertex.Skin with { W = dye });

    private static Paint Dyed(byte dye) => new(Color.White, Dye: dye);
}
