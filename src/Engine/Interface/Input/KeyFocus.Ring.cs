namespace Vellmarch.Engine.Interface;

/// <summary>The frame that shows where the focus is.</summary>
public static partial class KeyFocus
{
    private const float Room = 5;

    private static Widget? ring;

    /// <summary>Makes the frame; how it looks is up to the skin.</summary>
    public static Func<Widget> MakeRing { get; set; } = static () => new Widget();

    private static void ShowRing()
    {
        if (Current is null)
        {
            ring.Hide();
            return;
        }
        if (!ring || !ring.IsAlive)
        {
            ring = MakeRing();
            SceneObject top = new Panel { Name = "focus", OnTop = true, Depth = int.MaxValue, Children = { ring } }.Object;
            top.Spawn();
            top.KeepAcrossScenes();
        }
        Box area = AreaOf(Current).Inset(-Room);
        (ring.Position, ring.Size) = (area.Center, area.Size);
        ring.Show();
    }
}
