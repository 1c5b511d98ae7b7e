using Vellmarch.Client.Lobby.People;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>A post with the face of its author. The player's own posts stand at the right.</summary>
public sealed class PostCard : Button
{
    public const float CardWidth = 684, CardHeight = 84;
    private const float FaceSize = 60, Beside = 164, Gap = 9, HeadRoom = 36, LineHeight = 22, TimeRoom = 100;

    private readonly PortraitCard face;
    private readonly Label name, time, words;
    private bool isOwn, isChosen;

    /// <param name="height">The card's height; higher cards have room for more than two lines.</param>
    public PostCard(float width = CardWidth, float height = CardHeight)
    {
        (Width, Height, Reacts) = (width, height, false);
        Children.Add(face = new PortraitCard { Name = "face", Width = FaceSize, Height = FaceSize + 6, Touchable = false });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Label.In(Palette.Rust), ReadsMarks = false, Width = width - Beside - TimeRoom,
            Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f),
        });
        Children.Add(time = new Label { Name = "time", Style = Lettering.Small, Pivot = Pivot.Right });
        Children.Add(words = new Label
        {
            Name = "words", Style = Lettering.Body.At(15.5f), ReadsMarks = false, Width = width - Beside - 40, Height = height - HeadRoom,
            Wraps = true, MaxLines = (int)((height - HeadRoom) / LineHeight), Align = new Vector2(0, 0.5f),
        });
    }

    private Box Bubble => Box.At(isOwn ? -8 : 8, 0, Width - Beside, Height - Gap);

    public void Show(ChatPost post, bool chosen)
    {
        Name = "post by " + post.Author.Name;
        Change(ref isOwn, post.Author.Relation == Relation.Self);
        Change(ref isChosen, chosen);
        face.ShowLeader(post.Author);
        (name.Text, time.Text, words.Text) = (post.Author.Name, post.Time, post.Text);
        face.Position = new Vector2((isOwn ? 1 : -1) * (Width - FaceSize) / 2 + (isOwn ? -8 : 8), 0);
        name.Position = new Vector2(Bubble.Left + 20, Bubble.Top - 14.5f);
        time.Position = new Vector2(Bubble.Right - 18, Bubble.Top - 14.5f);
        words.Position = new Vector2(Bubble.Center.X, -10);
    }

    protected override void Paint(Pen pen)
    {
        Box bubble = Bubble;
        if (isChosen || Hover > 0)
            pen.Sprite("slip.glow", bubble, Tint.Alpha(isChosen ? 1 : Hover * 0.55f));
        Tint paper = isOwn ? Palette.Gleam : Tint.Alpha(1);
        pen.Sprite("bubble", bubble, paper);
        int before = pen.Count;
        pen.Sprite("bubble.tail", new Box(bubble.Left - 20, bubble.Center.Y - 13, 26, 26), paper);
        if (isOwn)
            pen.Mirror(before, bubble, leftAndRight: true, topAndBottom: false);
    }
}
