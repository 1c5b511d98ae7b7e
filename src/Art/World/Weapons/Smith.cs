using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Weapons;

/// <summary>
/// Makes weapons, a little too big, as toys are. Each is made around its grip: it points up (+y), and its edge, its face or the
/// belly of the bow looks ahead (+z).
/// </summary>
/// <param name="rank">The quality, from 1 for makeshift weapons to 5 for legendary ones.</param>
/// <param name="accent">The owner's colour, or that of an element.</param>
public sealed partial class Smith(int rank, Color accent)
{
    public const int Ranks = 5;

    private Paint Metal => rank switch
    {
        1 => new Paint(Color.Hex("9C9AAE"), Gloss: 0.3f),
        2 => new Paint(Color.Hex("ADB4C8"), Gloss: 0.6f),
        5 => new Paint(Hue.Steel.Color.Lighter(0.3f).Mix(accent, 0.16f), Gloss: 1, Glow: 0.12f),
        _ => Hue.Steel,
    };

    private Paint Trim => rank switch
    {
        1 => Hue.DarkLeather,
        2 => new Paint(Color.Hex("B98A5A"), Gloss: 0.5f),
        _ => Hue.Gold,
    };

    private Paint Grip => rank < 3 ? Hue.Leather : rank == 3 ? Hue.Teal.Darker(0.2f) : accent.Darker(0.25f);

    private Paint Shaft => rank < 3 ? Hue.Wood : rank == 3 ? Hue.Wood.Darker(0.15f) : Hue.DarkLeather;

    private Paint Jewel => rank < 3 ? Trim : new Paint(accent, Gloss: 1, Glow: rank == 3 ? 0.15f : 0.5f);

    /// <summary>The size of a weapon; better ones are a little larger.</summary>
    private float Size => 0.94f + 0.03f * rank;

    /// <summary>Puts a weapon into a hand of a resting body, pointing ahead with its edge down.</summary>
    public Solid Held(Weapon weapon, Anatomy anatomy, Bone grip) => InHand(weapon).Move(anatomy[grip]).Tie(grip);

    /// <summary>A weapon as the game puts it into any hand: its grip lies on the origin.</summary>
    public Solid InHand(Weapon weapon) => Make(weapon).Turn(90, 0, 0);

    /// <summary>A kind with the weapons of both hands, upright, for pictures in shops and lists.</summary>
    public Solid Shown(WeaponKind kind)
    {
        if (!kind.IsPair)
            return Make(kind.Right == Weapon.None ? kind.Left : kind.Right).Turn(0, 24, 0);
        // Two things lean against each other; a shield stands behind its sword.
        bool isShield = kind.Left is Weapon.Lid or Weapon.Door;
        return new Solid().Add(Make(kind.Left).Turn(0, isShield ? 0 : -20, isShield ? 0 : -18)
            .Move(isShield ? 0 : 0.09f, isShield ? 0.06f : 0, -0.06f))
            .Add(Make(kind.Right).Turn(0, 24, isShield ? 24 : 18).Move(isShield ? 0 : -0.09f, 0, 0.06f));
    }

    /// <summary>A kind for small pictures, with thicker poles, since thin ones would look like scratches.</summary>
    public Solid Stout(WeaponKind kind)
    {
        float wider = kind.Right switch
        {
            Weapon.Spear or Weapon.Staff when !kind.IsPair => 2,
            Weapon.Axe or Weapon.Hammer or Weapon.Arrow => 1.5f,
            Weapon.Sword when !kind.IsPair => 1.4f,
            _ => 1,
        };
        return Shown(kind).Scale(wider, 1, wider);
    }

    private Solid Make(Weapon weapon) => weapon switch
    {
        Weapon.Sword => Sword(0.42f, 0.034f),
        Weapon.Lid => Lid(),
        Weapon.Spear => Spear(),
        Weapon.Door => DoorShield(),
        Weapon.Hammer => Hammer(),
        Weapon.Axe => Axe(),
        Weapon.Darts => Darts(),
        Weapon.Dagger => Dagger(),
        Weapon.Staff => Staff(),
        Weapon.Scimitar => Scimitar(),
        Weapon.Wraps => Wraps(),
        Weapon.Katar => Katar(),
        Weapon.Bow => Bow(1),
        Weapon.Arrow => Arrow(),
        Weapon.Crossbow => Crossbow(),
        Weapon.Sling => Sling(),
        Weapon.Harp => Harp(),
        Weapon.None => new Solid(),
        _ => Personal(weapon),
    };

    // ---- Parts that many weapons have

    /// <summary>A double-edged blade with a ridge and a bright edge.</summary>
    private Solid Blade(float from, float length, float width, float belly)
    {
        float tip = from + length;
        return Edgewise(Form.Slab(new Vector2(0, from + length * 0.5f), width * 0.62f, 0.004f,
            new(-belly, from), new(belly, from), new(width, tip - width * 2.6f), new(width * 0.78f, tip - width * 1.3f), new(0, tip),
            new(-width * 0.78f, tip - width * 1.3f), new(-width, tip - width * 2.6f))).Paint(Metal).Smooth(20);
    }

    /// <summary>Turns a flat form so that its right side becomes the cutting edge.</summary>
    private static Solid Edgewise(Solid slab) => slab.Turn(0, -90, 0);

    private static Solid Rod(float from, float to, float radius, Paint paint) => Form.Tower(6,
        Cut.At(from, radius * 0.8f, radius * 0.8f), Cut.At(from + 0.01f, radius, radius), Cut.At(to - 0.01f, radius, radius),
        Cut.At(to, radius * 0.8f, radius * 0.8f)).Paint(paint);

    private static Solid Ball(float radius, float x, float y, float z, Paint paint) => Form.Ball(radius, 5, 7).Move(x, y, z).Paint(paint);

    /// <summary>A strip of cloth below the head of a lance.</summary>
    private static Solid Streamer(float y, Paint paint) => Edgewise(Form.Slab(new Vector2(-0.07f, -0.03f), 0.012f, 0.006f,
        new(0, 0), new(-0.07f, 0.004f), new(-0.165f, -0.020f), new(-0.12f, -0.045f), new(-0.150f, -0.085f), new(-0.06f, -0.062f),
        new(0, -0.06f))).Move(0, y, 0).Paint(paint);

    /// <summary>A flame that stands on something.</summary>
    public static Solid Flame(float size) => new Solid()
        .Add(Form.Tower(7, Cut.At(0, 0.020f, 0.020f), Cut.At(0.022f, 0.036f, 0.036f), Cut.At(0.060f, 0.022f, 0.022f, 0.006f),
            Cut.At(0.115f, 0, 0, -0.006f)).Paint(new Paint(Color.Hex("FF8F2E"), Glow: 1)).Outline(0.5f))
        .Add(Form.Tower(6, Cut.At(0.006f, 0.012f, 0.012f, 0.024f), Cut.At(0.024f, 0.018f, 0.018f, 0.024f), Cut.At(0.066f, 0, 0, 0.022f))
            .Paint(new Paint(Color.Hex("FFE99A"), Glow: 1)).Outline(0)).Scale(size);
}
