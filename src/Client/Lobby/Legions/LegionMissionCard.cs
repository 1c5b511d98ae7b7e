using System.Globalization;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A fight: the enemies, their strength and formation, and the button to start.</summary>
public sealed class LegionMissionCard : Slip
{
    private const float Key = 168, Strength = 208;

    private readonly PortraitCard missionIcon;
    private readonly GoldButton fight;
    private readonly Label nameLabel, infoLabel;
    private readonly IconLabel powerLabel, formation;
    private readonly TroopFaces corpsSprites;

    public LegionMissionCard(float width)
    {
        (Width, Height, Reacts) = (width, 122, false);
        float words = 124 - width / 2, end = width / 2 - Strength;
        Children.Add(missionIcon = new PortraitCard
        {
            Name = "who", Width = 88, Height = 90, Touchable = false, Position = new Vector2(62 - width / 2, 0),
        });
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Heading.At(24), ReadsMarks = false, Pivot = Pivot.Left, Position = new Vector2(words, 36),
        });
        Children.Add(infoLabel = new Label
        {
            Name = "about", Style = Lettering.Label, Width = 560, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
            Position = new Vector2(words, 10),
        });
        Children.Add(corpsSprites = new TroopFaces(36) { Name = "troops", Position = new Vector2(words, -27) });
        Children.Add(powerLabel = new IconLabel
        {
            Name = "power", Icon = "Heart", IconColor = Palette.Coral, Style = Lettering.Heading, Pivot = Pivot.Right,
            Position = new Vector2(end, 14),
        });
        Children.Add(formation = new IconLabel
        {
            Name = "formation", Icon = "ViewGrid", IconColor = Palette.Bronze, Style = Lettering.Label, Pivot = Pivot.Right,
            Position = new Vector2(end, -20),
        });
        Children.Add(fight = new GoldButton
        {
            Caption = "Legion_fight", Icon = "SwordCross", Width = Key, Height = 66,
            Position = new Vector2(width / 2 - Key / 2 - 18, 10), Clicked = () => Fight?.Invoke(),
        });
        Children.Add(new Label
        {
            Name = "price", Text = Caption.Get("Legion_marchPoints", $"{LegionOrders.PointsOfMarch}"), Style = Lettering.Small,
            Position = new Vector2(width / 2 - Key / 2 - 18, -40),
        });
    }

    /// <summary>Called when the player wants to fight.</summary>
    public Action? Fight { get; set; }

    public void Setup(LegionMissionDataObject mission)
    {
        bool isDrill = mission.type == LegionMissionType.Drill;
        fight.Name = $"fight {(isDrill ? mission.enemyAvatarData?.UID : $"{mission.id}")}";
        if (int.TryParse(mission.imgID, NumberStyles.None, CultureInfo.InvariantCulture, out int unit))
            missionIcon.ShowFace(unit, owner: null);
        else if (mission.enemyAvatarData is { } opponent)
            missionIcon.ShowFigure(opponent);
        nameLabel.Text = isDrill ? mission.enemyAvatarData?.name ?? "" : Caption.GetLegionMissionName(mission.id);
        infoLabel.Text = isDrill ? mission.enemyAvatarData?.guildName ?? "" : Caption.GetLegionMissionInfo(mission.id);
        QuestObject? stage = QuestObject.GetQuestObject(mission.questID, mission.areaID);
        CorpsOfLegionData? troops = mission.corpsOfLegion;
        int power = mission.power >= 0 ? mission.power : UserDataObject.GetHPOfCorpsOfLegion(troops, isMaxHP: true, mission.corpsData);
        powerLabel.Text = Written(power);
        formation.Text = Caption.GetLegionFormationName(troops?.formation ?? stage?.enemyLegionFormation ?? -1);
        formation.SetShown(formation.Text != "");
        if (troops is not null)
            corpsSprites.Show(troops, isRested: true);
        else
            corpsSprites.Show([.. (stage?.enemys ?? []).Select(static slot => slot.id)]);
    }
}
