using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Bells;

public sealed partial class RevealPage
{
    private const float LetterWidth = 330, LetterHeight = 214, FlapHeight = 128;

    /// <summary>The places of the letter: in the unit's hand, and open for reading.</summary>
    private static readonly Vector2 Hand = new(-250, -70), Table = new(330, -40);

    private Sprite bell = null!, back = null!, front = null!, flap = null!, openFlap = null!, seal = null!;
    private Widget letter = null!, keys = null!;
    private CompanionLetter sheet = null!;
    private RevealRow row = null!;
    private KeyHint next = null!;

    protected override void Build()
    {
        (OnTop, Depth) = (true, -20);
        Parts.Add(new BackKey(Skip));
        Parts.Add(new StandsAlone());
        Children.Add(new Widget
        {
            Name = "beam", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 0) },
            Children = { (bell = new Sprite
                {
                    Name = "bell", SpriteName = "bell", Width = 186, Height = 198, Pivot = Pivot.Top,
                    Children =
                    {
                        new Sprite
                        {
                            Name = "rope", SpriteName = SpriteAtlas.Plain, Color = Palette.Rust, Width = 5, Height = 60,
                            Pivot = Pivot.Bottom, Position = new Vector2(0, -6),
                        },
                    },
                }) },
        });
        Children.Add(letter = new Widget
        {
            Name = "letter", Size = Vector2.Zero,
            Children =
            {
                (back = new Sprite { Name = "back", SpriteName = "letter.back", Width = LetterWidth, Height = LetterHeight }),
                (openFlap = new Sprite
                {
                    Name = "open flap", SpriteName = "letter.flap.open", IsUpsideDown = true, Width = LetterWidth, Height = FlapHeight,
                    Pivot = Pivot.Bottom, Position = new Vector2(0, LetterHeight / 2 - 1),
                }),
                (sheet = new CompanionLetter { Name = "sheet" }),
                (front = new Sprite { Name = "front", SpriteName = "letter.front", Width = LetterWidth, Height = LetterHeight }),
                (flap = new Sprite
                {
                    Name = "flap", SpriteName = "letter.flap", Width = LetterWidth, Height = FlapHeight, Pivot = Pivot.Top,
                    Position = new Vector2(0, LetterHeight / 2),
                }),
                (seal = new Sprite
                {
                    Name = "seal", SpriteName = "seal", Width = 62, Height = 62,
                    Position = new Vector2(0, LetterHeight / 2 - FlapHeight + 8),
                }),
            },
        });
        // It lies before the letter, whose pictures would keep presses to themselves.
        Children.Add(new Button { Name = "hill", Parts = { Anchor.Fill() }, Pressed = Hold });
        Children.Add(row = new RevealRow
        {
            Name = "so far", Pivot = Pivot.Left, Position = new Vector2(-616, 0), Parts = { Anchor.Upright(bottom: 20) },
        });
        Children.Add(keys = new Widget
        {
            Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(bottom: 44) },
            Children =
            {
                (next = new KeyHint
                {
                    Name = "next", Key = "Key_space", Caption = "Reveal_next", Pivot = Pivot.Right, Position = new Vector2(616, 0),
                    Clicked = GoOn,
                }),
                new KeyHint
                {
                    Name = "hurry", Key = "Key_hold", Caption = "Reveal_hurry", Pivot = Pivot.Right, Position = new Vector2(450, 0),
                    Pressed = Hold,
                },
                new KeyHint
                {
                    Name = "results", Key = "Key_escape", Caption = "Reveal_all", Pivot = Pivot.Right, Position = new Vector2(308, 0),
                    Clicked = Skip,
                },
            },
        });
    }
}
