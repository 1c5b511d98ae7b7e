using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>The title of a page with the way back before it and a note behind it. Its position is its left end.</summary>
public class PageHead : Widget
{
    private readonly RoundButton back;
    private readonly Label title, note;
    private string measured = "";

    public PageHead()
    {
        back = new RoundButton { Name = "back", Icon = "ArrowLeftBold", Enamel = Enamel.Gold, LeadsBack = true, Parent = Object };
        title = new Label { Name = "title", Style = Lettering.PageTitle.Outlined(), Pivot = Pivot.Left, Parent = Object };
        note = new Label { Name = "note", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Pivot = Pivot.Left, Parent = Object };
        (Pivot, Width, Height) = (Pivot.Left, 600, 68);
    }

    public string Title
    {
        get => title.Text;
        set
        {
            title.Text = value;
            Arrange();
        }
    }

    /// <summary>The key of the caption that is the title.</summary>
    public string? Caption
    {
        get => title.Caption;
        set
        {
            title.Caption = value;
            Arrange();
        }
    }

    public string Note
    {
        get => note.Text;
        set => note.Text = value;
    }

    /// <summary>The room for the title, where something stands beside it. A longer one gets smaller letters.</summary>
    public float TitleRoom { get; set; } = float.PositiveInfinity;

    /// <summary>What the way back does; without it there is none.</summary>
    public Action? Back
    {
        get => back.Clicked;
        set => back.Clicked = value;
    }

    protected override void OnLateUpdate() => Arrange();

    protected override void Arrange()
    {
        back.SetShown(Back != null);
        back.Position = new Vector2(Box.Left + 24, 0);
        title.Position = new Vector2(Box.Left + (Back != null ? 64 : 0), 0);
        if (measured != title.Text)
        {
            // Set to 0, the width is that of the words.
            (measured, title.Width) = (title.Text, 0);
            if (title.Width > TitleRoom)
                title.Width = TitleRoom;
        }
        note.Position = new Vector2(title.Position.X + title.Width + 18, -4);
        note.Width = Math.Max(1, Box.Right - note.Position.X);
    }
}
