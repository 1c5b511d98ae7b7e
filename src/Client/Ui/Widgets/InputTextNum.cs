using System.Globalization;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;

namespace Vellmarch.Client.Ui.Widgets;

/// <summary>Tells how much has been written into a field, and how much fits: "5 / 12".</summary>
public sealed class InputTextNum : Label
{
    private (int Now, int Most)? shown;

    public InputTextNum() => Style = Lettering.Small;

    public required TextInput Input { get; init; }

    protected override void OnUpdate()
    {
        (int, int) now = (Input.Value.Length, Input.CharacterLimit);
        if (shown == now)
            return;
        shown = now;
        Text = string.Create(CultureInfo.InvariantCulture, $"{now.Item1} / {now.Item2}");
    }
}
