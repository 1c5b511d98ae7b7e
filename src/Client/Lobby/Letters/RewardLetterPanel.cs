using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Letters;

/// <summary>A letter with something in it: who sends it, what they say, and what lies between the sheets.</summary>
public sealed class RewardLetterPanel : LobbyPanel
{
    private const float SheetWidth = 760, SheetHeight = 470, Inside = 680, GoodsStep = 124;

    private readonly List<CommonlyCard> cards = [];
    private Sprite envelope = null!, flap = null!;
    private Widget sheet = null!;
    private UnitView sender = null!;
    private Label title = null!, text = null!, signature = null!;
    private Grid goods = null!;

    public override string URL => "/rewardletter/";

    /// <summary>Called when the player has taken everything out.</summary>
    public Action? Taken { get; set; }

    /// <param name="unitID">Who writes.</param>
    public void Show(int unitID, string subject, string message, IReadOnlyList<CommonlyObject> inside)
    {
        sender.Show(unitID);
        (title.Text, text.Text, signature.Text) = (subject, message, Caption.GetUnitName(unitID));
        foreach (CommonlyCard old in cards)
            old.Destroy();
        cards.Clear();
        foreach (CommonlyObject one in inside)
        {
            CommonlyCard card = new();
            card.Setup(one);
            cards.Add(card);
        }
        goods.Children.Add(cards);
        UIFrameManager.GoURL(URL);
        // The sheet comes out first, and what lay in it falls onto the table.
        sheet.Position = new Vector2(0, -70);
        sheet.MoveTo(0, 44, 0.5f).With(Ease.OutBack);
        cards.ArriveInTurn();
    }

    protected override Panel BuildWindow() => new()
    {
        Name = "letter", Width = SheetWidth + 60, Height = 640,
        Children =
        {
            (envelope = new Sprite
            {
                Name = "envelope", SpriteName = "letter.back", Width = SheetWidth + 50, Height = 330, Position = new Vector2(0, -120),
            }),
            (flap = new Sprite
            {
                Name = "open flap", SpriteName = "letter.flap.open", IsUpsideDown = true, Width = SheetWidth + 50, Height = 220,
                Position = new Vector2(0, 154),
            }),
            (sheet = new PaperPanel
            {
                Name = "sheet", Width = SheetWidth, Height = SheetHeight, Position = new Vector2(0, 44),
                Children =
                {
                    (sender = new UnitView
                    {
                        Name = "sender", Width = 168, Height = 150, Position = new Vector2(-Inside / 2 + 84, 126), Turn = 2,
                    }),
                    (title = new Label
                    {
                        Name = "subject", Style = Lettering.Heading.At(30), Width = 490, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                        Position = new Vector2(-150, 178),
                    }),
                    (text = new Label
                    {
                        Name = "message", Style = Lettering.Body, Width = 490, Height = 104, Wraps = true, Pivot = Pivot.TopLeft,
                        Position = new Vector2(-150, 152),
                    }),
                    (signature = new Label
                    {
                        Name = "signature", Style = Lettering.Subheading.At(24).In(Palette.Rust), Pivot = Pivot.Right,
                        Position = new Vector2(Inside / 2, 40),
                    }),
                    new Rule { Width = Inside, Position = new Vector2(0, 14) },
                    (goods = new Grid
                    {
                        Name = "inside", CellWidth = GoodsStep, CellHeight = 132, Pivot = Pivot.Center, Position = new Vector2(0, -62),
                    }),
                },
            }),
            new Sprite
            {
                Name = "front", SpriteName = "letter.front", Width = SheetWidth + 50, Height = 200, Position = new Vector2(0, -186),
            },
            new GoldButton
            {
                Name = "take", Caption = "Letter_take", Icon = "HandHeart", Width = 320, Height = 70, Position = new Vector2(0, -212),
                Clicked = Take,
            },
        },
    };

    private void Take()
    {
        SystemSFX.Play("SFX/Reward");
        Taken?.Invoke();
        Close();
    }
}
