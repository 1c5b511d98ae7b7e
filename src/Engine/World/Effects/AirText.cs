using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Engine.World;

/// <summary>
/// A number or a word that pops out of something in the world, hangs in the air and fades. Its letters jump one after the other.
/// It is part of the interface, so it stays sharp however the world is drawn; put it under any panel that lies over the scene.
/// </summary>
public sealed class AirText : Widget
{
    private const float Jump = 0.2f, Late = 0.025f, Fade = 0.25f;

    /// <summary>All letters with their outlines, and then once more without: an outline would cover the letter before it.</summary>
    private readonly List<Label> letters = [];

    private readonly WorldAnchor anchor;
    private float age;

    public AirText() => anchor = Object.Add<WorldAnchor>();

    public string Text { get; set; } = "";

    public TextStyle Style { get; set; } =
        TextStyle.Plain with { Size = 44, Face = Fonts.Black, Outline = Color.Hex("2C1C36"), OutlineWidth = 4 };

    /// <summary>The object that the text comes out of.</summary>
    public SceneObject? Over
    {
        get => anchor.Target;
        set => anchor.Target = value;
    }

    /// <summary>From the target's place: for a person, a little over the head.</summary>
    public Vector3 Place
    {
        get => anchor.Place;
        set => anchor.Place = value;
    }

    /// <summary>How long it stays, in seconds.</summary>
    public float Seconds { get; set; } = 1.1f;

    /// <summary>How far it rises, in units of the interface.</summary>
    public float Rise { get; set; } = 26;

    protected override void OnStarted()
    {
        foreach (TextStyle style in (ReadOnlySpan<TextStyle>)[Style, Style with { OutlineWidth = 0 }])
        {
            Label[] row = [.. Text.EnumerateRunes().Select(letter => new Label
            {
                Text = letter.ToString(), Style = style, ReadsMarks = false, Parent = Object,
            })];
            float x = -row.Sum(static letter => letter.Width) / 2;
            foreach (Label letter in row)
            {
                letter.Position = new Vector2(x + letter.Width / 2, 0);
                x += letter.Width;
            }
            letters.AddRange(row);
        }
        Show();
    }

    protected override void OnAnimate()
    {
        age += Clock.Delta;
        if (age >= Seconds)
            Destroy();
        else
            Show();
    }

    private void Show()
    {
        Scale = Curve.Overshoot(age / 0.18f);
        Alpha = Curve.Between(Seconds, Seconds - Fade, age);
        float height = Rise * (Curve.Out(age / 0.45f) + 0.25f * age);
        for (int i = 0; i < letters.Count; i++)
            letters[i].Position =
                letters[i].Position with { Y = height * Curve.Overshoot((age - Late * (i % (letters.Count / 2))) / Jump) };
    }
}
