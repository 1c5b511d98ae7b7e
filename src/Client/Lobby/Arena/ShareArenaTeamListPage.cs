using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>
/// One of the player's teams for the arena, in small cards: the units in front, and the supporter of each. A press on a place opens the
/// list of units for it; cards can also be dragged to other places.
/// </summary>
public sealed class ShareArenaTeamListPage : Widget
{
    private const float CardStep = 84, Fade = 0.5f;

    private readonly UnitsCard[] card = new UnitsCard[UserDataObject.TeamPlaces], behind = new UnitsCard[UserDataObject.TeamPlaces];
    private readonly UnitFacts[] facts = new UnitFacts[UserDataObject.TeamPlaces];
    private readonly DraggingUnitCard dragged;
    private readonly Sprite crown;
    private readonly RoundButton last, next;
    private TeamView view;

    public ShareArenaTeamListPage()
    {
        Size = Vector2.Zero;
        dragged = new DraggingUnitCard { Dropped = Drop };
        for (int i = 0; i < card.Length; i++)
        {
            float x = (i - (card.Length - 1) / 2f) * CardStep;
            card[i] = MakeCard(i, 78, 70, new Vector2(x, 27));
            // Values and skills also take the room of the supporters.
            card[i].Children.Add(facts[i] = new UnitFacts(82, 90) { Position = new Vector2(0, -9) });
            behind[i] = MakeCard(i + TeamArrangement.Behind, 36, 36, new Vector2(x, -27));
        }
        Children.Add(card);
        Children.Add(behind);
        Children.Add(crown = new Sprite
        {
            Name = "leads", SpriteName = "token.gold.cap", Width = 30, Height = 30, Position = card[0].Position + new Vector2(26, 28),
            Children = { new Sprite { SpriteName = "icon.Crown", Color = Palette.Rust, Width = 18, Height = 18 } },
        });
        Children.Add(last = MakeArrow("last status", "ChevronLeft", -1, 150, ShowLastStauts));
        Children.Add(next = MakeArrow("next status", "ChevronRight", 1, 191, ShowNextStatus));
        Children.Add(dragged);
        Parts.Add(new Follows(Topic.Account | Topic.Teams, RefreshCards));
    }

    /// <summary>The team that attacks, or the one that defends.</summary>
    public TeamKind Kind
    {
        get;
        set
        {
            field = value;
            RefreshCards();
        }
    } = TeamKind.Arena;

    private TeamArrangement Team => Kind[ClientData.instance.userData, UserDataObject.Selected];

    private void RefreshCards()
    {
        TeamArrangement team = Team;
        for (int i = 0; i < card.Length; i++)
        {
            card[i].Show(Member(i));
            behind[i].Show(Member(i + TeamArrangement.Behind));
            (card[i].Name, behind[i].Name) = ($"place {i}", $"behind {i}");
            behind[i].SetShown(card[i].Who is not null && view == TeamView.Faces);
            facts[i].Show(card[i].Who, view);
            // Cards this small have room for the face only.
            (behind[i].Element, behind[i].LevelText) = (-1, "");
        }
        crown.SetShown(view == TeamView.Faces);
        last.SetShown(view > TeamView.Faces);
        next.SetShown(view < TeamView.Skills);

        ShownUnit? Member(int place) => ShownUnit.Own(team[place]) is { } who ? who with { Teams = Kind } : null;
    }

    /// <summary>Lets all cards tell more: values after faces, and skills after values.</summary>
    public void ShowNextStatus() => SpecifySwitchStatus(view + 1);

    /// <summary>Lets all cards tell what they told before.</summary>
    public void ShowLastStauts() => SpecifySwitchStatus(view - 1);

    private void SpecifySwitchStatus(TeamView other)
    {
        if (!Enum.IsDefined(other))
            return;
        view = other;
        RefreshCards();
        foreach (UnitFacts fact in facts)
            Tween.Value(fact, "fade", 0, 1, Fade, alpha => fact.Alpha = alpha).With(Ease.OutCirc);
    }

    /// <summary>An arrow above the cards. It names what they tell after a press.</summary>
    private RoundButton MakeArrow(string name, string icon, int way, float x, Action clicked) => new()
    {
        Name = name, Icon = icon, Diameter = 34, Position = new Vector2(x, 84), Clicked = clicked,
        Parts = { new Explains(() => new GoodsDetails(Caption.Get($"Arena_view_{view + way}"), "", "")) },
    };

    private UnitsCard MakeCard(int place, float width, float height, Vector2 position)
    {
        UnitsCard made = new() { Width = width, Height = height, Position = position, Clicked = () => Choose(place) };
        dragged.TakesFrom(made, () => made.Who, place);
        DraggingUnitCard.PutsTo(made, place);
        return made;
    }

    private void Choose(int place)
    {
        ButtonSFX.Open();
        // A new unit joins at the first free place.
        SelectListPage.Open(Purposes.Place(Kind, place < TeamArrangement.Behind ? Math.Min(place, Team.Front.Count) : place));
    }

    private void Drop(ShownUnit who, int from, int to)
    {
        if (to < 0 || to == from)
            return;
        ButtonSFX.Switch();
        Companions.Swap(Kind, from, to);
    }
}
