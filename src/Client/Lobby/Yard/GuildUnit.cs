using Vellmarch.Client.Lobby.Social;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>Another player in the hall. Their name stands below them, and a press shows their latest post.</summary>
/// <param name="layer">The parent of names and speech bubbles.</param>
public sealed class GuildUnit(ChatPost post, Panel layer) : Component, IClicked
{
    private const float ShownFor = 6, MostWidth = 250, Border = 48;

    private static readonly Vector3 Mouth = new(0, 1, 0);

    private NameTag? name;
    private SpeechBubble? bubble;

    void IClicked.OnClick()
    {
        ButtonSFX.Tip();
        Say();
        Tween.After(this, "words", ShownFor, () => bubble?.Destroy());
    }

    public void Say()
    {
        bubble?.Destroy();
        layer.Children.Add(bubble = new SpeechBubble
        {
            Name = "words of " + post.Author.Name, Text = post.Text, ReadsMarks = false, Pivot = Pivot.BottomLeft,
            Width = Math.Min(MostWidth, Pen.Measure(post.Text, Lettering.Body).X + Border),
        });
        bubble.Object.Add(new WorldAnchor
        {
            Target = Object, Place = Mouth, Aside = new Vector2(40, 22),
            Room = new Box(0, 0, bubble.Width, bubble.Height + Measures.TopBarHeight),
        });
    }

    /// <summary>Takes them away with their name and their words.</summary>
    public void Leave()
    {
        name?.Destroy();
        bubble?.Destroy();
        Object.Destroy();
    }

    protected override void OnCreated() => layer.Children.Add(
        name = new NameTag(Caption.Get("Yard_guest", $"{post.Author.Level}", post.Author.Name), Object));
}
