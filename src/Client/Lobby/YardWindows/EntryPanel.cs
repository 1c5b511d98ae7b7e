namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>A panel with one input field, over the yard's <see cref="SNSPanel"/>.</summary>
/// <param name="title">The caption of the field.</param>
/// <param name="limit">The most characters that can be written.</param>
/// <param name="showsCount">Whether the panel counts them.</param>
public abstract class EntryPanel(string title, int limit, bool showsCount = true) : LobbyPanel
{
    private const float End = 230;

    protected InputField InputBox { get; private set; } = null!;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        InputBox.HasFocus = true;
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "entry panel", Width = 2 * End + 80, Height = 250,
        Children =
        {
            new Label { Name = "title", Caption = title, Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(-End, 80) },
            (InputBox = new InputField
            {
                Name = "entry", CharacterLimit = limit, Width = 2 * End, Position = new Vector2(0, 22), Submitted = _ => Accept(),
                Left = Refuse,
            }),
            showsCount
                ? new InputTextNum { Name = "count", Input = InputBox, Pivot = Pivot.Right, Position = new Vector2(End, -14) } : null,
            new PaperButton { Name = "no", Caption = "Cancel", Width = 176, Position = new Vector2(88 - End, -72), Clicked = Refuse },
            new GoldButton { Name = "enter", Caption = "Confirm", Width = 200, Position = new Vector2(End - 100, -72), Clicked = Accept },
        },
    };

    /// <summary>Handles the entry. Returns false to keep the panel open; the player was told why then.</summary>
    protected abstract bool Take(string entry);

    /// <summary>Tells why the entry cannot be used. What the player writes next replaces it.</summary>
    protected void Tell(string title, string why) => Message.Tell(Caption.Get(title), Caption.Get(why), () =>
    {
        InputBox.HasFocus = true;
        InputBox.Select(0, InputBox.Value.Length);
    });

    private void Refuse()
    {
        InputBox.Value = "";
        Cancel();
    }

    private void Accept()
    {
        if (Take(InputBox.Value.Trim()))
            Close();
    }
}
