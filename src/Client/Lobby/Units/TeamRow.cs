using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>A team as it marches: who stands in front, who backs them, who leads, and the ally where one may come along.</summary>
/// <remarks>Places count from 0; the one behind a place has its number and <see cref="Behind"/>.</remarks>
public sealed class TeamRow : Widget
{
    public const int Behind = 10, Ally = 20, Nowhere = -1;
    private const float Step = 184, First = -490, AllyX = 490;

    private readonly TeamPlace[] places = new TeamPlace[TeamStrip.TeamSize];
    private readonly PortraitCard ally;
    private readonly Widget allyPlace, held;
    private readonly Label heldFor;

    public TeamRow()
    {
        (Width, Height) = (1180, 206);
        for (int i = 0; i < places.Length; i++)
        {
            int place = i;
            places[i] = new TeamPlace(i) { Name = $"place {i}", Position = new Vector2(First + i * Step, 0), Pressed = behind => Pressed?.Invoke(behind ? place + Behind : place) };
        }
        Children.Add(places);
        Children.Add(allyPlace = new Widget
        {
            Name = "ally place", Size = Vector2.Zero, Position = new Vector2(AllyX, 0),
            Children =
            {
                (ally = new PortraitCard
                {
                    Name = "ally", EmptyText = Label.TextOf("Team_invite") ?? "", Position = new Vector2(0, 14),
                    Clicked = () => Pressed?.Invoke(Ally),
                }),
                new Label { Caption = "Team_ally", Style = Lettering.Subheading.At(17), Position = new Vector2(0, -82) },
            },
        });
        Children.Add(held = new GlassPanel
        {
            Name = "held", Width = 5 * Step - 8, Height = 72, Position = new Vector2(First + 2 * Step - 16, -56), Touchable = true,
            Children =
            {
                new Sprite { SpriteName = "icon.Lock", Color = Palette.Brass, Width = 38, Height = 38, Position = new Vector2(-424, 0) },
                (heldFor = new Label
                {
                    Name = "held for", Style = Lettering.Strong.In(Palette.Paper), Width = 590, Height = 56, Wraps = true,
                    Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(-392, 0),
                }),
                new TealButton
                {
                    Name = "call back", Caption = "Team_callBack", Width = 220, Height = 52, Position = new Vector2(336, 0),
                    Clicked = () => CalledBack?.Invoke(),
                },
            },
        });
        held.Hide();
    }

    /// <summary>Called with the place that was pressed.</summary>
    public Action<int>? Pressed { get; set; }

    /// <summary>Called when a team that holds a stage is wanted back.</summary>
    public Action? CalledBack { get; set; }

    /// <param name="front">The first of them leads.</param>
    /// <param name="chosen">The place that is being filled, or <see cref="Nowhere"/>.</param>
    public void Show(IReadOnlyList<int> front, int chosen)
    {
        for (int i = 0; i < places.Length; i++)
        {
            UnitObject? unit = i < front.Count ? ClientData.instance.GetUnit(front[i]) : null;
            places[i].Show(unit, unit is null ? null : ClientData.instance.GetUnit(unit.defender), isLeader: i == 0, chosen == i, chosen == i + Behind);
        }
    }

    /// <summary>Friends come along on the way to a stage, not at the inn.</summary>
    public void ShowAlly(bool isShown, UnitObject? unit = null)
    {
        allyPlace.SetShown(isShown);
        ally.Fill(unit);
    }

    /// <summary>A team that holds a stage cannot be changed; null for one that is free.</summary>
    public void Hold(string? reason)
    {
        held.SetShown(reason is not null);
        heldFor.Text = reason ?? "";
        foreach (TeamPlace place in places)
            place.Brightness = reason is null ? 1 : 0.6f;
    }

    /// <summary>Dims the places that would refuse whoever is being dragged, and says why.</summary>
    public void Refuse(int place, string? reason) => places[place].Refuse(reason);
}

/// <summary>Somebody in front with whoever backs them.</summary>
public sealed class TeamPlace : Widget
{
    private const float Full = 184, FrontX = -24, BehindX = 62;

    private readonly PortraitCard front, behind;
    private readonly Ribbon leads;
    private readonly Label number, refusal;

    public TeamPlace(int place)
    {
        (Width, Height) = (Full, 206);
        Children.Add(behind = new PortraitCard
        {
            Name = "behind", Width = 66, Height = 86, Position = new Vector2(BehindX, -20), Clicked = () => Pressed?.Invoke(true),
        });
        Children.Add(front = new PortraitCard
        {
            Name = "front", Position = new Vector2(FrontX, 14), Clicked = () => Pressed?.Invoke(false),
        });
        Children.Add(leads = new Ribbon
        {
            Name = "leads", Caption = "Team_leads", IsGold = true, Height = 24, Position = new Vector2(FrontX, 96),
        });
        Children.Add(number = new Label { Name = "number", Text = Label.TextOf("Team_place")?.Replace("{0}", $"{place + 1}") ?? "", Style = Lettering.Subheading.At(17), Position = new Vector2(FrontX, -82) });
        Children.Add(refusal = new Label
        {
            Name = "refusal", Style = Lettering.Strong.At(15).In(Palette.Paper).Outlined(), Width = 112, Wraps = true,
            Align = new Vector2(0.5f, 0.5f), Position = new Vector2(FrontX, 20),
        });
        refusal.Hide();
    }

    /// <summary>Called with whether it was the place behind.</summary>
    public Action<bool>? Pressed { get; set; }

    public void Show(UnitObject? unit, UnitObject? backing, bool isLeader, bool isChosen, bool isBehindChosen)
    {
        front.Fill(unit);
        behind.Fill(backing);
        // Its sign would be half hidden behind the card in front.
        behind.Element = -1;
        (front.IsChosen, behind.IsChosen) = (isChosen, isBehindChosen);
        behind.SetShown(unit is not null);
        leads.SetShown(isLeader && unit is not null);
        number.Color = isChosen || isBehindChosen ? Palette.Coral.Darker(0.2f) : Palette.Umber;
    }

    public void Refuse(string? reason)
    {
        refusal.SetShown(reason is not null);
        refusal.Text = reason ?? "";
        front.Brightness = behind.Brightness = reason is null ? 1 : 0.45f;
    }
}
