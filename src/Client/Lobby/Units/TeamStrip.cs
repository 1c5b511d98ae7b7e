using System.Numerics;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Who comes along: the places of one of the player's teams, the leader's first.</summary>
public sealed class TeamStrip : Widget
{
    public const int TeamSize = 5;
    private const float Step = 88;

    private readonly PortraitCard[] places = new PortraitCard[TeamSize];
    private IReadOnlyList<int> team = [];

    public TeamStrip()
    {
        for (int i = 0; i < TeamSize; i++)
        {
            int place = i;
            places[i] = new PortraitCard
            {
                Name = $"place {i}", Width = 80, Height = 84, Position = new Vector2((i - (TeamSize - 1) / 2f) * Step, 0),
                Clicked = () =>
                {
                    if (place < team.Count)
                        Chosen?.Invoke(team[place]);
                },
            };
        }
        Children.Add(places);
    }

    /// <summary>Called with the unit whose place was pressed.</summary>
    public Action<int>? Chosen { get; set; }

    public void Show(IReadOnlyList<int> members, int chosen)
    {
        team = members;
        for (int i = 0; i < TeamSize; i++)
        {
            UnitObject? unit = i < team.Count ? ClientData.instance.GetUnit(team[i]) : null;
            places[i].IsEmpty = unit is null;
            places[i].IsChosen = unit is not null && unit.id == chosen;
            if (unit is null)
                continue;
            places[i].ShowFace(unit.id);
            (places[i].Element, places[i].Stars, places[i].Level) = (unit.GetElement(), unit.Kind?.rare ?? 1, unit.GetLv());
        }
    }
}
