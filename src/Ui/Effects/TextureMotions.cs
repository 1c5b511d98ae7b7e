using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Effects;

/// <summary>Moves the texture of one of its object's surfaces: water, light, clouds.</summary>
public abstract class TextureMotion : Component
{
    public int materialIndex { get; set; }

    private protected ModelMaterial? Material =>
        Object.Get<ModelRenderer>() is { IsRunning: true } renderer ? renderer.Materials.ElementAtOrDefault(materialIndex) : null;
}

/// <summary>Moves the texture through its whole length again and again.</summary>
[FixedName]
public sealed class FXGridUVAnimation : TextureMotion
{
    public float uvAnimationRate { get; set; } = 1;

    public float X { get; set; } = 1;

    public float Y { get; set; } = 1;

    protected override void OnLateUpdate()
    {
        float part = uvAnimationRate * Clock.FlowingTime;
        Material?.Offset = new Vector2(X, Y) * (part - MathF.Floor(part));
    }
}

/// <summary>Moves the texture steadily on.</summary>
[FixedName]
public sealed class FXRollingUV : TextureMotion
{
    private Vector2 offset;

    public Vector2 uvAnimationRate { get; set; } = Vector2.UnitX;

    protected override void OnLateUpdate()
    {
        offset += uvAnimationRate * Clock.Delta;
        Material?.Offset = offset;
    }
}

/// <summary>Moves the texture steadily on, by default upwards.</summary>
[FixedName]
public sealed class UVScroller : TextureMotion
{
    private Vector2 offset;

    public float speedX { get; set; }

    public float speedY { get; set; } = 0.5f;

    protected override void OnUpdate()
    {
        offset += new Vector2(speedX, speedY) * Clock.Delta;
        Material?.Offset = offset;
    }
}

/// <summary>Rolls a picture of the interface sideways, in the light of the scene.</summary>
public class RollingU : Component
{
    private const float Far = 2;

    /// <summary>The picture; that of its own object unless another is given.</summary>
    public Picture? tex { get; set; }

    public float Speed { get; set; } = 0.05f;

    public bool LinkColor { get; set; } = true;

    protected override void OnCreated() => tex ??= Object.Get<Picture>();

    protected override void OnUpdate()
    {
        if (tex is null)
            return;
        tex.Part = Roll(tex.Part);
        if (LinkColor)
            tex.Color = Light.Ambient;
    }

    private protected virtual Box Roll(Box part) => part with { Left = Step(part.Left) };

    private protected float Step(float place)
    {
        place += Clock.Delta * Speed;
        return place is > Far or < -Far ? 0 : place;
    }
}

/// <summary>Rolls a picture of the interface in both directions.</summary>
[FixedName]
public sealed class RollingUV : RollingU
{
    private protected override Box Roll(Box part) => part with { Left = Step(part.Left), Bottom = Step(part.Bottom) };
}
