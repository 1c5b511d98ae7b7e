using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Things;

/// <summary>A treasure chest.</summary>
public static class Chest
{
    public static Solid Make()
    {
        Paint brass = new(Color.Hex("E9AE4A"), Gloss: 0.9f), wood = Color.Hex("A8623C");
        Solid chest = new Solid().Add(Form.Box(0.480f, 0.240f, 0.320f, 0.020f).Move(0, 0.125f, 0).Paint(wood));
        // The lid is half a barrel.
        const int Steps = 7;
        Cut[] lid = [new(new(-0.246f, 0.235f, 0), 0.10f, 0.10f), new(new(-0.240f, 0.235f, 0), 0.165f, 0.150f),
            new(new(0.240f, 0.235f, 0), 0.165f, 0.150f), new(new(0.246f, 0.235f, 0), 0.10f, 0.10f)];
        chest.Add(Form.Loft(Steps * 2, System.Numerics.Vector3.UnitZ, lid).Paint(wood.Lighter(0.12f)));
        foreach (float x in (ReadOnlySpan<float>)[-0.205f, 0.205f])
        {
            chest.Add(Form.Box(0.046f, 0.246f, 0.334f, 0.010f).Move(x, 0.125f, 0).Paint(brass))
                .Add(Form.Loft(Steps * 2, System.Numerics.Vector3.UnitZ,
                    new(new(x - 0.024f, 0.236f, 0), 0.16f, 0.14f), new(new(x - 0.022f, 0.236f, 0), 0.174f, 0.159f),
                    new(new(x + 0.022f, 0.236f, 0), 0.174f, 0.159f), new(new(x + 0.024f, 0.236f, 0), 0.16f, 0.14f)).Paint(brass));
        }
        return chest.Add(Form.Box(0.500f, 0.030f, 0.344f, 0.010f).Move(0, 0.238f, 0).Paint(brass))
            .Add(Form.Box(0.088f, 0.104f, 0.036f, 0.014f).Move(0, 0.222f, 0.172f).Paint(brass))
            .Add(Form.Box(0.022f, 0.040f, 0.010f, 0.003f).Move(0, 0.212f, 0.192f).Paint(Hue.Ink).Outline(0));
    }
}
