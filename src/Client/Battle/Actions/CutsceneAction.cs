using Vellmarch.Client.Battle.Field;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Battle.Actions;

/// <summary>
/// The scene of a skill: a copy of the acting unit plays it in a room of its own, seen close. An effect directs it: it has the light and
/// the sounds, sets the length, and its events name the clips that the unit plays.
/// </summary>
public sealed class CutsceneAction : Component
{
    /// <summary>How much higher a rider is than on foot.</summary>
    private const float Mounted = 1.75f;

    private const float BlendTime = 0.15f;

    /// <summary>Where the camera begins and ends: degrees beside the unit's view, and distance and height in sizes of the unit.</summary>
    private static readonly Vector3 Close = new(-38, 1.7f, 0.45f), Wide = new(28, 2.3f, 0.75f);

    /// <summary>The part of the picture in which the unit stands. Above it is room for sparks and flames.</summary>
    private const float Floor = 440;

    /// <summary>The angle of view for that part, in degrees.</summary>
    private const float FloorAngle = 30;

    /// <summary>Far from the battlefield and from all other rooms.</summary>
    private static readonly Vector3 Room = new(0, -1000, 0);

    private readonly Camera camera;
    private readonly Effect script;
    private readonly SceneObject body;
    private readonly Animator? Actor;
    private readonly float height, above;

    private CutsceneAction(int unit, SceneObject body, float height, Effect script, Vector2 size)
    {
        bool isRiding = body.Children.Any(static child => child.Get<Horse>() is not null);
        (this.script, this.body, this.height, Actor) = (script, body, isRiding ? height * Mounted : height, body.Get<Animator>());
        Object.Position = Room;
        (body.Parent, script.Object.Parent) = (Object, Object);
        (body.LocalPosition, script.Object.LocalPosition) = (Vector3.Zero, Vector3.Zero);
        body.Add(new FakeUnit { UnitID = unit });
        // A mount would hide its rider from the front.
        body.LocalEulerAngles = new Vector3(0, isRiding ? 40 : 0, 0);
        script.Remains = true;
        script.Heard += PlayAnimation;
        // Drawn larger than it is shown, it gets smooth edges.
        float fineness = Screen.Scale * 2, slope = MathF.Tan(Angles.Radians(FloorAngle / 2));
        above = slope * (size.Y / Floor - 1);
        camera = new Camera
        {
            Angle = 2 * Angles.Degrees(MathF.Atan(slope * size.Y / Floor)), Far = 30,
            Background = Color.Clear with { R = 0, G = 0, B = 0 }, Light = Light.Room, IsCalm = true, Parent = Object,
            Target = new Texture("cutscene", (int)(size.X * fineness), (int)(size.Y * fineness)),
        };
        PlayAnimation("Idle");
        MoveCamera();
    }

    /// <summary>What the camera sees.</summary>
    public Texture Picture => camera.Target!;

    public bool IsFinished => script.Age >= script.Data.Length;

    /// <param name="cutscene">The name of the scene in the row of the skill.</param>
    /// <param name="size">The size at which the scene is shown.</param>
    public static CutsceneAction? Make(string cutscene, SeenUnit unit, Vector2 size)
    {
        if (FileManager.LoadFX("Cutscene/" + cutscene)?.Copy<Effect>() is not { } script)
        {
            Log.Error($"The scene {cutscene} does not exist.");
            return null;
        }
        return UnitFigure.MakeBody(unit) is var (body, height) ? new CutsceneAction(unit.UnitID, body, height, script, size) : null;
    }

    protected override void OnUpdate()
    {
        MoveCamera();
        // The battlefield is dark meanwhile, and the room with it.
        float light = 1 / Light.Ambient.R;
        body.SetColorAndGA(new Color(light, light, light), 1);
    }

    /// <summary>Plays a clip of the unit. Events with other names are sounds, which the effect plays itself.</summary>
    private void PlayAnimation(string clip)
    {
        if (Actor?.Has(clip) == true)
            Actor.Play(clip, BlendTime);
    }

    private void MoveCamera()
    {
        float part = Math.Clamp((float)script.Age / script.Data.Length, 0, 1);
        Vector3 now = Vector3.Lerp(Close, Wide, part * part * (3 - 2 * part));
        (float sin, float cos) = MathF.SinCos(Angles.Radians(now.X));
        float up = above * now.Y;
        camera.Object.LocalPosition = height * new Vector3(sin * now.Y, now.Z + up, cos * now.Y);
        camera.Object.LookAt(Object.ToWorld(new Vector3(0, (0.6f + up) * height, 0)));
    }
}
