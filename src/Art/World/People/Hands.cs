using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>The forms of the player's hands, by the numbers under which the game finds them.</summary>
public enum HandForm
{
    Closed = 1, Open, ClosedLeft, OpenLeft,
}

/// <summary>Hands that can be changed while the figure moves. They take the colour of its skin.</summary>
internal static class Hands
{
    /// <summary>How far arms stand off the body at rest.</summary>
    private const float ArmAngle = 48, OpenSize = 1.25f;

    private static readonly Paint Skin = new(Color.White, Dye: 3);

    /// <summary>A body between those of man and woman, since both share the changeable hands.</summary>
    private static readonly Body Anybody = new(Build.Female with { Shoulders = (Build.Female.Shoulders + Build.Male.Shoulders) / 2 });

    public static Solid Make(HandForm form, Body body) => form switch
    {
        HandForm.ClosedLeft => Left(Make(HandForm.Closed, body)),
        HandForm.OpenLeft => Left(Make(HandForm.Open, body)),
        HandForm.Open => Open(body),
        _ => body.Hand(Skin),
    };

    public static Figure Alone(HandForm form) => new(Anybody.Anatomy, new FigurePart(Figure.Body, Make(form, Anybody)));

    /// <summary>Four fingers close together, and a thumb that stands off.</summary>
    private static Solid Open(Body body)
    {
        Solid hand = Part(Form.Ball(0.027f, 0.036f, 0.036f, 4, 7).Move(0, 0.004f, 0));
        for (int finger = 0; finger < 4; finger++)
        {
            float length = finger is 1 or 2 ? 0.025f : 0.021f;
            hand.Add(
                Part(Form.Ball(0.0145f, length, 0.0110f, 4, 6).Turn((finger - 1.5f) * 5, 0, 0)
                    .Move(0, -0.018f - length, 0.0255f - 0.017f * finger)));
        }
        hand.Add(Part(Form.Ball(0.012f, 0.022f, 0.012f, 4, 6).Turn(-24, 0, 0).Move(-0.006f, -0.016f, 0.046f)));
        return hand.Scale(OpenSize).Turn(0, 0, ArmAngle).Move(body.Anatomy[Bone.GripR]).Tie(Bone.HandR);

        static Solid Part(Solid part) => part.Paint(Skin).Smooth(Form.RoundCrease);
    }

    private static Solid Left(Solid right) => right.Mirror().Tie(Bone.HandL);
}
