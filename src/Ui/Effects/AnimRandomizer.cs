using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Effects;

/// <summary>Plays one of several clips at a speed of its own, so that a crowd does not move as one.</summary>
[FixedName]
public sealed class AnimRandomizer : Component
{
    /// <summary>Names of clips that the object's animator has.</summary>
    public IReadOnlyList<string> animList { get; set; } = [];

    public float minSpeed { get; set; } = 0.7f;

    public float maxSpeed { get; set; } = 1.5f;

    protected override void OnStarted()
    {
        if (animList.Count == 0 || Object.Get<Animator>() is not { } animator)
            return;
        string clip = animList[Random.Shared.Next(animList.Count)];
        animator[clip]?.Speed = AnimSpeedRandomizer.Choose(minSpeed, maxSpeed);
        animator.Play(clip);
    }
}

/// <summary>Plays the clip with which its object begins at a speed of its own.</summary>
public sealed class AnimSpeedRandomizer : Component
{
    public float minSpeed { get; set; } = 0.7f;

    public float maxSpeed { get; set; } = 1.5f;

    protected override void OnStarted()
    {
        if (Object.Get<Animator>() is { StartClip: { } clip } animator)
            animator[clip]?.Speed = Choose(minSpeed, maxSpeed);
    }

    internal static float Choose(float least, float most) => least + (most - least) * Random.Shared.NextSingle();
}
