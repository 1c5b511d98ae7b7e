using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Stories.Review;

/// <summary>An entry of the review: a place with its stories, or a story that can be told.</summary>
public sealed class PlotCard : Slip
{
    private readonly Label title = new() { Name = "title", Style = Lettering.Subheading.In(Palette.Ink), Align = new Vector2(0, 0.5f), Pivot = Pivot.Left }, note = new() { Name = "note", Style = Lettering.Small, Pivot = Pivot.Right };
    private readonly Sprite sign = new()
    {
        Name = "sign", SpriteName = "icon.PlayCircle", Width = 34, Height = 34, Color = Palette.Marigold,
    };

    public PlotCard(float width)
    {
        (Width, Height) = (width, 58);
        Children.Add([sign, title, note]);
        sign.Position = new Vector2(32 - width / 2, 1);
        note.Position = new Vector2(width / 2 - 16, 0);
        IsPlayed = false;
    }

    /// <summary>Whether a press tells a story, rather than opening a list.</summary>
    public bool IsPlayed
    {
        set
        {
            sign.SetShown(value);
            title.Position = new Vector2((value ? 62 : 18) - Width / 2, 0);
            title.Width = Width - (value ? 62 : 18) - 110;
        }
    }

    public void Show(string name, string about, bool isChosen) => (title.Text, note.Text, IsChosen) = (name, about, isChosen);
}
