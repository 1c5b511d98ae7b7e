using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Units;

/// <summary>Draws a trail of light behind a weapon, from the moment it is swung until the blow has gone through.</summary>
public sealed class SwingTrail : AnimatorListener
{
    private const float FollowThrough = 0.08f;

    private readonly Trail trail = new()
    {
        Near = new Vector3(0, 0, 0.1f), Far = new Vector3(0, 0, 0.58f), Length = 0.26f, Color = Color.Hex("FFC24D"),
    };

    protected override Animator? Animator => Object.Parent?.Get<Animator>();

    protected override void OnCreated() => Object.Add(trail);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        trail.IsDrawing = false;
    }

    protected override void Hear(string what)
    {
        if (what == "WhoopCallback")
            trail.IsDrawing = true;
        else if (what == "HitCallback")
            Tween.After(this, "through", FollowThrough, () => trail.IsDrawing = false);
    }
}
