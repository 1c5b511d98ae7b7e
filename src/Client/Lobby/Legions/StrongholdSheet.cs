using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>
/// The state of a stronghold: its remaining strength, its spirit, the troops that fight there, and the button to attack.
/// </summary>
public sealed class StrongholdSheet : PaperPanel
{
    internal const int MostSpirit = QuestStatus.MostMorale;

    private const float Inside = 320, BarWidth = 158, ForceHeight = 54;

    private readonly Ribbon stageStatusLabel;
    private readonly Label stageNameLabel, stageClearEffectLabel;
    private readonly GlassBar stageHPProgressBar, stageMoraleProgressBar;
    private readonly Widget stageMoraleObject;
    private readonly RecordList<WarForce, ForceRow> forces;
    private readonly CostTag cost;
    private readonly TealButton BattleFieldDetail;
    private readonly GoldButton GoBattle;
    private QuestObject? shown;

    public StrongholdSheet()
    {
        Touchable = true;
        Parts.Add(LegionPanel.Frame.Fill());
        Children.Add(LegionPanel.Frame.AtTop(
            stageStatusLabel = new Ribbon { Name = "state", Height = 32, Position = new Vector2(0, 302) },
            stageNameLabel = new Label
            {
                Name = "stronghold", Style = Lettering.Heading.At(28), Width = Inside, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(0, 262),
            },
            Fact("Wall", "LegionWar_breaks", 226),
            stageHPProgressBar = new GlassBar
            {
                Name = "breaks", Liquid = Liquid.Coral, Width = BarWidth, Height = 18, Position = BarAt(226),
            },
            stageMoraleObject = new Widget
            {
                Name = "spirit", Size = Vector2.Zero,
                Children =
                {
                    Fact("Fire", "LegionWar_spirit", 196),
                    (stageMoraleProgressBar = new GlassBar
                    {
                        Name = "bar", Liquid = Liquid.Sky, Width = BarWidth, Height = 18, Position = BarAt(196),
                    }),
                },
            },
            stageClearEffectLabel = new Label
            {
                Name = "when it falls", Style = Lettering.Body.At(16), Width = Inside, Height = 70, Wraps = true,
                Align = new Vector2(0, 0.5f),
                Position = new Vector2(0, 138),
            },
            new Rule { Width = Inside, Position = new Vector2(0, 92) },
            new Label
            {
                Caption = "LegionWar_forces", Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 66),
            }));
        Children.Add(forces = new(new(Inside, ForceHeight), static () => new ForceRow(), static (row, force) => row.Show(force))
        {
            Name = "forces", Width = Inside + 18, Ground = Palette.Cream, Position = new Vector2(9, 0),
            Parts = { LegionPanel.Frame.Fill(260, 148) },
            Empty = { Caption = "LegionWar_nobody", Style = Lettering.Label },
        });
        Children.Add(LegionPanel.Frame.AtFoot(
            cost = new CostTag { Name = "cost", Width = Inside, Height = 46, Position = new Vector2(0, LegionPanel.Frame.FootLine + 64) },
            BattleFieldDetail = new TealButton
            {
                Name = "field", Icon = "Map", Width = 74, Position = new Vector2(-123, LegionPanel.Frame.FootLine),
                Clicked = () => Looking?.Invoke(),
            },
            GoBattle = new GoldButton
            {
                Name = "march", Caption = "LegionWar_march", Icon = "SwordCross", Width = 240,
                Position = new Vector2(42, LegionPanel.Frame.FootLine), Clicked = () => Marching?.Invoke(),
            }));
    }

    /// <summary>Called when the player wants to attack.</summary>
    public Action? Marching { get; init; }

    /// <summary>Called when the player wants to see the place.</summary>
    public Action? Looking { get; init; }

    /// <param name="status">The state of the stronghold; null for one that no player has reached yet.</param>
    /// <param name="legion">The legion that would march there.</param>
    public void Show(QuestObject quest, int area, QuestStatus? status, CorpsOfLegionData? legion)
    {
        int left = status?.breakCount ?? quest.maxBreakCount;
        bool isFought = status is not null && left > 0;
        stageStatusLabel.Caption = status is null ? "LegionWar_StageStatus_Unopened"
            : isFought ? "LegionWar_StageStatus_InBattle"
            : "LegionWar_StageStatus_Clear";
        stageStatusLabel.IsGold = status is not null && !isFought;
        stageNameLabel.Text = Caption.GetQuestName(quest.id, area);
        Fill(stageHPProgressBar, left, quest.maxBreakCount);
        stageMoraleObject.SetShown(isFought && ClientData.GetConstValue(ConstDesignTable.ConstID.LegionEnableMorale) != -1);
        ShowSpirit(quest.id);
        stageClearEffectLabel.Text = Caption.GetQuestInhibit(quest.id, area);
        if (shown == quest)
            forces.InPlace(ListForces);
        else
            ListForces();
        shown = quest;
        bool canMarch = isFought && legion is not null && Marches.WhyNotOn(legion) == "";
        cost.SetShown(canMarch);
        if (canMarch)
            cost.Show(Goods.Item(LegionPanel.CostItem, Marches.PriceOf(quest, legion!)));
        GoBattle.Enabled = canMarch;
        GoBattle.Caption = isFought && !canMarch ? "Legion_beaten" : "LegionWar_march";
        BattleFieldDetail.Enabled = status is not null;

        void ListForces() => forces.Records = isFought ? status!.forceList ?? [] : [];
    }

    public void ShowSpirit(int stronghold) => Fill(stageMoraleProgressBar, SpiritAt(stronghold), MostSpirit);

    /// <summary>The spirit at a stronghold, to which all players contribute.</summary>
    internal static int SpiritAt(int stronghold) =>
        ClientData.Legion.warStatus?.GetQuestStatus(stronghold)?.GetMorale(ClientData.ServerClock.Now) ?? 0;

    internal static void Fill(GlassBar bar, int has, int most) =>
        (bar.Value, bar.Text) = (has / (float)Math.Max(1, most), $"{Written(has)} / {Written(most)}");

    private static IconLabel Fact(string icon, string caption, float y) => new()
    {
        Icon = icon, Caption = caption, Style = Lettering.Label, IconColor = Palette.Bronze, Pivot = Pivot.Left,
        Position = new Vector2(-Inside / 2, y),
    };

    private static Vector2 BarAt(float y) => new((Inside - BarWidth) / 2, y);

    /// <summary>Another player's troops at the stronghold.</summary>
    private sealed class ForceRow : Widget
    {
        private WarForce force = new();

        public ForceRow() => (Width, Height) = (Inside, ForceHeight - 4);

        public void Show(WarForce other)
        {
            force = other;
            Repaint();
        }

        protected override void Paint(Pen pen)
        {
            string health = Written(force.troops?.Sum(static troops => troops.corpsHP?.Sum() ?? 0) ?? 0);
            float end = 24 + Pen.Measure(health, Lettering.Number.At(17)).X;
            Box words = Box.Inset(12, 0).SkipRight(end + 4);
            pen.Sprite("well.paper", Box);
            pen.Text(force.name ?? "", words.Move(0, string.IsNullOrEmpty(force.guildName) ? 0 : 11), Lettering.Strong.At(15));
            pen.Text(force.guildName ?? "", words.Move(0, -11), Lettering.Small);
            pen.Text(health, Box.Inset(12, 0), Lettering.Number.At(17), 1);
            pen.Icon("Heart", new Vector2(Box.Right - end, Box.Center.Y), 17, Palette.Coral);
        }
    }
}
