using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// The selected team as it marches: who stands in front, who backs them, who leads, and the ally where one may come along. Cards can be
/// carried from place to place, and from lists onto them. It follows every change, wherever that is made.
/// </summary>
/// <remarks>Places are those of a <see cref="TeamArrangement"/>, and <see cref="Ally"/>.</remarks>
public sealed class TeamRow : Widget, ITeamStrip
{
    public const int Ally = 20;
    private const float Step = 184, First = -490, AllyX = 490;

    private readonly TeamPlace[] places = new TeamPlace[UserDataObject.TeamPlaces];
    private readonly DraggingUnitCard dragged;
    private readonly UnitsCard ally;
    private readonly Widget allyPlace, held;
    private readonly Label heldFor;
    private Dictionary<int, Vector2> stood = [];

    public TeamRow()
    {
        (Width, Height) = (1180, 206);
        dragged = new DraggingUnitCard { Taken = ShowRefusals, Dropped = Drop };
        for (int i = 0; i < places.Length; i++)
            places[i] = new TeamPlace(i, dragged, place => Pressed?.Invoke(place), () => IsFree)
            {
                Name = $"place {i}", Position = new Vector2(First + i * Step, 0),
            };
        Children.Add(places);
        Children.Add(allyPlace = new Widget
        {
            Name = "ally place", Size = Vector2.Zero, Position = new Vector2(AllyX, 0),
            Children =
            {
                (ally = new UnitsCard
                {
                    EmptyText = Label.TextOf("Team_invite") ?? "", Position = new Vector2(0, 14), Clicked = () => Pressed?.Invoke(Ally),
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
                    Clicked = CallBack,
                },
            },
        });
        Children.Add(dragged);
        held.Hide();
        ShowAlly(isShown: false);
    }

    /// <summary>Called with the place that was pressed.</summary>
    public Action<int>? Pressed { get; set; }

    /// <summary>The place that is being filled, or <see cref="TeamArrangement.Nowhere"/>.</summary>
    public int Chosen
    {
        get;
        set
        {
            field = value;
            foreach (TeamPlace place in places)
                place.Mark(value);
        }
    } = TeamArrangement.Nowhere;

    /// <summary>False for a team that holds a stage.</summary>
    public bool IsFree => !held.Object.Active;

    public bool CanUseTeam => true;

    private static TeamArrangement Team => TeamKind.Main[ClientData.instance.userData, UserDataObject.Selected];

    /// <summary>Teams that hold a stage are marked on their tabs.</summary>
    public bool IsBusy(int team) => AccountTeams.IsSuppress && ClientData.instance.userData?.GetHeldStages().ContainsKey(team) == true;

    /// <summary>Lets a unit be carried from a list into the team.</summary>
    public void TakesFrom(UnitsCard card) => dragged.TakesFrom(card, () => IsFree ? card.Who : null);

    /// <summary>Selects a team and shows it. An empty one gets the leader of the former one.</summary>
    public void RefreshCards(int team)
    {
        int leader = Team[0];
        stood = [];
        TeamCommits.Select(TeamKind.Main, team);
        if (Team.Front.Count == 0 && leader >= 0)
            TeamCommits.Set(TeamKind.Main, team, Team.Put(leader, 0).Team);
        Refresh();
    }

    /// <summary>Friends come along on the way to a stage, not at the inn.</summary>
    public void ShowAlly(bool isShown, ShownUnit? who = null)
    {
        allyPlace.SetShown(isShown);
        ally.Show(who);
        ally.Name = "ally";
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        stood = [];
        TeamCommits.Changed += Follow;
        Refresh();
    }

    protected override void OnDisabled()
    {
        TeamCommits.Changed -= Follow;
        base.OnDisabled();
    }

    private void Follow(TeamKind kind)
    {
        if (kind == TeamKind.Main)
            Refresh();
    }

    private void Refresh()
    {
        TeamArrangement team = Team;
        Dictionary<int, Vector2> before = stood;
        stood = [];
        for (int i = 0; i < places.Length; i++)
            places[i].Show(team, before, stood);
        Chosen = Chosen;
        HeldStage? stage = AccountTeams.IsSuppress && ClientData.instance.userData is { } account
            && account.GetHeldStages().TryGetValue(account.suppressTeamCurrent, out HeldStage found) ? found : null;
        Hold(stage is null ? null : Caption.Get("suppress_success", stage.Value.Name));
    }

    /// <summary>A team that holds a stage cannot be changed; null for one that is free.</summary>
    private void Hold(string? reason)
    {
        held.SetShown(reason is not null);
        heldFor.Text = reason ?? "";
        foreach (TeamPlace place in places)
            place.Brightness = reason is null ? 1 : 0.6f;
    }

    private void CallBack()
    {
        if (ClientData.instance.userData is { } account
            && account.GetHeldStages().TryGetValue(account.suppressTeamCurrent, out HeldStage stage))
            Companions.CallBack(stage, Refresh);
    }

    // ---- Carrying a unit

    /// <summary>While a unit is carried, the places that would refuse it tell why.</summary>
    private void ShowRefusals(ShownUnit who, int from)
    {
        foreach (TeamPlace place in places)
            place.Refuse(RefusalAt(place.Place), RefusalAt(place.Place + TeamArrangement.Behind));

        string RefusalAt(int to)
        {
            string word = (from < 0 ? Team.Put(who.Id, to) : Team.Swap(from, to)).Refusal;
            return word == "" ? "" : Caption.Get(word);
        }
    }

    private void Drop(ShownUnit who, int from, int to)
    {
        foreach (TeamPlace place in places)
            place.Refuse("", "");
        if (to is < 0 or Ally || to == from)
            return;
        ButtonSFX.Switch();
        if (from < 0)
            Companions.Put(TeamKind.Main, who, to);
        else
            Companions.Swap(TeamKind.Main, from, to);
    }
}

/// <summary>A unit in front with its supporter.</summary>
public sealed class TeamPlace : Widget
{
    private const float Full = 184, FrontX = -24, BehindX = 62, Way = 0.2f, Arc = 16;

    private readonly UnitsCard front, behind;
    private readonly Ribbon leads;
    private readonly Label number, refusal;

    /// <param name="pressed">Is called with the place, or with the one behind it.</param>
    /// <param name="isFree">Whether anybody can be taken away.</param>
    public TeamPlace(int place, DraggingUnitCard dragged, Action<int> pressed, Func<bool> isFree)
    {
        (Width, Height, Place) = (Full, 206, place);
        Children.Add(behind = new UnitsCard
        {
            Width = 66, Height = 86, Position = new Vector2(BehindX, -20), Clicked = () => pressed(place + TeamArrangement.Behind),
        });
        Children.Add(front = new UnitsCard { Position = new Vector2(FrontX, 14), Clicked = () => pressed(place) });
        foreach ((UnitsCard card, int at) in new[] { (front, place), (behind, place + TeamArrangement.Behind) })
        {
            dragged.TakesFrom(card, () => isFree() ? card.Who : null, at);
            DraggingUnitCard.PutsTo(card, at);
        }
        Children.Add(leads = new Ribbon
        {
            Name = "leads", Caption = "Team_leads", IsGold = true, Height = 24, Position = new Vector2(FrontX, 96),
        });
        Children.Add(number = new Label
        {
            Name = "number", Text = Label.TextOf("Team_place")?.Replace("{0}", $"{place + 1}") ?? "", Style = Lettering.Subheading.At(17),
            Position = new Vector2(FrontX, -82),
        });
        Children.Add(refusal = new Label
        {
            Name = "refusal", Style = Lettering.Strong.At(15).In(Palette.Paper).Outlined(), Width = 112, Wraps = true,
            Align = new Vector2(0.5f, 0.5f), Position = new Vector2(FrontX, 20),
        });
        refusal.Hide();
    }

    public int Place { get; }

    /// <param name="before">Where the units stood; those that have moved come from there.</param>
    /// <param name="now">Is told where they stand.</param>
    public void Show(TeamArrangement team, Dictionary<int, Vector2> before, Dictionary<int, Vector2> now)
    {
        Show(front, new Vector2(FrontX, 14), team[Place], before, now);
        Show(behind, new Vector2(BehindX, -20), team[Place + TeamArrangement.Behind], before, now);
        (front.Name, behind.Name) = ("front", "behind");
        // Its sign would be half hidden behind the card in front.
        behind.Element = -1;
        behind.SetShown(front.Who is not null);
        leads.SetShown(Place == 0 && front.Who is not null);
    }

    /// <param name="chosen">The place that is being filled.</param>
    public void Mark(int chosen)
    {
        (front.IsChosen, behind.IsChosen) = (chosen == Place, chosen == Place + TeamArrangement.Behind);
        number.Color = front.IsChosen || behind.IsChosen ? Palette.Brick : Palette.Umber;
    }

    /// <summary>Dims what would refuse the unit that is being carried; "" for what would not.</summary>
    public void Refuse(string inFront, string backing)
    {
        refusal.SetShown(inFront != "");
        refusal.Text = inFront;
        (front.Brightness, behind.Brightness) = (inFront == "" ? 1 : 0.45f, backing == "" ? 1 : 0.45f);
    }

    private void Show(UnitsCard card, Vector2 rest, int unit, Dictionary<int, Vector2> before, Dictionary<int, Vector2> now)
    {
        card.Show(ShownUnit.Own(unit));
        Tween.Stop(card, "way");
        card.Position = rest;
        if (card.Who is null)
            return;
        now[unit] = Position + rest;
        if (!before.TryGetValue(unit, out Vector2 former) || former == now[unit])
            return;
        Vector2 start = former - Position;
        Tween.Value(
            card, "way", 0, 1, Way,
            part => card.Position = Vector2.Lerp(start, rest, part) + new Vector2(0, Arc * MathF.Sin(part * MathF.PI)))
            .With(Ease.OutCubic);
    }
}
