using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Legions;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>
/// The details of a stage: its map, enemies, goals and rewards. Arrows lead through its waves.
/// </summary>
public sealed partial class QuestInfoPage : LobbyPanel
{
    private IReadOnlyList<QuestObject> waves = [];
    private IReadOnlyList<int> party = [];
    private int area, now, level;
    private PlayerInfo? friend;

    public override string URL => "/questInfo/";

    /// <param name="place">The area.</param>
    /// <param name="stages">The stage, or all waves of a fight in waves.</param>
    /// <param name="difficulty">The difficulty, from 0.</param>
    /// <param name="team">The units of the player's team.</param>
    /// <param name="ally">The friend who lends a unit; null while none is chosen.</param>
    public void Setup(int place, IReadOnlyList<QuestObject> stages, int difficulty, IReadOnlyList<int> team, PlayerInfo? ally)
    {
        (area, waves, now, level, party, friend) = (place, stages, 0, difficulty, team, ally);
        Refresh();
    }

    private void Browse(int step)
    {
        if (now + step < 0 || now + step >= waves.Count)
            return;
        now += step;
        Refresh();
    }

    private void Refresh()
    {
        QuestObject quest = waves[now];
        stageName.Text = quest.Title;
        mapPreview.Setup(quest, party, friend);
        cqInfoObj.SetShown(waves.Count > 1);
        PreviousButtonObj.SetShown(now > 0);
        NextButtonObj.SetShown(now < waves.Count - 1);
        wave.Text = Caption.Get("Battle_waveOf", $"{now + 1}", $"{waves.Count}");
        morale.Text = now > 0 ? Caption.Get("Quest_morale", $"{quest.moraleInherit}") : Caption.Get("Quest_onePrice");
        ShowGoals(quest);
        firstRewards.Show(area, quest, level);
        foes.Records = [.. Foe.In(quest, level)];
    }

    private void ShowGoals(QuestObject quest)
    {
        goals.Object.DestroyChildren();
        List<Goal> all = [.. StageGoals.Of(quest, level)];
        if (waves.Count > 1)
            all.Add(new Goal(GoalKind.Bonus, Caption.Get("Quest_hidden")));
        for (int i = 0; i < all.Count; i++)
        {
            goals.Children.Add(new GoalRow(all[i], isFirst: i == 0 || all[i].Kind != all[i - 1].Kind, SideInside)
            {
                Name = $"goal {i}", Position = new Vector2(0, -(i + 0.5f) * GoalHeight),
            });
        }
        float end = GoalsTop - all.Count * GoalHeight, top = end - 49;
        waiting.Position = new Vector2(Side, end);
        (foes.Height, foes.Position) = (top - Foot, new Vector2(Side + 8, (top + Foot) / 2));
    }
}

/// <summary>A goal of a stage. The first of each kind also shows the kind's name.</summary>
public sealed class GoalRow : Widget
{
    private const float KindRoom = 68, Gap = 8;

    public GoalRow(Goal goal, bool isFirst, float width)
    {
        (Width, Height) = (width, 27);
        if (isFirst)
        {
            Children.Add(new Label
            {
                Caption = $"Quest_goal_{goal.Kind}", Style = Lettering.Small.In(Palette.Mist), Width = KindRoom - 8, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(-width / 2, 0),
            });
        }
        TextStyle style = Lettering.Strong.At(15);
        float gainRoom = goal.Gain == "" ? 0 : Pen.Measure(goal.Gain, style).X + Gap;
        Children.Add(new Label
        {
            Text = goal.Text, Style = style.In(Palette.Paper), Width = width - KindRoom - gainRoom,
            Align = new Vector2(0, 0.5f), Pivot = Pivot.Left, Position = new Vector2(KindRoom - width / 2, 0),
        });
        if (gainRoom > 0)
        {
            Children.Add(new Label
            {
                Text = goal.Gain, Style = style.In(Palette.Gleam), Width = gainRoom, Align = new Vector2(1, 0.5f),
                Pivot = Pivot.Right, Position = new Vector2(width / 2, 0),
            });
        }
    }
}

/// <summary>A kind of enemy: its face, its element and class, and how many there are.</summary>
public sealed class FoeRow : Widget
{
    private readonly GoodsFrame face;
    private readonly Sprite element, family;
    private readonly Label name, about, count;

    public FoeRow()
    {
        (Width, Height) = (350, 54);
        Children.Add(face = new GoodsFrame { Name = "face", Width = 46, Height = 46, Position = new Vector2(-150, 0) });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Strong.In(Palette.Paper), Width = 140, Pivot = Pivot.Left, Position = new Vector2(-118, 9),
        });
        Children.Add(about = new Label
        {
            Name = "about", Style = Lettering.Small.In(Palette.Mist), Width = 180, Pivot = Pivot.Left, Position = new Vector2(-118, -11),
        });
        Children.Add(element = new Sprite { Name = "element", Width = 28, Height = 28, Position = new Vector2(76, 0) });
        Children.Add(family = new Sprite { Name = "class", Width = 32, Height = 32, Position = new Vector2(110, 0) });
        Children.Add(count = new Label
        {
            Name = "count", Style = Lettering.Number.In(Palette.Gleam), Pivot = Pivot.Right, Position = new Vector2(164, 0),
        });
    }

    public void Show(Foe foe)
    {
        UnitDataObject? row = ClientData.GetUnitData(foe.UnitID);
        face.ShowGoods(Goods.Unit(foe.UnitID));
        (name.Text, count.Text) = (foe.Name, $"x{foe.Count}");
        about.Text = $"{foe.LevelText}   {foe.About}";
        element.SpriteName = $"element.{row?.element ?? 0}";
        int cluster = row?.GetCluster() ?? 1;
        family.SpriteName = Array.IndexOf(WarSigns.Clusters, cluster) >= 0
            ? "icon." + WarSigns.OfTroops(cluster) : $"class.{Math.Max(1, cluster)}";
    }
}
