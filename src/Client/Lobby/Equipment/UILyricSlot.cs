using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>A line of a song. A missing line shows a gap, and the page that fills it.</summary>
public sealed class UILyricSlot : Widget
{
    private const float FadeIn = 1.2f;

    private readonly Label line, needs;
    private readonly Well uncomplete;
    private readonly GoodsIcon page;
    private readonly EnamelButton putIn;

    private int gap = -1;

    public UILyricSlot(float width)
    {
        (Width, Height) = (width, 42);
        Children.Add(line = new Label { Name = "words", Style = Lettering.Heading.At(22), Width = width, Align = new Vector2(0.5f, 0.5f) });
        Children.Add(uncomplete = new Well
        {
            Name = "gap", Width = width, Height = 42,
            Children =
            {
                (page = new GoodsIcon { Name = "page", Width = 36, Height = 36, Position = new Vector2(24 - width / 2, 0) }),
                (needs = new Label
                {
                    Name = "needs", Style = Lettering.Label, Width = width - 200, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(52 - width / 2, 0),
                }),
                (putIn = new TealButton
                {
                    Name = "put in", Caption = "Spell_putIn", Width = 130, Height = 40, Position = new Vector2(width / 2 - 66, 0),
                }),
            },
        });
    }

    public Action? PutIn
    {
        set => putIn.Clicked = value;
    }

    /// <param name="item">The item with the line's page; null for lines that are never missing.</param>
    public void Show(string words, int? item, SpellPageDatum? found)
    {
        bool isFound = item is not { } wanted || found?.collections.Contains(wanted) == true;
        line.Text = words;
        (line.Object.Active, uncomplete.Object.Active) = (isFound, !isFound);
        if (isFound && gap == item)
        {
            line.Alpha = 0;
            line.FadeTo(1, FadeIn);
        }
        gap = isFound ? -1 : item!.Value;
        if (isFound)
            return;
        bool isHeld = ClientData.instance.GetItemNum(gap) > 0;
        page.Setup(Goods.Item(gap), pendant: null);
        page.Enabled = isHeld;
        needs.Text = Goods.Item(gap).Name;
        putIn.SetShown(isHeld);
    }
}
