namespace Vellmarch.Ui.Widgets;

/// <summary>Shows how many characters a field contains, and how many fit: "5 / 12". It turns red when no more do.</summary>
public sealed class InputTextNum : Label
{
    private (int Now, int Most)? shown;

    public InputTextNum() => Style = Lettering.Small;

    public required TextInput Input { get; init; }

    /// <summary>How many fit, where the field takes more.</summary>
    public int? Most { get; init; }

    protected override void OnUpdate()
    {
        (int, int) now = (Input.Value.Length, Most ?? Input.CharacterLimit);
        if (shown == now)
            return;
        shown = now;
        Style = Lettering.Small.In(now.Item1 < now.Item2 ? Palette.Umber : Palette.Brick);
        Text = $"{now.Item1} / {now.Item2}";
    }
}
