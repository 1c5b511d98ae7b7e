using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Engine.World;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>A model of a stage, seen from above, with all of its units.</summary>
public sealed class QuestMapPreview : LandModel
{
    /// <summary>Units of this size and more cover nine cells.</summary>
    private const int Broad = 3;

    private const byte Own = 1, Friend = 2, Foe = 3, Guest = 4;

    public QuestMapPreview() =>
        Marks.Styles = [Zone(GameState.Turn.Player), Zone(GameState.Turn.Guest), Zone(GameState.Turn.Enemy), Zone(GameState.Turn.Neutral)];

    /// <summary>The size of the units' portraits; 0 shows only their cells.</summary>
    public float TokenSize { get; init; } = 30;

    /// <param name="party">The units at the team's places, in order; further places show their numbers.</param>
    /// <param name="friend">The player whose unit is at the ally's place; null for none yet.</param>
    public void Setup(QuestObject quest, IReadOnlyList<int>? party = null, PlayerInfo? friend = null)
    {
        Object.DestroyChildren();
        MapPlan plan = Battlefield.PlanOf(quest);
        Show(plan);
        int own = 0;
        foreach (UnitSlot slot in quest.allies ?? [])
        {
            if (slot.id is UnitSlot.TeamMember or UnitSlot.Troops)
                Mark(plan, slot, Own, own++ < party?.Count && party[own - 1] >= 0 ? Token(party[own - 1]) : Number(own));
            else if (slot.id == UnitSlot.Friend)
                Mark(plan, slot, Friend, friend is null ? FriendSign() : Token(friend.Leader.id, friend.Profile));
            else if (slot.id >= 0)
                Mark(plan, slot, Guest, Token(slot.id));
        }
        // Whoever comes later has a sign, below the face of those who stand there first.
        foreach (UnitSlot slot in (quest.enemys ?? []).OrderByDescending(static slot => slot.turn))
        {
            if (slot.turn <= 1)
                Mark(plan, slot, Foe, Token(slot.id, name: Caption.GetUnitName(slot)));
            else if (TokenSize > 0)
                Mark(plan, slot, Foe, LaterSign(slot));
        }
        foreach (UnitSlot slot in quest.units ?? [])
            Mark(plan, slot, slot.team == (int)GameState.Turn.Enemy ? Foe : Friend, Token(slot.id));
        foreach ((QuestConditionType Type, int[] Values) goal in QuestCondition.Of(quest).Conditions.Where(
            static one => one.Type is QuestConditionType.OccupySpot or QuestConditionType.DefendSpot))
        {
            for (int i = 0; i + 1 < goal.Values.Length; i += 2)
                Put(goal.Values[i], goal.Values[i + 1], GoalSign(goal.Type));
        }
    }

    private static ZoneStyle Zone(GameState.Turn side) => new(((Color)side.Color()).WithAlpha(0.8f));

    private GoodsFrame? Token(int unit, AvatarObject? owner = null, string? name = null)
    {
        if (TokenSize <= 0)
            return null;
        float size = IsBroad(unit) ? TokenSize * 1.5f : TokenSize;
        name ??= Caption.GetUnitName(unit, owner ?? ClientData.instance.AvatarData);
        GoodsFrame face = new()
        {
            Width = size, Height = size,
            Parts = { new Explains(() => new GoodsDetails(name, "", Caption.GetUnitTitle(unit))) },
        };
        face.ShowUnit(unit, owner);
        return face;
    }

    private static Label Number(int place) => new() { Text = $"{place}", Style = Lettering.Button.At(24).In(Palette.Paper).Outlined(2.4f) };

    private static Sprite FriendSign() => new() { SpriteName = "icon." + GameState.Turn.Guest.Icon(), Width = 24, Height = 24 };

    private static Sprite LaterSign(UnitSlot slot) => new()
    {
        SpriteName = "icon.TimerSand", Width = 24, Height = 24, Touchable = true,
        Parts =
        {
            new Explains(() => new GoodsDetails(
                Caption.GetUnitName(slot), Deploy.Foe.Coming(slot.turn, slot.rec), Caption.GetUnitTitle(slot.id))),
        },
    };

    /// <summary>The sign of a goal: the arrow that marks cells to occupy in battle, or a shield for cells to defend.</summary>
    private static Widget GoalSign(QuestConditionType type)
    {
        (string sign, Color color) = type == QuestConditionType.OccupySpot
            ? ("icon.ArrowDownBold", Palette.Marigold) : ("icon.Shield", Palette.Jade);
        return new Widget
        {
            Size = Vector2.Zero,
            Children =
            {
                new Sprite { SpriteName = sign, Width = 64, Height = 64, Color = Palette.Night, Position = new Vector2(0, 18) },
                new Sprite { SpriteName = sign, Width = 48, Height = 48, Color = color, Position = new Vector2(0, 18) },
            },
        };
    }

    private static bool IsBroad(int unit) => unit >= 0 && ClientData.GetUnitData(unit)?.size >= Broad;

    private void Mark(MapPlan plan, UnitSlot slot, byte zone, Widget? token)
    {
        int reach = IsBroad(slot.id) ? 1 : 0;
        for (int x = Math.Max(0, slot.x - reach); x <= Math.Min(plan.Width - 1, slot.x + reach); x++)
        {
            for (int y = Math.Max(0, slot.y - reach); y <= Math.Min(plan.Depth - 1, slot.y + reach); y++)
                Marks[x, y] = zone;
        }
        Put(slot.x, slot.y, token);
    }

    private void Put(int x, int y, Widget? token)
    {
        if (token is null || TokenSize <= 0)
            return;
        token.Name = $"at {x} {y}";
        token.Position = PlaceOf(x, y, above: 0.1f) + new Vector2(0, token is GoodsFrame ? 6 : 0);
        Children.Add(token);
    }
}
