using System.Numerics;

namespace Vellmarch.Engine;

public static class Matrices
{
    /// <summary>How much larger things become, taken from one axis.</summary>
    public static float GetScale(this Matrix4x4 matrix) => new Vector3(matrix.M11, matrix.M12, matrix.M13).Length();
}
