namespace Vellmarch.Client.Lobby.Legions;

public sealed partial class EditCorpsTeamPanel
{
    private const float SideWidth = 372, FieldWidth = LegionPanel.SheetWidth - SideWidth - 8, Inside = TroopRow.RowWidth, Row = 96,
        FormationRow = 78, Glow = 6, FactStep = 222, FieldBorder = 34;

    private RecordList<CorpsData, TroopRow> troops = null!;
    private RecordList<LegionFormationDataObject, FormationInfomationCard> formations = null!;
    private ChoiceRow<SignChip> kinds = null!;
    private FormationField field = null!;
    private CorpsBuffStatusPanel buffs = null!;
    private Label title = null!, formationPreviewTitle = null!, formationPreviewInfo = null!;
    private ReserveLabel reserves = null!;
    private ValueRow corpsCountLabel = null!, corpsCostLabel = null!, power = null!;

    private void Build()
    {
        Size = Vector2.Zero;
        Children.Add(new PaperPanel
        {
            Name = "field", Width = FieldWidth, Position = new Vector2(LegionPanel.SheetLeft + FieldWidth / 2, 0), Touchable = true,
            Parts = { LegionPanel.Frame.Fill() },
            Children =
            {
                LegionPanel.Frame.AtTop(
                    title = new Label
                    {
                        Name = "legion", Style = Lettering.Heading.At(30), Pivot = Pivot.Left,
                        Position = new Vector2(FieldBorder - FieldWidth / 2, 268),
                    },
                    formationPreviewTitle = new Label
                    {
                        Name = "formation", Style = Lettering.Subheading, Pivot = Pivot.Right,
                        Position = new Vector2(FieldWidth / 2 - FieldBorder, 272),
                    },
                    formationPreviewInfo = new Label
                    {
                        Name = "about", Style = Lettering.Label, Pivot = Pivot.Right,
                        Position = new Vector2(FieldWidth / 2 - FieldBorder, 247),
                    },
                    new Label
                    {
                        Caption = "Legion_buffs", Style = Lettering.Label, Pivot = Pivot.Left,
                        Position = new Vector2(FieldBorder - FieldWidth / 2, 240),
                    },
                    buffs = new CorpsBuffStatusPanel
                    {
                        Name = "buffs", Width = FieldWidth - 2 * FieldBorder, Position = new Vector2(0, 196),
                    }),
                LegionPanel.Frame.Spread(
                    180, field = new FormationField
                    {
                        Name = "places", Behind = Palette.Cream, Width = FieldWidth - 56, Height = 312, Position = new Vector2(0, 14),
                    }),
                LegionPanel.Frame.AtFoot(
                    reserves = new ReserveLabel
                    {
                        Style = Lettering.Label, IconColor = Palette.Bronze, Position = new Vector2(0, LegionPanel.Frame.FootLine + 108),
                    },
                    new GlassPanel
                    {
                        Name = "sums", Width = FieldWidth - 56, Height = 46, Position = new Vector2(0, LegionPanel.Frame.FootLine + 70),
                        Children =
                        {
                            (corpsCountLabel = Sum(-1, "AccountGroup", "Legion_troops")),
                            (corpsCostLabel = Sum(0, "Bugle", "Legion_costOfMarch")),
                            (power = Sum(1, "Heart", "Legion_power")),
                        },
                    },
                    new PaperButton
                    {
                        Name = "leave", Caption = "Legion_leaveAsWas", Width = 270,
                        Position = new Vector2(-196, LegionPanel.Frame.FootLine),
                        Clicked = () => Left?.Invoke(),
                    },
                    new GoldButton
                    {
                        Name = "take over", Caption = "Legion_takeOver", Icon = "CheckBold", Width = 350,
                        Position = new Vector2(148, LegionPanel.Frame.FootLine), Clicked = Confirm,
                    }),
            },
        });
        Children.Add(new LacquerPanel
        {
            Name = "choices", Width = SideWidth, Position = new Vector2(LegionPanel.SheetRight - SideWidth / 2, 0), Touchable = true,
            Parts = { LegionPanel.Frame.Fill() },
            Children =
            {
                LegionPanel.Frame.AtTop(
                    Title("Legion_whoMarches", 280),
                    kinds = new ChoiceRow<SignChip>(
                    [
                        new SignChip { Name = "all", Sign = "icon.AllInclusive", Caption = "Legion_all" },
                        .. WarSigns.Clusters.Select(static kind => new SignChip
                        {
                            Name = $"kind {kind}", Sign = "icon." + WarSigns.OfTroops(kind), Text = Caption.GetCorpsClusterName(kind),
                        }),
                    ])
                    {
                        Name = "kinds", Position = new Vector2(-Inside / 2, 248), Chosen = _ => ListTroops(),
                    },
                    troops = new(new(Inside, Row), () => new TroopRow(Take), ShowTroops)
                    {
                        Name = "troops", Width = Inside + 18, Height = 3 * Row, Ground = Palette.Petrol, Position = new Vector2(9, 80),
                        Empty = { Caption = "Legion_noneOfThem" },
                    },
                    Title("Legion_formations", -82)),
                (formations = new(new(Inside, FormationRow), MakeFormation, ShowFormation)
                {
                    Name = "formations", Width = Inside + 18, Ground = Palette.Petrol, Position = new Vector2(9, 0),
                    Parts = { LegionPanel.Frame.Fill(406, 12) },
                }),
            },
        });
    }

    private static ValueRow Sum(int place, string icon, string caption) => new()
    {
        Name = caption, Icon = icon, Caption = caption, IsOnLacquer = true, Width = FactStep - 30,
        Position = new Vector2(place * FactStep, 0),
    };

    private static Label Title(string caption, float y) => new()
    {
        Caption = caption, Style = Lettering.Subheading.In(Palette.Gleam), Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, y),
    };

    private void ShowTroops(TroopRow row, CorpsData owned)
    {
        int here = Corps.Count(id => id == owned.id),
            elsewhere = ClientData.instance.userData?.GetUsedCorpsAmount(owned.id, editingCorpsOfLegionData.legion) ?? 0;
        row.Show(owned, here, owned.amount - elsewhere - here, TroopFaces.Most - Corps.Count);
    }

    private FormationInfomationCard MakeFormation()
    {
        // With room around it for the glow of the chosen one.
        FormationInfomationCard card = new(Inside - 2 * Glow, FormationRow - Glow);
        card.Clicked = () => Choose(formations.RecordOf(card));
        return card;
    }

    private void ShowFormation(FormationInfomationCard card, LegionFormationDataObject row)
    {
        card.Setup(row, CanUse(row));
        card.IsChosen = row.id == editingCorpsOfLegionData.formation;
    }
}
