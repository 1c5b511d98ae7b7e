using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>A chat: an input field, and the newest posts right below it. The page fills the line above the field.</summary>
public sealed class TalkPane : LacquerPanel
{
    /// <summary>Half of the inner width, and the middle of the line above the field, for <see cref="SheetFrame.AtTop"/>.</summary>
    public const float End = 344, HeadLine = 186;

    private const float HeadHeight = 126, FieldLine = 132, SendWidth = 124, Rim = 15, BarRoom = 18, Border = 24;

    /// <summary>The height of posts in narrow panes, where texts need more lines.</summary>
    private const float HighPost = 106;

    private readonly RecordList<ChatPost, PostCard> posts;
    private readonly InputField InputBox;
    private readonly Label count;
    private readonly EnamelButton send;
    private ChatPost? chosen;

    /// <summary>The words that were sent last.</summary>
    private string sent = "";

    public TalkPane(SheetFrame frame) : this(frame, ListAndSheet.ListWidth, HeadLine - FieldLine, PostCard.CardHeight) =>
        Position = new Vector2(ListAndSheet.ListX, 0);

    /// <summary>Creates a narrow pane, beside more important content.</summary>
    public TalkPane(SheetFrame frame, float width) : this(frame, width, 0, HighPost) => send.Enamel = Enamel.Teal;

    /// <param name="head">The height of the line above the field.</param>
    private TalkPane(SheetFrame frame, float width, float head, float postHeight)
    {
        (Name, Width) = ("room", width);
        float end = width / 2 - Border, line = frame.Height / 2 - (SectionPage.SheetHeight / 2 - HeadLine) - head;
        Parts.Add(frame.Fill());
        Children.Add(frame.AtTop(
            InputBox = new InputField
            {
                Name = "something", Hint = Label.TextOf("Chat_hint") ?? "", CharacterLimit = SocialLimits.Post,
                Width = 2 * end - SendWidth - 8, Height = Measures.Touch, Position = new Vector2(-(SendWidth + 8) / 2, line),
                Changed = CountLetters, Submitted = _ => Enter(),
            },
            count = new Label
            {
                Name = "letters left", Style = Lettering.Small, Pivot = Pivot.Right,
                Position = new Vector2(end - SendWidth - 22, line),
            },
            send = new GoldButton
            {
                Name = "say", Caption = "Chat_say", Icon = "Send", Width = SendWidth, Height = Measures.Touch,
                Position = new Vector2(end - SendWidth / 2, line - 1), Clicked = () => Said?.Invoke(),
            }));
        float post = 2 * end - 4;
        Children.Add(posts = new(new(post, postHeight, PerLine: 1), () => MakePost(post, postHeight), FillPost)
        {
            Name = "posts", Width = post + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2 - 1, 0),
            Parts = { frame.Fill(HeadHeight - HeadLine + FieldLine + head, Rim) }, Empty = { Caption = "Chat_quiet" }, EmptyIcon = "Forum",
        });
        CountLetters("");
    }

    /// <summary>Called when the player sends the text of the field.</summary>
    public Action? Said { get; set; }

    /// <summary>Called with the chosen post; null when there is none.</summary>
    public Action<ChatPost?>? Chosen { get; set; }

    /// <summary>The text in the input field.</summary>
    public string Words
    {
        get => InputBox.Value;
        set
        {
            InputBox.Value = value;
            CountLetters(value);
        }
    }

    /// <summary>The posts, with the newest first. The chosen one stays chosen; without one, the newest is.</summary>
    public IReadOnlyList<ChatPost> Posts
    {
        set
        {
            ChatPost? same = value.FirstOrDefault(post => post.Id != "" && post.Id == chosen?.Id);
            // The same talk goes on where the player reads it.
            if (same is null)
                posts.Records = value;
            else
                posts.InPlace(() => posts.Records = value);
            Choose(same ?? value.FirstOrDefault());
        }
    }

    /// <summary>Lets the player write at once. While the field is empty, Escape leads back instead of only leaving it.</summary>
    public void BeginWriting()
    {
        InputBox.HasFocus = true;
        InputBox.Left = () =>
        {
            if (Words == "")
                UIFrameManager.StepBack();
        };
    }

    /// <summary>Takes what the player has written. The field is free for the next words at once.</summary>
    public string Take()
    {
        (sent, Words) = (Words.Trim(), "");
        return sent;
    }

    /// <summary>Puts the words back that were sent last, unless the player has turned to other people since.</summary>
    public void GiveBack() => InputBox.GiveBack(sent);

    /// <summary>Empties the field, and hears no more of what the player types until the field is pressed again.</summary>
    public void StopWriting() => (sent, Words, InputBox.HasFocus) = ("", "", false);

    /// <param name="seconds">The time until the player may write again; 0 for now.</param>
    public void ShowPause(int seconds) => TalkPause.ShowOn(send, seconds, "Chat_say");

    /// <summary>Sends the text with Enter; the player goes on writing.</summary>
    private void Enter()
    {
        Said?.Invoke();
        InputBox.HasFocus = true;
    }

    private void Choose(ChatPost? post)
    {
        chosen = post;
        posts.Refresh();
        Chosen?.Invoke(post);
    }

    private void CountLetters(string text)
    {
        count.Text = $"{text.Length} / {SocialLimits.Post}";
        InputBox.Taken = count.Width + 8;
    }

    private PostCard MakePost(float width, float height)
    {
        PostCard card = new(width, height);
        card.Clicked = () => Choose(posts.RecordOf(card));
        return card;
    }

    private void FillPost(PostCard card, ChatPost post) => card.Show(post, Chosen is not null && post == chosen);
}
