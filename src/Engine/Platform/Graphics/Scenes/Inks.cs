using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>Colours that all programs of a scene share.</summary>
internal static class Inks
{
    /// <summary>Lines are aubergine; nothing is black.</summary>
    public static readonly Color Dark = Color.Hex("2C1C36");

    /// <param name="toLocal">From the world to the space in which the program works.</param>
    public static void Send(GpuProgram program, Light light, in Matrix4x4 toLocal)
    {
        Color dim = Light.Ambient;
        program.Set("toSun", Vector3.Normalize(Vector3.TransformNormal(light.ToSun, toLocal)))
            .Set("sunColor", light.Sun * dim).Set("shadeColor", light.Shade * dim).Set("rimColor", light.Rim * dim)
                .Set("hazeColor", light.Haze * dim);
    }
}
