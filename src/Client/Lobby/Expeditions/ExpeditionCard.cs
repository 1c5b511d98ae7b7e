using System.Numerics;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>An errand as the list shows it.</summary>
/// <param name="Asks">How many go, from which level on, and how long they are away.</param>
/// <param name="Brings">What may be brought back: a word and an id for each.</param>
/// <param name="Away">Who is on the way; empty for errands that nobody runs.</param>
/// <param name="Rest">How long they are still away, in words; "" when they are back.</param>
/// <param name="Done">How much of the way is behind them, from 0 to 1.</param>
/// <param name="Ends">Until when the errand can be given, in words; "" for always.</param>
public sealed record Journey(int ID, string Name, string Icon, (string People, string Level, string Time) Asks, IReadOnlyList<(string Type, int ID)> Brings, IReadOnlyList<int> Away, string Rest = "", float Done = 0, string Ends = "")
{
    public bool IsBack => Away.Count > 0 && Rest == "";
}

/// <summary>An errand: free ones are paper, those on the way show who walks and how far, those that are done wait with a gold key.</summary>
public sealed class ExpeditionCard : Slip
{
    private const float FaceSize = 56, FaceStep = 60, KeyWidth = 190;

    private readonly Sprite sign;
    private readonly Label title, endTime, restTime;
    private readonly IconLabel partyNum, lvLowerBound, timeCost;
    private readonly Widget faces, rewards;
    private readonly GlassBar way;
    private readonly EnamelButton go;

    /// <summary>Called when somebody shall be sent, or let in.</summary>
    public Action? Gone { get; set; }

    public ExpeditionCard(float width, float height)
    {
        (Width, Height) = (width, height);
        float left = -width / 2, right = width / 2;
        Children.Add(new Sprite { SpriteName = "block.wheat", Width = 78, Height = 52, Position = new Vector2(left + 60, -4) });
        Children.Add(sign = new Sprite
        {
            Name = "sign", Width = 42, Height = 42, Color = Palette.Rust, Position = new Vector2(left + 60, 10),
        });
        Children.Add(title = new Label
        {
            Name = "name", Style = Lettering.Heading.At(23), Width = 330, Pivot = Pivot.Left, Position = new Vector2(left + 118, 16),
        });
        Children.Add(partyNum = Fact("AccountGroup", left + 118));
        Children.Add(lvLowerBound = Fact("ChevronDoubleUp", left + 184));
        Children.Add(timeCost = Fact("TimerSand", left + 300));
        Children.Add(endTime = new Label
        {
            Name = "ends", Style = Lettering.Small.In(Palette.Brick), Pivot = Pivot.Left,
            Position = new Vector2(left + 390, -18),
        });
        Children.Add(rewards = new Widget { Name = "rewards", Size = Vector2.Zero, Position = new Vector2(left + 520, 0) });
        Children.Add(faces = new Widget { Name = "who", Size = Vector2.Zero, Position = new Vector2(left + 670, 0) });
        Children.Add(way = new GlassBar
        {
            Name = "way", Liquid = "sky", Width = KeyWidth, Height = 14, Position = new Vector2(right - 20 - KeyWidth / 2, -14),
        });
        Children.Add(restTime = new Label
        {
            Name = "rest", Style = Lettering.Strong, Position = new Vector2(right - 20 - KeyWidth / 2, 12),
        });
        Children.Add(go = new EnamelButton
        {
            Name = "go", Clicked = () => Gone?.Invoke(), Width = KeyWidth, Height = 58, Position = new Vector2(right - 20 - KeyWidth / 2, 0),
        });
    }

    public void Show(Journey journey)
    {
        (Name, go.Name) = ($"errand {journey.ID}", $"send {journey.ID}");
        bool isFree = journey.Away.Count == 0, isBack = journey.IsBack;
        (sign.SpriteName, title.Text, endTime.Text) = ("icon." + journey.Icon, journey.Name, journey.Ends);
        (partyNum.Text, lvLowerBound.Text, timeCost.Text) = journey.Asks;
        IsChosen = isBack;
        FillRow(rewards, journey.Brings, 46, 50);
        FillRow(faces, [.. journey.Away.Select(static unit => ("unit", unit))], FaceSize, FaceStep);
        restTime.SetShown(!isFree && !isBack);
        way.SetShown(!isFree && !isBack);
        (restTime.Text, way.Value) = (journey.Rest, journey.Done);
        go.SetShown(isFree || isBack);
        (go.Enamel, go.Invites) = (isBack ? Enamel.Gold : Enamel.Teal, isBack);
        go.Caption = isBack ? "Journey_collect" : "Journey_prepare";
    }

    private static IconLabel Fact(string icon, float x) => new()
    {
        Icon = icon, Style = Lettering.Label, IconColor = Palette.Bronze, IconSize = 19, Pivot = Pivot.Left, Position = new Vector2(x, -18),
    };

    private static void FillRow(Widget row, IReadOnlyList<(string Type, int ID)> things, float size, float step)
    {
        row.Object.DestroyChildren();
        for (int i = 0; i < things.Count; i++)
        {
            GoodsFrame card = new() { Name = $"{things[i].Type} {things[i].ID}", Width = size, Height = size, Position = new Vector2(i * step, 0) };
            card.ShowGoods(things[i].Type, things[i].ID);
            row.Children.Add(card);
        }
    }
}
