using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>A part of a being that the game can hide or swap by its name.</summary>
/// <param name="Material">The name under which the game finds its colours.</param>
public sealed record FigurePart(string Name, Solid Solid, string Material = "");

/// <summary>A finished being: its surface, its joints, and which face it wears.</summary>
public sealed record Figure(Anatomy Anatomy, params FigurePart[] Parts)
{
    public const string Body = "Body", Head = "Head", Hair = "Hair", HandR = "HandR", HandL = "HandL", WeaponR = "WeaponR",
        WeaponL = "WeaponL";

    public Figure(Solid solid, Anatomy anatomy) : this(anatomy, new FigurePart(Body, solid))
    {
    }

    public Color Eyes { get; init; } = EyeHue.Blue;

    public FaceKind Face { get; init; }

    /// <summary>How tall the being stands, without what it holds; for what floats over its head.</summary>
    public float Height => Parts.Where(part => part.Name is Body or Head or Hair).SelectMany(part => part.Solid.Vertices)
        .Max(vertex => vertex.Position.Y) * Anatomy.Size(Bone.Root);
}
