namespace Vellmarch.Client.Tools;

/// <summary>An entry in a tool's list: a sign or a picture, its name, and a note.</summary>
public sealed class ToolRow : Slip
{
    private const float Side = 36, Border = 8;

    private readonly GoodsFrame picture = new() { Name = "picture", Width = Side, Height = Side, Touchable = false };
    private readonly IconLabel words = new()
    {
        Name = "words", Style = Lettering.Strong.At(15), ReadsMarks = false, Fit = TextFit.Cut, Pivot = Pivot.Left,
        Align = new Vector2(0, 0.5f), IconColor = Palette.Umber,
    };

    private readonly Label note = new() { Name = "note", Style = Lettering.Small, Pivot = Pivot.Right };

    public ToolRow()
    {
        Children.Add([picture, words, note]);
        (Width, Height) = (ToolDock.Inside - 20, 42);
    }

    /// <param name="icon">The icon before the words; "" for none.</param>
    public void Show(string text, string about = "", bool isChosen = false, string icon = "")
    {
        picture.Hide();
        Write(text, about, isChosen, icon);
    }

    /// <summary>Shows a unit or goods with their picture.</summary>
    public void ShowGoods(string type, int id, string about, bool isChosen = false)
    {
        picture.Show();
        picture.ShowGoods(type, id);
        Write(ClientData.instance.GetAnyName(type, id), about, isChosen, "");
    }

    /// <summary>Changes the words beside the picture.</summary>
    public void Say(string text) => words.Text = text;

    protected override void Arrange()
    {
        if (note is null)
            return;
        picture.Position = new Vector2(Box.Left + Border + Side / 2, 0);
        float start = Box.Left + Border + (picture.IsShown() ? Side + Border : 4);
        words.Position = new Vector2(start, 0);
        words.Width = Math.Max(1, Box.Right - start - Border - (note.Text == "" ? 0 : note.Width + Border));
        note.Position = new Vector2(Box.Right - Border - 2, 0);
    }

    private void Write(string text, string about, bool isChosen, string icon)
    {
        (words.Text, words.Icon, note.Text, IsChosen) = (text, icon, about, isChosen);
        Arrange();
    }
}
