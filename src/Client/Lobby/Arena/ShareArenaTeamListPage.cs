using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>
/// One of the player's teams for the arena, in small cards: the units in front, and the supporter of each. A press on a place opens the
/// list of units for it; cards can also be dragged to other places.
/// </summary>
public sealed class ShareArenaTeamListPage : Widget
{
    private const float CardStep = 84;

    private readonly UnitsCard[] card = new UnitsCard[UserDataObject.TeamPlaces], behind = new UnitsCard[UserDataObject.TeamPlaces];
    private readonly CardFacts[] facts = new CardFacts[UserDataObject.TeamPlaces];
    private readonly DraggingUnitCard dragged;
    private readonly Sprite crown;
    private CardView view;

    public ShareArenaTeamListPage()
    {
        Size = Vector2.Zero;
        dragged = new DraggingUnitCard { Dropped = Drop };
        for (int i = 0; i < card.Length; i++)
        {
            float x = (i - (card.Length - 1) / 2f) * CardStep;
            card[i] = MakeCard(i, 78, 70, new Vector2(x, 27));
            // Values and skills also take the room of the supporters.
            card[i].Children.Add(facts[i] = new CardFacts { Width = 78, Height = 84, Position = new Vector2(0, -7) });
            behind[i] = MakeCard(i + TeamArrangement.Behind, 36, 36, new Vector2(x, -27));
        }
        Children.Add(card);
        Children.Add(behind);
        Children.Add(crown = new Sprite
        {
            Name = "leads", SpriteName = "token.gold.cap", Width = 30, Height = 30, Position = card[0].Position + new Vector2(26, 28),
            Children = { new Sprite { SpriteName = "icon.Crown", Color = Palette.Rust, Width = 18, Height = 18 } },
        });
        Children.Add(new RoundButton
        {
            Name = "cards", Icon = "SwapHorizontal", Diameter = 28, Position = new Vector2(202, -36), Clicked = SwitchStatusDisplay,
            Parts = { new Explains(static () => new GoodsDetails(Caption.Get("Arena_view"), "", "")) },
        });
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
            card[i].Show(ShownUnit.Own(team[i]));
            behind[i].Show(ShownUnit.Own(team[i + TeamArrangement.Behind]));
            (card[i].Name, behind[i].Name) = ($"place {i}", $"behind {i}");
            behind[i].SetShown(card[i].Who is not null && view == CardView.Faces);
            facts[i].Show(card[i].Who?.Unit, view);
            // Cards this small have room for the face only.
            (behind[i].Element, behind[i].LevelText) = (-1, "");
        }
        crown.SetShown(view == CardView.Faces);
    }

    /// <summary>Lets all cards tell something else: faces, values, skills, and faces again.</summary>
    public void SwitchStatusDisplay()
    {
        view = (CardView)(((int)view + 1) % Enum.GetValues<CardView>().Length);
        RefreshCards();
    }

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
