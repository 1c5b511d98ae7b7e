using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>A passer-by who walks to and fro, each time with another look, until all of them run off together.</summary>
public sealed class DemoUnit : Component
{
    private const string Run = "Run", Walk = "Walk";
    private const float WayLength = 7.5f, RunSpeed = 9.1f, WalkSpeed = 2.675f, EscapeSpeed = 20, EscapePace = 1.5f, Scale = 0.2f,
        Shade = 0.05f;
    private const int Faces = 3, Styles = 11;

    private static readonly Color[] Hues =
    [
        new(1, 0.95f, 0.9f), new(1, 0.55f, 0.5f), new(0.6f, 0.65f, 0.7f), new(0.8f, 0.75f, 0.5f), new(0.5f, 0.5f, 0.6f),
        new(0.7f, 0.95f, 0.79f), new(0.36f, 0.35f, 0.3f), new(0.9f, 0.65f, 0.8f),
    ];

    private static readonly Color[] Skins =
        [new(0.9f, 0.8f, 0.6f), new(0.8f, 0.75f, 0.55f), new(0.6f, 0.5f, 0.3308f), new(0.35f, 0.3f, 0.21f)];

    static DemoUnit() => Loop.AddReset(static () => isStop = false);

    /// <summary>Whether all passers-by run off.</summary>
    public static bool isStop { get; set; }

    protected override void OnStarted()
    {
        Object.LayWeaponsAside();
        foreach (string state in (string[])[Run, Walk])
        {
            if (FileManager.LoadBuiltInAsset<Clip>("Unit/Animation/Demo" + state) is { } clip)
                Object.Get<Animator>()?.Add(state, clip);
        }
        StartRoutine(Demo());
    }

    private IEnumerator Demo()
    {
        while (true)
        {
            DressUp();
            yield return Wait.Seconds(1 + 2 * Random.Shared.NextSingle());
            bool isRunning = Random.Shared.Next(5) <= 1;
            for (float way = 0; way < WayLength;)
            {
                float before = Object.Position.X;
                Object.Position += Object.Forward * (Pace(isRunning) * Clock.Delta * Scale);
                way += MathF.Abs(Object.Position.X - before);
                yield return null;
            }
            if (isStop)
                yield break;
            Object.LocalRotation *= Angles.FromDegrees(new Vector3(0, 180, 0));
        }
    }

    /// <summary>Plays the clip for the current pace, and returns its speed.</summary>
    private float Pace(bool isRunning)
    {
        Animator? animator = Object.Get<Animator>();
        animator?.Play(isRunning || isStop ? Run : Walk, isStop ? 0.3f : 0);
        if (isStop)
            animator?.State?.Speed = EscapePace;
        return isStop ? EscapeSpeed : isRunning ? RunSpeed : WalkSpeed;
    }

    private void DressUp()
    {
        if (Object.Get<AvatarConfig>() is not { } look)
            return;
        (look.HeadID, look.HairID) = (Random.Shared.Next(Faces) + 1, Random.Shared.Next(Styles) + 1);
        (look.EyeColor, look.HairColor, look.SkinColor) = (AnyOf(Hues), AnyOf(Hues), AnyOf(Skins));
        int gender = look.Gender == AvatarConfig.Female ? AvatarObject.Female : AvatarObject.Male;
        if (CharactorGen.GetAvatarStyleList(gender, AvatarPart.clothes) is { Count: > 0 } clothes)
            look.ClothColors = clothes[Random.Shared.Next(clothes.Count)].GetColors();
        look.BackgroundColor = Skins[Random.Shared.Next(Skins.Length)];
        look.Refresh();
    }

    private static Color AnyOf(Color[] palette)
    {
        Color color = palette[Random.Shared.Next(palette.Length)];
        return new Color(color.R - Shade, color.G - Shade, color.B - Shade, 0);
    }
}
