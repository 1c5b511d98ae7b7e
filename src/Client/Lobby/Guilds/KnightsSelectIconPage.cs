using System.Text.Json;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>Chooses the unit on the banner of a new or an existing guild. The banner shows it at once.</summary>
public sealed class KnightsSelectIconPage : CloseUpPage
{
    private const int Columns = 5;
    private const float CellWidth = 146, CellHeight = 178, PaneWidth = 424, Inside = 372;

    private Chooser<ShownUnit, UnitsCard> units = null!;
    private ListOrder order = null!;
    private GuildBanner banner = null!;
    private Label name = null!, about = null!;
    private EnamelButton confirmBtn = null!;

    private string guild = "";
    private int current = -1;
    private bool isCreating;

    public override string URL => "/knightsselecticon/";

    /// <summary>Opens the page; the parameters are those of <see cref="Setup"/>.</summary>
    public static void Open(string guild, int current, bool isCreating)
    {
        UIFrameManager.Open<KnightsSelectIconPage>();
        UIFrameManager.GetPage<KnightsSelectIconPage>()?.Setup(guild, current, isCreating);
    }

    /// <param name="current">The unit on the guild's banner; below 0 for none.</param>
    /// <param name="isCreating">Whether this is the last step of founding a guild, rather than a change of an existing one.</param>
    public void Setup(string guild, int current, bool isCreating)
    {
        (this.guild, this.current, this.isCreating) = (guild, current, isCreating);
        (name.Text, confirmBtn.Caption) = (guild, isCreating ? "Sign_found" : "Sign_take");
        about.Text = !isCreating ? Caption.Get("Sign_about") : Caption.Get("Sign_price", Armory.PriceInWords(
            (ClientData.GetGuildSetting()?.Requirements ?? []).Select(static one => Goods.Of(one.type, one.id, one.amount))));
        List(current);
    }

    /// <summary>Lists the units that the player has met.</summary>
    private void List(int chosen)
    {
        order.Show();
        // The player's own figure is left out, since every player sees another one.
        units.Records =
        [
            .. order.Turn(UnitSorting.SortUnitLibrary(order.Key))
                .Where(static id => !UnitDataObject.IsMyMainUnit(id) && ClientData.instance.userData?.GetUnitLibraryObjByID(id) is not null)
                .Select(ShownUnit.InLibrary).OfType<ShownUnit>(),
        ];
        units.Choose(units.Records.Where(who => who.Id == chosen));
    }

    protected override void Build()
    {
        base.Build();
        Head.Caption = "Sign_title";
        Children.Add(units = new(
            Frame, new(CellWidth, CellHeight, Columns), static press => new UnitsCard { Clicked = press },
            static (card, who, isChosen) =>
            {
                card.Show(who, new(IsChosen: isChosen));
                card.LevelText = "";
            })
        {
            Position = new Vector2(-224, 0), NameOf = static who => who.Name, Changed = ShowChoice,
        });
        units.Head.Offer(order: true, filter: false);
        order = new ListOrder(this, units.Head.Order, "library", "ID", () => List(units.Current?.Id ?? -1));
        Children.Add(new PaperPanel
        {
            Name = "sign", Width = PaneWidth, Position = new Vector2(404, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(
                    100, banner = new GuildBanner { Name = "banner", Width = 224, Height = 326, Position = new Vector2(0, 256) },
                    name = new Label
                    {
                        Name = "guild", Style = Lettering.Heading.At(32), ReadsMarks = false, Width = Inside,
                        Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(0, -104),
                    },
                    about = new Label
                    {
                        Name = "about", Style = Lettering.Body, Width = Inside, Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(0, -142),
                    }),
                Frame.AtFoot(confirmBtn = new GoldButton
                {
                    Name = "confirm", Icon = "FlagVariant", Width = Inside, Position = new Vector2(0, Frame.FootLine),
                    Clicked = Confirm,
                }),
            },
        });
    }

    private void Confirm()
    {
        if (units.Current?.Id is not { } sign)
            return;
        if (isCreating)
            StartOnce("sign", Found(sign));
        else if (sign == current)
            Close();
        else
            StartOnce("sign", ChangeSign(sign));
    }

    /// <summary>Founds the guild. Its pages then open by themselves, and close this one.</summary>
    private IEnumerator Found(int sign) => OwnGuild.Do(new CreateGuild { name = guild, iconID = sign }, new Reply<CreateGuildResult>());

    private IEnumerator ChangeSign(int sign)
    {
        Reply<string> reply = new();
        yield return OwnGuild.Do(new SetGuildInfo { key = "iconID", val = JsonSerializer.SerializeToElement(sign) }, reply);
        if (reply.IsGood)
            Close();
    }

    private void ShowChoice()
    {
        // A president who has taken the guild over may never have met whoever is on its banner.
        banner.Show(units.Current?.Id ?? current);
        confirmBtn.Enabled = units.Current is not null;
    }
}
