using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// A button that opens a list of words to choose from. How the list looks is up to two makers, so that a skin can bring its
/// own frame and entries.
/// </summary>
public class PopupList : Button
{
    private const float EntryHeight = 40;

    private string value = "";
    private Panel? open;

    /// <summary>What can be chosen. Changes count from the next opening on.</summary>
    public List<string> Items { get; set; } = [];

    /// <summary>What is chosen.</summary>
    public string Value
    {
        get => value;
        set
        {
            if (!Change(ref this.value, value ?? ""))
                return;
            Label?.Text = TextFor(this.value);
            Changed?.Invoke(this.value);
        }
    }

    public Action<string>? Changed { get; set; }

    /// <summary>Shows the chosen word on the button.</summary>
    public Label? Label
    {
        get;
        set
        {
            field = value;
            value?.Text = TextFor(this.value);
        }
    }

    /// <summary>Gives the words that the player reads for an item, such as its caption.</summary>
    public Func<string, string> TextFor { get; set; } = static item => item;

    public bool IsOpen => open != null && open;

    /// <summary>Entries that are seen at once; longer lists scroll.</summary>
    public int MostSeen { get; set; } = 8;

    protected virtual Widget MakeFrame() => new();

    protected virtual Button MakeEntry(string text, bool isChosen) =>
        new()
        {
            Children = { new Label { Text = text, Width = Width - 16, Pivot = Pivot.Left, Position = new Vector2(8 - Width / 2, 0) } },
        };

    protected internal override bool IsUsed => true;

    public override void Click()
    {
        base.Click();
        if (IsOpen)
            Close();
        else
            Open();
    }

    public void Open()
    {
        Close();
        float height = EntryHeight * Math.Min(Items.Count, MostSeen);
        Box below = WorldBox;
        bool goesUp = below.Bottom - height < Screen.Visible.Bottom;
        Widget frame = MakeFrame();
        (frame.Width, frame.Height) = (Width, height);
        Grid grid = new()
        {
            CellWidth = Width, CellHeight = EntryHeight, PerLine = 1,
            Position = new Vector2(0, (height - EntryHeight) / 2),
            Children = { Items.Select(MakeItem) },
        };
        open = new Panel
        {
            Name = "choices", OnTop = true, Depth = Depth + 1, Layer = Object.Layer,
            Position = new Vector2(0, (Height + height) / (goesUp ? 2 : -2)),
            Children =
            {
                new Blocker { GivesPause = false, ClosesFirst = true, Clicked = Close }, frame,
                new ScrollView { Width = Width, Height = height, Children = { grid } },
            },
        };
        open.Parent = Object;
        grid.Reposition();
    }

    public void Close()
    {
        open?.Destroy();
        open = null;
    }

    protected override void OnDisabled()
    {
        Close();
        base.OnDisabled();
    }

    private Button MakeItem(string item)
    {
        Button entry = MakeEntry(TextFor(item), item == value);
        (entry.Width, entry.Height) = (Width, EntryHeight);
        entry.Clicked += () =>
        {
            Close();
            Value = item;
        };
        return entry;
    }
}
