using Vellmarch.Engine.Audio;

namespace Vellmarch.Client.Tools.Trials;

/// <summary>Tries the player of music.</summary>
public sealed class ExampleScript : Widget
{
    private const string First = "base", Second = "enemy";
    private const float KeyWidth = 250, KeyHeight = 20, LabelWidth = 200, LabelHeight = 30, Step = 30, Border = 10;

    private static readonly (string Caption, Action Do)[] Keys =
    [
        ("Play Music 1 (fade in/out: 5s/5s)", static () => MusicManager.play(First, 5, 5)),
        ("Play Music 2 (fade in/out: 1s/1s)", static () => MusicManager.play(Second, 1, 1)),
        ("Play Music 2 (fade in/out: 3s/0.5s)", static () => MusicManager.play(Second, 0.5f, 3)),
        ("Pause", MusicManager.pause),
        ("Unpause/Play", MusicManager.unpause),
        ("Stop the music (fadeOut of 3s)", static () => MusicManager.stop(3)),
        ("Set volume to 25% immediately", static () => MusicManager.setVolume(0.25f, 0)),
        ("Set volume to 25% over 3s", static () => MusicManager.setVolume(0.25f, 3)),
        ("Set volume to 100% immediately", static () => MusicManager.setVolume(1, 0)),
        ("Set volume to 100% over 1s", static () => MusicManager.setVolume(1, 1)),
    ];

    private readonly Label[] labels = new Label[3];

    public ExampleScript()
    {
        (Width, Height) = (KeyWidth + LabelWidth + 3 * Border, Keys.Length * Step + Border);
        Parts.Add(new Anchor { Left = new Edge(0), Top = new Edge(1) });
        for (int i = 0; i < Keys.Length; i++)
        {
            Children.Add(new PaperButton
            {
                Name = Keys[i].Caption, Text = Keys[i].Caption, Clicked = Keys[i].Do, Width = KeyWidth, Height = KeyHeight,
                Pivot = Pivot.TopLeft, Position = At(Border, i),
            });
        }
        for (int i = 0; i < labels.Length; i++)
        {
            Children.Add(labels[i] = new Label
            {
                Style = Lettering.Label.In(Palette.Paper).Outlined(), Width = LabelWidth, Height = LabelHeight, Pivot = Pivot.TopLeft,
                Position = At(KeyWidth + 2 * Border, i),
            });
        }
    }

    protected override void OnUpdate()
    {
        string[] lines = MusicManager.getMusicEmitter().Get<AudioSource>() is { Clip: { } clip } source
            ? [$"Music: {clip.Name}", $"Volume: {source.Volume:0.00}", $"Is playing: {source.IsPlaying}"] : ["", "", ""];
        foreach ((Label label, string line) in labels.Zip(lines))
            label.Text = line;
    }

    private Vector2 At(float x, int row) => new(Box.Left + x, Box.Top - Border - row * Step);
}
