using Vellmarch.Client.Stories.Lessons;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The sockets of a weapon, and the jewels that fit into the chosen one.</summary>
public sealed class JewelView : WeaponView
{
    private const int Sockets = 4;
    private const float RowHeight = 72;

    private readonly SlotSlip[] slips = new SlotSlip[Sockets];
    private readonly int[] filling = new int[Sockets];
    private readonly Sprite[] settings = new Sprite[Sockets];
    private readonly RecordList<Thing, ThingCell> glass;
    private readonly Label none, gain;

    public JewelView()
    {
        for (int i = 0; i < Sockets; i++)
        {
            int socket = i;
            slips[i] = new SlotSlip(Column, RowHeight)
            {
                Name = $"socket {i + 1}", Clicked = () => SocketChosen?.Invoke(socket),
                Position = new Vector2(Column / 2 - Half, 134 - i * (RowHeight + 6)), Room = 40,
                Parts = { new Explains(() => filling[socket] > 0 ? GoodsDetails.Of(Goods.Item(filling[socket])) : null) },
            };
            slips[i].Children.Add(settings[i] = new Sprite
            {
                Name = "setting", Width = 34, Height = 34, Position = new Vector2(Column / 2 - 30, 0),
            });
        }
        // Weapons without sockets explain nothing.
        slips[0].Parts.Add(new TutorialTrigger { tutorialKey = "weapon_embed" });
        Children.Add(SectionPage.AtTop([Head("Jewel_sockets", -Half), .. slips, Head("Jewel_fits", 22)]));
        Children.Add(none = new Label
        {
            Name = "no sockets", Caption = "Jewel_noSockets", Style = Lettering.Body, Width = Column, Wraps = true,
            Align = new Vector2(0.5f, 0.5f), Position = new Vector2(Column / 2 - Half, 0),
        });
        Children.Add(new Well
        {
            Name = "tray", Width = Column - 2, Position = new Vector2(204, 0),
            Parts = { Anchor.Upright(SectionPage.SheetTop + 56, SectionPage.SheetFoot + 136) },
        });
        Children.Add(glass = new(ThingCell.InList with { PerLine = 3 }, MakeCell, (cell, thing) => cell.Show(thing, thing == Chosen))
        {
            Name = "glass", Width = 360, Ground = Palette.Sand, Position = new Vector2(207, 0),
            Empty = { Caption = "Jewel_noneFits", Color = Palette.Umber },
            Parts = { Anchor.Upright(SectionPage.SheetTop + 62, SectionPage.SheetFoot + 142) },
        });
        Children.Add(SectionPage.AtFoot(
            gain = new Label { Name = "gain", Style = Lettering.Strong, Pivot = Pivot.Left, Position = new Vector2(22, -112) },
            Price = new CostRow { Name = "price", Position = new Vector2(22, -176) },
            TakeOut = new TealButton
            {
                Name = "take out", Caption = "Jewel_remove", Icon = "TrayRemove", Width = 190, Height = 56,
                Position = new Vector2(Half - 95, -176),
            },
            Embed = new GoldButton
            {
                Name = "set in", Caption = "Backpack_set", Icon = "DiamondStone", Width = 190, Height = 56,
                Position = new Vector2(Half - 95, -176),
            }));
    }

    /// <summary>The jewel to be set in.</summary>
    public Thing? Chosen { get; private set; }

    public Action<int>? SocketChosen { get; init; }

    public Action<Thing>? GlassChosen { get; init; }

    /// <summary>The price of setting the chosen jewel in, or of taking out the one in the socket.</summary>
    public CostRow Price { get; }

    /// <summary>Takes the jewel out of the chosen socket.</summary>
    public EnamelButton TakeOut { get; }

    public EnamelButton Embed { get; }

    public void Show(Thing thing, int socket, IReadOnlyList<Thing> fitting, Thing? picked)
    {
        int[] colors = thing.Design?.jewelryColors ?? [];
        for (int i = 0; i < Sockets; i++)
        {
            slips[i].SetShown(i < colors.Length);
            if (i >= colors.Length)
                continue;
            int jewel = filling[i] = thing.Weapon?.jewelry?.ElementAtOrDefault(i) ?? -1;
            bool isFilled = jewel > 0;
            string color = Caption.Get(colors[i] < 0 ? "Jewel_any" : $"Jewel_{colors[i]}");
            slips[i].Show(
                isFilled ? SlotState.Filled : SlotState.Empty,
                isFilled ? Goods.Item(jewel).Name : Caption.Get("Jewel_empty"),
                isFilled ? GainOf(jewel) : Caption.Get("Jewel_takes", color), isFilled ? new Thing(Goods.Item(jewel)) : null);
            slips[i].IsChosen = i == socket;
            settings[i].SpriteName = $"socket.{colors[i]}";
        }
        none.SetShown(colors.Length == 0);
        Chosen = picked;
        // The same glass stays where the player looks through it.
        if (glass.Records.Select(static jewel => jewel.Id).SequenceEqual(fitting.Select(static jewel => jewel.Id)))
            glass.InPlace(() => glass.Records = fitting);
        else
            glass.Records = fitting;
        // A filled socket shows the price of taking out, an empty one that of setting in.
        bool isTaken = thing.Weapon?.jewelry?.ElementAtOrDefault(socket) > 0;
        gain.Text = isTaken ? Caption.Get("Jewel_removeFor") : picked is null ? "" : $"{picked.Title}: {GainOf(picked.Id)}";
        Price.Set([.. ((isTaken ? thing.Design?.removeJewelryPay : thing.Design?.addJewelryPay) ?? []).Skip(socket).Take(1)
            .Select(static pay => pay.Goods)]);
        TakeOut.SetShown(isTaken);
        TakeOut.Enabled = Price.IsHeld;
        Embed.SetShown(!isTaken && colors.Length > 0);
        Embed.Enabled = picked is not null && Price.IsHeld;
    }

    private ThingCell MakeCell()
    {
        ThingCell cell = new() { IsOnPaper = true };
        cell.Clicked = () => GlassChosen?.Invoke(glass.RecordOf(cell));
        return cell;
    }

    internal static string GainOf(int jewel) => string.Join(", ", (ClientData.GetJewelryData(jewel)?.Bonuses ?? [])
        .Select(static bonus => WeaponDetailPage.GainOf(bonus.Property, bonus.Value)));
}
