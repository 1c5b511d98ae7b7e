using Vellmarch.Shared;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A building of the war that all players build together.</summary>
public sealed class FacilitySheet : PaperPanel
{
    private const float Inside = 320;

    private readonly Flare flare;
    private readonly Ribbon level;
    private readonly Sprite sign;
    private readonly Label facilityNameLabel, facilityEffectLabel;
    private readonly GlassBar facilityProgressBar;
    private readonly Label material;
    private readonly GoldButton FacilityUpgrade;

    public FacilitySheet()
    {
        Touchable = true;
        Parts.Add(LegionPanel.Frame.Fill());
        Children.Add(LegionPanel.Frame.Spread(
            150,
            level = new Ribbon { Name = "level", IsGold = true, Height = 32, Position = new Vector2(0, 302) },
            facilityNameLabel = new Label
            {
                Name = "building", Style = Lettering.Heading.At(28), Width = Inside, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(0, 262),
            },
            flare = new Flare { Name = "flare", Width = 360, Height = 360, Position = new Vector2(0, 158) },
            new Sprite
            {
                Name = "ground", SpriteName = "block.meadow", Width = 184, Height = 124, Position = new Vector2(0, 158),
                Children =
                {
                    (sign = new Sprite { Name = "sign", Width = 100, Height = 100, Color = Palette.Paper, Position = new Vector2(0, 32) }),
                },
            },
            facilityEffectLabel = new Label
            {
                Name = "effect", Style = Lettering.Body, Width = Inside, Height = 80, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(0, 44),
            },
            new Rule { Width = Inside, Position = new Vector2(0, -8) },
            new Label
            {
                Caption = "LegionWar_nextLevel", Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, -36),
            },
            facilityProgressBar = new GlassBar
            {
                Name = "progress", Liquid = Liquid.Gold, Width = Inside, Height = 20, Position = new Vector2(0, -66),
            }));
        flare.Hide();
        Children.Add(LegionPanel.Frame.AtFoot(
            material = new Label { Name = "material", Style = Lettering.Label, Position = new Vector2(0, LegionPanel.Frame.FootLine + 52) },
            FacilityUpgrade = new GoldButton
            {
                Name = "bring", Caption = "LegionWar_bring", Icon = "HandCoin", Width = Inside,
                Position = new Vector2(0, LegionPanel.Frame.FootLine), Clicked = () => Bringing?.Invoke(),
            }));
    }

    /// <summary>Called when the player wants to bring materials.</summary>
    public Action? Bringing { get; init; }

    /// <summary>Marks materials that have arrived, or a new level.</summary>
    public void Cheer(bool isBuilt) => flare.Flash(isBuilt ? Palette.Marigold : Palette.Gleam);

    public void Show(LegionBuildingStatus status, string icon)
    {
        if (ClientData.GetLegionBuildingData(status.building_id, status.lv) is not { } row)
            return;
        bool grows = ClientData.GetLegionBuildingData(status.building_id, status.lv + 1) is not null;
        string words = string.IsNullOrEmpty(row.lvDisplay) ? Caption.Get("Level_short") : row.lvDisplay;
        (level.Text, facilityNameLabel.Text) = (Blanks.Fill(words, $"{status.lv}"), Caption.Get(row.name));
        (sign.SpriteName, facilityEffectLabel.Text) =
            ("icon." + icon, Caption.GetLegionBuildingInfo(row));
        StrongholdSheet.Fill(facilityProgressBar, status.resourceAmount, row.Material1_num);
        if (!grows)
            (facilityProgressBar.Value, facilityProgressBar.Text) = (1, Caption.Get("LegionWar_highest"));
        material.SetShown(grows);
        FacilityUpgrade.SetShown(grows);
        material.Text = Caption.Get(
            "LegionWar_missing", Goods.Item(row.Material1).Name,
            Written(Math.Max(0, row.Material1_num - status.resourceAmount)));
    }
}
