namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// The selected team of a kind: the units in front, their supporters, and the leader. Cards can be dragged between places, and from lists
/// onto them. It follows every change, whichever page makes it.
/// </summary>
/// <remarks>Places are those of a <see cref="TeamArrangement"/>.</remarks>
public sealed class TeamRow : Widget, ITeamStrip
{
    private const float Left = -582, Room = 920;

    private readonly DraggingUnitCard dragged;
    private readonly Widget line, held;
    private readonly Label heldFor;
    private TeamPlace[] places = [];
    private Dictionary<int, Vector2> stood = [];

    public TeamRow()
    {
        (Width, Height) = (1180, 206);
        dragged = new DraggingUnitCard { Taken = ShowRefusals, Dropped = Drop };
        Children.Add(line = new Widget { Name = "line", Size = Vector2.Zero });
        Children.Add(held = new GlassPanel
        {
            Name = "held", Width = Room - 8, Height = 72, Position = new Vector2(Left + Room / 2 - 16, -56), Touchable = true,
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
        MakePlaces();
        Parts.Add(new Follows(Topic.Account | Topic.Teams, Refresh));
    }

    /// <summary>The kind of the teams.</summary>
    public TeamKind Kind
    {
        get;
        set
        {
            if (field == value)
                return;
            bool hasOtherPlaces = field.Rules != value.Rules;
            (field, stood) = (value, []);
            if (hasOtherPlaces)
                MakePlaces();
        }
    } = TeamKind.Quests;

    /// <summary>Called with the place that was pressed.</summary>
    public Action<int>? Pressed { get; set; }

    /// <summary>The selected place, or <see cref="TeamArrangement.Nowhere"/>.</summary>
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

    /// <summary>The details on all cards.</summary>
    public TeamView View
    {
        get;
        set
        {
            field = value;
            foreach (TeamPlace place in places)
                place.View = value;
        }
    }

    /// <summary>Writes something about each unit on its card.</summary>
    public void Tell(Func<ShownUnit, string> fact)
    {
        foreach (TeamPlace place in places)
            place.Fact = fact;
        Refresh();
    }

    /// <summary>Whether the team can be changed; false while it holds a stage.</summary>
    public bool IsFree => Held is null;

    public bool CanUseTeam => true;

    public int TeamCount => Kind.Count > 0 ? Kind.Count : ClientData.instance.userData?.teamCap ?? SecondTabSwitcher.Most;

    private TeamArrangement Team => Kind[ClientData.instance.userData, UserDataObject.Selected];

    /// <summary>The stage that the selected team holds.</summary>
    private HeldStage? Held => ClientData.instance.userData is { } account ? Kind.HeldBy(account, Kind.Read(account).Current) : null;

    /// <summary>Whether a team holds a stage; its tab is marked then.</summary>
    public bool IsBusy(int team) => Kind.HeldBy(ClientData.instance.userData, team) is not null;

    /// <summary>Lets the player drag a unit from a list into the team.</summary>
    public void TakesFrom(UnitsCard card) => dragged.TakesFrom(card, () => IsFree ? card.Who : null);

    /// <summary>Selects a team and shows it.</summary>
    public void RefreshCards(int team)
    {
        stood = [];
        TeamCommits.Select(Kind, team);
        Refresh();
    }

    protected override void OnDisabled()
    {
        stood = [];
        base.OnDisabled();
    }

    /// <summary>Creates the places. Their number, and whether they have supporters, depends on the kind.</summary>
    private void MakePlaces()
    {
        line.Object.DestroyChildren();
        TeamRules rules = Kind.Rules;
        float step = Room / rules.Places;
        places = new TeamPlace[rules.Places];
        for (int i = 0; i < places.Length; i++)
            places[i] = new TeamPlace(i, rules, dragged, place => Pressed?.Invoke(place), () => IsFree)
            {
                Name = $"place {i}", View = View, Width = step, Position = new Vector2(Left + (i + 0.5f) * step, 0),
            };
        line.Children.Add(places);
    }

    private void Refresh()
    {
        TeamArrangement team = Team;
        Dictionary<int, Vector2> before = stood;
        stood = [];
        foreach (TeamPlace place in places)
            place.Show(Kind, team, before, stood);
        Chosen = Chosen;
        // A team that holds a stage cannot be changed.
        held.SetShown(Held is not null);
        heldFor.Text = Held is { } stage ? Caption.Get("suppress_success", stage.Name) : "";
        foreach (TeamPlace place in places)
            place.Brightness = IsFree ? 1 : 0.6f;
    }

    private void CallBack()
    {
        if (Held is { } stage)
            Companions.CallBack(stage, Refresh);
    }

    // ---- Carrying a unit

    /// <summary>Shows on each place why it cannot take the dragged unit.</summary>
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
        if (to < 0 || to == from)
            return;
        ButtonSFX.Switch();
        if (from < 0)
            Companions.Put(Kind, who, to);
        else
            Companions.Swap(Kind, from, to);
    }
}
