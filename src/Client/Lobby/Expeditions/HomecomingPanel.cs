using SkiaSharp;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>The result of an errand: the party, the destination, what the units say, and the rewards.</summary>
public sealed class HomecomingPanel : LobbyPanel
{
    private const int MostUnits = 5, Columns = 5;
    private const float SheetWidth = 700, Border = 16, ViewWidth = SheetWidth - 2 * Border, ViewHeight = 232;
    private const float FaceStep = 104, Card = 124, CardHeight = 146, BarRoom = 18, WithoutGoods = 456;

    private static readonly (string Sound, SKColor? Light)[] moods =
        [("SFX/Debuff", null), ("SFX/Reward", Palette.Jade), ("SFX/LevelUp", Palette.Marigold)];

    private readonly UnitsCard[] faces = new UnitsCard[MostUnits];
    private Widget top = null!;
    private PlaceView view = null!;
    private Flare flare = null!;
    private Ribbon outcome = null!;
    private Label title = null!, words = null!;
    private RecordList<Goods, CommonlyCard> goods = null!;
    private GoldButton ok = null!;

    public override string URL => "/homecoming/";

    /// <param name="journey">The errand and its party.</param>
    public static void Open(Journey journey, GetExpeditionResult.Answer result) =>
        UIFrameManager.GetOrAddPage<HomecomingPanel>()?.Show(journey, result);

    protected override Panel BuildWindow()
    {
        for (int i = 0; i < MostUnits; i++)
            faces[i] = new UnitsCard { Width = 92, Height = 120 };
        return new PaperPanel
        {
            Name = "homecoming", Width = SheetWidth,
            Children =
            {
                (top = new Widget
                {
                    Name = "top", Size = Vector2.Zero,
                    Children =
                    {
                        new Panel
                        {
                            Clips = true, Width = ViewWidth, Height = ViewHeight, Position = new Vector2(0, -Border - ViewHeight / 2),
                            Children =
                            {
                                (view = new PlaceView { Name = "view", Width = ViewWidth, Height = ViewHeight }),
                                (flare = new Flare { Name = "light" }),
                            },
                        },
                        new Sprite
                        {
                            SpriteName = "frame", Width = ViewWidth + 8, Height = ViewHeight + 8,
                            Position = new Vector2(0, -Border - ViewHeight / 2),
                        },
                        (outcome = new Ribbon { Name = "outcome", Height = 40, Position = new Vector2(0, -Border - 18) }),
                        faces,
                        (title = new Label { Name = "title", Style = Lettering.Heading, Position = new Vector2(0, -ViewHeight - 54) }),
                        (words = new Label
                        {
                            Name = "text", Style = Lettering.Body, Width = 600, Height = 52, Wraps = true, MaxLines = 2,
                            Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -ViewHeight - 96),
                        }),
                        (goods = new(new(Card, CardHeight, Columns), static () => new CommonlyCard(), static (card, one) => card.Setup(one))
                        {
                            Name = "goods", Height = CardHeight, Ground = Palette.Cream,
                            Position = new Vector2(BarRoom / 2, -ViewHeight - 206),
                        }),
                    },
                }),
                (ok = new GoldButton { Name = "ok", Caption = "Confirm", Width = 200, Height = 56, Clicked = Close }),
            },
        };
    }

    private void Show(Journey journey, GetExpeditionResult.Answer result)
    {
        int id = journey.Row.ID;
        bool isInVain = result.expeditionResult == ExpeditionOutcome.failed;
        outcome.Caption = $"Journey_back_{result.expeditionResult}";
        outcome.IsGold = result.expeditionResult == ExpeditionOutcome.successPrefect;
        (title.Text, words.Text) = (Caption.Get(journey.Row.name), Caption.Get(isInVain ? "ExpeditionFailed" : $"ExpeditionDone_{id}"));
        ShowFaces(journey.Status?.units ?? []);
        goods.Records = [.. (result.content ?? []).Select(static drop => drop.Goods)];
        goods.SetShown(goods.Records.Count > 0);
        goods.Width = Math.Clamp(goods.Records.Count, 1, Columns) * Card + BarRoom;
        Window.Height = WithoutGoods + (goods.Records.Count > 0 ? CardHeight : 0);
        (top.Position, ok.Position) = (new Vector2(0, Window.Height / 2), new Vector2(0, 52 - Window.Height / 2));
        view.Address = journey.Row.bgUrl ?? "";
        UIFrameManager.GoURL(URL);

        (string sound, SKColor? light) = moods[(int)result.expeditionResult];
        SystemSFX.Play(sound);
        flare.SetShown(light is not null);
        if (light is { } color)
            flare.Play(color);
        faces.ArriveInTurn();
        goods.Shown.Select(static entry => entry.Cell).ArriveInTurn();
    }

    private void ShowFaces(List<int> units) => faces.Fill(units, (face, unit, i) =>
    {
        face.Position = new Vector2((i - (units.Count - 1) / 2f) * FaceStep, -Border - ViewHeight + 72);
        face.Show(ShownUnit.Own(unit));
    });
}
