using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>A reward of the dungeon, the number left, and the members who wait for it.</summary>
public sealed class UIKnightDungeonRewardInfo : Widget
{
    public const float High = 66;
    private const int ShownFaces = 4;
    private const float Full = 416, Goods = 56, Face = 28, FaceStep = Face + 2, KeyWidth = 124;
    private const float Left = 6 - Full / 2, Beside = Left + Goods + 12, NameLine = 15, QueueLine = -12;

    private readonly GoodsIcon goods;
    private readonly Label name, nobody, numLabel, more;
    private readonly GoodsFrame[] queue = new GoodsFrame[ShownFaces];
    private readonly EnamelButton checkButton;
    private BootyEntry? shown;

    public UIKnightDungeonRewardInfo()
    {
        (Width, Height) = (Full, High);
        for (int i = 0; i < ShownFaces; i++)
            queue[i] = new GoodsFrame
            {
                Name = $"waits {i + 1}", Width = Face, Height = Face, Touchable = false,
                Position = new Vector2(Beside + Face / 2 + i * FaceStep, QueueLine),
            };
        Children.Add(goods = new GoodsIcon { Name = "booty", Width = Goods, Height = Goods, Position = new Vector2(Left + Goods / 2, 0) });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Strong.At(16), Width = Full - Goods - KeyWidth - 30, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f),
            Position = new Vector2(Beside, NameLine),
        });
        Children.Add(nobody = new Label
        {
            Name = "nobody", Caption = "Booty_nobody", Style = Lettering.Small, Pivot = Pivot.Left,
            Position = new Vector2(Beside, QueueLine),
        });
        Children.Add(numLabel = new Label
        {
            Name = "left", Style = Lettering.Small, Pivot = Pivot.Right, Position = new Vector2(Full / 2 - KeyWidth - 10, QueueLine),
        });
        Children.Add(queue);
        Children.Add(more = new Label
        {
            Name = "and more", Style = Lettering.Small, Pivot = Pivot.Left,
            Position = new Vector2(Beside + ShownFaces * FaceStep + 3, QueueLine),
        });
        Children.Add(new Widget
        {
            Name = "who waits", Width = (ShownFaces + 1) * FaceStep, Height = Face, Touchable = true, Pivot = Pivot.Left,
            Position = new Vector2(Beside, QueueLine), Parts = { new Explains(TellWhoWaits) },
        });
        Children.Add(checkButton = new TealButton
        {
            Name = "register", Width = KeyWidth, Height = Measures.Touch, Position = new Vector2((Full - KeyWidth) / 2, 0),
            Clicked = () => Pressed?.Invoke(shown!),
        });
    }

    private GoodsDetails? TellWhoWaits() => shown is not { Waiting: { Count: > 0 } waiting } ? null
        : new(Caption.Get("Booty_row"), "", string.Join(", ", waiting.Select(static (who, place) => $"{place + 1} {who.Name}")));

    /// <summary>Called when the player wants to wait for the reward, or to wait no more.</summary>
    public Action<BootyEntry>? Pressed { get; init; }

    public void Setup(BootyEntry booty)
    {
        shown = booty;
        goods.Setup(booty.Goods, pendant: "");
        name.Text = booty.Goods.Name;
        numLabel.Text = Caption.Get("ResidueNum", $"{booty.Left}");
        nobody.SetShown(booty.Waiting.Count == 0);
        queue.Fill(booty.Waiting, static (face, one) => face.ShowLeader(one));
        more.Text = booty.Waiting.Count > ShownFaces ? $"+{booty.Waiting.Count - ShownFaces}" : "";
        (checkButton.Caption, checkButton.Enamel) = booty.IsMine ? ("Booty_leave", Enamel.Paper) : ("Booty_wait", Enamel.Teal);
        checkButton.Enabled = booty.CanWait;
    }
}

/// <summary>A reward that members wait for.</summary>
/// <param name="Waiting">The waiting members, in the order in which they get it.</param>
/// <param name="Left">How many of it are still to be given out.</param>
/// <param name="Place">The place of the reward in the zone's table.</param>
/// <param name="CanWait">Whether the player may wait for it.</param>
public sealed record BootyEntry(Goods Goods, IReadOnlyList<PlayerInfo> Waiting, int Left, int Place, bool CanWait)
{
    /// <summary>Whether the player waits for it.</summary>
    public bool IsMine => Waiting.Any(static one => one.Relation == Relation.Self);
}
