using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>A guild's notice. Players with the right to change it edit it in place, and then save or discard the text.</summary>
public sealed class GuildNotice : Sprite
{
    private const float Border = 38, KeySize = 44;

    private readonly Sprite pin;
    private readonly Label title;
    private readonly TextInput noticeBoardInput;
    private readonly InputTextNum count;
    private readonly RoundButton editButton, submitButton, undo;
    private string kept = "";

    public GuildNotice()
    {
        SpriteName = "panel.slip";
        Children.Add(pin = new Sprite { SpriteName = "icon.Pin", Color = Palette.Coral, Width = 30, Height = 30, Turn = 14 });
        Children.Add(title = new Label { Caption = "Guild_notice", Style = Lettering.Subheading, Pivot = Pivot.Left });
        Children.Add(noticeBoardInput = new NoticeField
        {
            Name = "notice words", HasLines = true, Changed = _ => ShowKeys(), FocusChanged = _ => ShowKeys(),
        });
        Children.Add(count = new InputTextNum { Name = "count", Input = noticeBoardInput, Pivot = Pivot.Right });
        Children.Add(editButton = new RoundButton
        {
            Name = "write", Icon = "Pencil", Diameter = KeySize, Clicked = () => noticeBoardInput.HasFocus = true,
        });
        Children.Add(submitButton = new RoundButton
        {
            Name = "keep", Icon = "CheckBold", Enamel = Enamel.Gold, Diameter = KeySize,
            Clicked = () => Submitted?.Invoke(noticeBoardInput.Value),
        });
        Children.Add(undo = new RoundButton
        {
            Name = "take back", Icon = "Undo", Diameter = KeySize, Clicked = TakeBack,
        });
        (Width, Height) = (674, 142);
        Show("", mayWrite: false);
    }

    /// <summary>The guild's text as the player has read it. While they write, another one may come that they have not seen.</summary>
    public string Read { get; private set; } = "";

    /// <summary>Called with the new text.</summary>
    public Action<string>? Submitted { get; set; }

    public int CharacterLimit
    {
        set => noticeBoardInput.CharacterLimit = value;
    }

    /// <summary>Shows the guild's text. One that the player is writing stays.</summary>
    public void Show(string text, bool mayWrite)
    {
        noticeBoardInput.Touchable = mayWrite;
        if (noticeBoardInput.Value == kept || !mayWrite)
            noticeBoardInput.Value = Read = text;
        kept = text;
        ShowKeys();
    }

    /// <summary>Takes the written text for the guild's.</summary>
    public void Keep()
    {
        kept = Read = noticeBoardInput.Value;
        ShowKeys();
    }

    /// <summary>Notes that the player knows of the guild's present text.</summary>
    public void NoteRead() => Read = kept;

    protected override void Arrange()
    {
        if (undo is null)
            return;
        pin.Position = new Vector2(Box.Left + 18, Box.Top);
        title.Position = new Vector2(Box.Left + Border, Box.Top - 20);
        count.Position = new Vector2(Box.Right - Border - KeySize, Box.Top - 20);
        noticeBoardInput.Size = new Vector2(Math.Max(1, Width - 2 * Border - KeySize), Math.Max(1, Height - 46));
        noticeBoardInput.Position = new Vector2(Box.Left + Border - 12, Box.Bottom + 8) + noticeBoardInput.Size / 2;
        editButton.Position = submitButton.Position = new Vector2(Box.Right - 32, Box.Top - 32);
        undo.Position = submitButton.Position - new Vector2(0, KeySize + 10);
    }

    private void TakeBack()
    {
        noticeBoardInput.Value = Read = kept;
        ShowKeys();
    }

    private void ShowKeys()
    {
        bool isChanged = noticeBoardInput.Value != kept;
        editButton.SetShown(noticeBoardInput.Touchable && !isChanged);
        submitButton.SetShown(isChanged);
        undo.SetShown(isChanged);
        count.SetShown(isChanged || noticeBoardInput.HasFocus);
    }

    /// <summary>A text field that looks like plain text until the player edits it.</summary>
    private sealed class NoticeField : TextInput
    {
        public NoticeField() => (Style, CaretColor, SelectionColor) = (Lettering.Body, Palette.Coral, Palette.Sky.Fade(0.35f));

        protected override Box TextBox => Box.Inset(12, 6);

        protected override void Paint(Pen pen)
        {
            if (HasFocus)
                pen.Sprite("field.active", Box);
            base.Paint(pen);
        }
    }
}
