using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Effects;

/// <summary>Plays the pictures of a sheet one after the other on its object's surface.</summary>
[FixedName]
public sealed class TextureAnimator : Component
{
    private State state = State.Playing;
    private Vector2 scale = Vector2.One;
    private float timer, secondsPerFrame;

    private enum State
    {
        Stopped,
        Playing,
        Paused,
    }

    public bool loop { get; set; }

    public Texture? spriteSheet { get; set; }

    public bool ignoreTimeScale { get; set; }

    public int frameCount { get; set; }

    public int currentFrame { get; private set; }

    public int columnCount { get; set; } = 1;

    public int rowCount { get; set; } = 1;

    /// <summary>Whether the pictures follow each other along the rows, not down the columns.</summary>
    public bool isRowMajor { get; set; } = true;

    public float fps { get; set; } = 15;

    /// <summary>The surface; that of its own object unless another is given.</summary>
    public ModelRenderer? Renderer { get; set; }

    /// <summary>Pictures a second; setting it restarts the animation.</summary>
    public float FrameRate
    {
        get => fps;
        set
        {
            (fps, secondsPerFrame) = (value, 1 / value);
            Stop();
        }
    }

    public void Play()
    {
        Enabled = true;
        state = State.Playing;
    }

    public void Pause(bool toPause) => state = toPause ? State.Paused : State.Playing;

    public void TogglePause()
    {
        if (state != State.Stopped)
            Pause(state == State.Playing);
    }

    /// <summary>Goes back to the first picture.</summary>
    public void Stop() => (currentFrame, timer) = (0, 0);

    public void AssignSpriteSheet(Texture sheet, int column, int row, bool rowMajor)
    {
        (spriteSheet, columnCount, rowCount, isRowMajor) = (sheet, column, row, rowMajor);
        Lay();
    }

    protected override void OnCreated()
    {
        Renderer ??= Object.Get<ModelRenderer>();
        secondsPerFrame = 1 / fps;
        Lay();
        if (frameCount < 1 || Renderer is null)
            Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (state != State.Playing)
            return;
        timer += ignoreTimeScale ? Clock.RealDelta : Clock.Delta;
        if (timer < secondsPerFrame)
            return;
        if (++currentFrame >= frameCount)
        {
            currentFrame = 0;
            if (!loop)
            {
                timer = 0;
                return;
            }
        }
        timer -= secondsPerFrame;
        Renderer!.Material.Offset = OffsetOf(currentFrame);
    }

    private void Lay()
    {
        scale = new Vector2(1f / columnCount, 1f / rowCount);
        if (Renderer is null)
            return;
        (Renderer.Material.Texture, Renderer.Material.Scale, Renderer.Material.Offset) = (spriteSheet, scale, OffsetOf(currentFrame));
    }

    private Vector2 OffsetOf(int frame)
    {
        (int column, int row) = isRowMajor ? (frame % columnCount, frame / columnCount) : (frame / rowCount, frame % rowCount);
        return new Vector2(column * scale.X, 1 - scale.Y - row * scale.Y);
    }
}
