using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Who waits in a stage, and how many of a kind.</summary>
/// <param name="From">The turn on which they come; 0 for those who are there.</param>
public readonly record struct Foe(int UnitID, int Level, int Count, int From = 0);

/// <summary>All that is known about a stage: its land, who waits there, and what wins it.</summary>
public sealed partial class QuestInfoPage : LobbyPanel
{
    public override string URL => "/questInfo/";

    /// <param name="level">The difficulty, from 0 on.</param>
    public void Setup(QuestObject quest, int level)
    {
        stageName.Text = Caption.Get(quest.name);
        mapPreview.Setup(quest);
        foes.Records =
        [
            .. (quest.enemys ?? []).GroupBy(static slot => (slot.id, Math.Max(0, slot.turn)))
                .Select(group => new Foe(group.Key.id, group.First().GetLevel(level, quest.levels), group.Count(), group.Key.Item2)),
        ];
    }
}

/// <summary>One kind of foe: its face, its element and class, and how many of it there are.</summary>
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
        face.ShowGoods("unit", foe.UnitID);
        (name.Text, count.Text) = (Caption.GetUnitName(foe.UnitID), $"x{foe.Count}");
        string level = Caption.Get("Level_short", foe.Level.ToString(CultureInfo.InvariantCulture));
        about.Text = foe.From > 1 ? $"{level}   {Caption.Get("Quest_comes", $"{foe.From}")}" : $"{level}   {Caption.GetClusterName(row?.GetCluster() ?? 0)}";
        element.SpriteName = $"element.{row?.element ?? 0}";
        family.SpriteName = $"class.{Math.Max(1, row?.GetCluster() ?? 1)}";
    }
}
