using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A kind of troops: their abilities, their number, and the price of the next one.</summary>
public sealed class CorpsInfomationCard : PaperPanel
{
    public const float CardWidth = 262, CardHeight = 560;

    private const float Inside = 226, PictureHeight = 172, RowHeight = 28;
    private const int Values = 3;

    private readonly Flare flare;
    private readonly MyUnitSprite picture;
    private readonly Label nameLabel, clusterLabel, amountLabel, costLabel, hireCount, levelText, hint;
    private readonly ValueRow[] values = new ValueRow[Values];
    private readonly GlassBar[] valueBars = new GlassBar[Values];
    private readonly PriceButton hireButton, upgradeButton;
    private readonly Widget owned, locked, conditions, level;
    private readonly GoldButton unlockButton;
    private readonly RoundButton skillDetailButton;
    private CorpsDataObject? corpsDataObject;
    private CorpsData? corpsData;

    public CorpsInfomationCard()
    {
        (Width, Height) = (CardWidth, CardHeight);
        for (int i = 0; i < Values; i++)
        {
            float y = 10 - i * RowHeight;
            values[i] = new ValueRow
            {
                Icon = Abilities.Basic[i].Icon, Text = Caption.GetUnitProp((int)Abilities.Basic[i].Value), Width = Inside,
                Height = RowHeight, IsStriped = i % 2 == 0, Position = new Vector2(0, y),
            };
            valueBars[i] = new GlassBar
            {
                // The values of grown troops have four digits.
                Name = $"value {i + 1}", Liquid = Liquid.Gold, Width = 24, Height = 10, Position = new Vector2(26, y),
            };
        }
        Children.Add(new Panel
        {
            Name = "picture", Clips = true, Width = Inside, Height = PictureHeight, Position = new Vector2(0, 176),
            Children =
            {
                new Sprite { SpriteName = "card.ground.3", Width = Inside, Height = PictureHeight },
                (flare = new Flare { Name = "flare", Width = 300, Height = 300 }),
                (picture = new MyUnitSprite { Name = "figure", Scale = 0.4f, Position = new Vector2(0, -46) }),
            },
        });
        flare.Hide();
        Children.Add(level = new Sprite
        {
            Name = "level", SpriteName = "badge.level", Width = 64, Height = 28, Position = new Vector2(Inside / 2 - 34, 246),
            Children = { (levelText = new Label { Style = Lettering.Strong.At(15).In(Palette.Gleam) }) },
        });
        Children.Add(skillDetailButton = new RoundButton
        {
            Name = "skill", Icon = "StarFourPoints", Diameter = 40, Position = new Vector2(26 - Inside / 2, 240),
            Parts = { new Explains(() => GoodsDetails.InFull(Goods.Skill(corpsDataObject?.extraSkill ?? -1))) },
        });
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Heading.At(26), Width = Inside, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 68),
        });
        Children.Add(clusterLabel = new Label
        {
            Name = "kind", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 40),
        });
        Children.Add(costLabel = new IconLabel
        {
            Name = "cost", Icon = "Bugle", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(Inside / 2, 40),
        });
        Children.Add([.. values, .. valueBars]);
        Children.Add(owned = new Widget
        {
            Name = "owned", Size = Vector2.Zero,
            Children =
            {
                (amountLabel = new Label
                {
                    Name = "amount", Style = Lettering.Number, Width = 114, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(-Inside / 2, -88),
                }),
                (hireCount = new Label
                {
                    Name = "hired today", Style = Lettering.Small, Width = 106, Align = new Vector2(1, 0.5f), Pivot = Pivot.Right,
                    Position = new Vector2(Inside / 2, -88),
                }),
                (hireButton = new PriceButton
                {
                    Width = Inside, Height = 62, Position = new Vector2(0, -140),
                    Clicked = () => TroopWork.Hire(corpsData!, Cheer),
                }),
                (upgradeButton = new PriceButton
                {
                    Caption = "Legion_CorpsUpgrade", Enamel = Enamel.Teal, Width = Inside, Height = 56, Position = new Vector2(0, -212),
                    Clicked = () => TroopWork.Train(corpsData!, Cheer),
                }),
            },
        });
        Children.Add(locked = new Widget
        {
            Name = "locked", Size = Vector2.Zero,
            Children =
            {
                new Sprite { SpriteName = "icon.Lock", Width = 70, Height = 70, Color = Palette.Gleam, Position = new Vector2(0, 176) },
                (hint = new Label
                {
                    Name = "hint", Style = Lettering.Strong, Width = Inside, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
                    Position = new Vector2(-Inside / 2, -88),
                }),
                (conditions = new Widget { Name = "conditions", Size = Vector2.Zero, Position = new Vector2(0, -118) }),
                (unlockButton = new GoldButton
                {
                    Caption = "Legion_CorpsUnlock", Width = Inside, Height = 62, Position = new Vector2(0, -208),
                    Clicked = () => TroopWork.Unlock(corpsDataObject!, Cheer),
                }),
            },
        });
    }

    /// <param name="troops">The player's troops of this kind; null for a kind that is not unlocked yet.</param>
    public void Setup(CorpsDataObject row, CorpsData? troops)
    {
        if (ClientData.GetUnitData(row.unitID) is not { } kind)
            return;
        (corpsDataObject, corpsData, Name) = (row, troops, $"troops {row.id}");
        (hireButton.Name, upgradeButton.Name, unlockButton.Name) = ($"hire {row.id}", $"train {row.id}", $"unlock {row.id}");
        skillDetailButton.SetShown(row.extraSkill >= 0);
        picture.Setup(row.unitID, isImgID: false);
        picture.Brightness = troops is null ? 0.35f : 1;
        (nameLabel.Text, levelText.Text) = (Caption.GetCorpsName(row.id), Caption.Get("Level_short", $"{row.level}"));
        (clusterLabel.Text, costLabel.Text) =
            (Caption.GetCorpsClusterName(kind.GetCluster()), Caption.Get("Legion_CorpsCost", $"{row.cost}"));
        ShowValue(0, UnitNumericalData.GetValue(kind.maxHP, kind.curveHP, row.level), ConstID.CorpsMAX_HP);
        ShowValue(1, UnitNumericalData.GetValue(kind.maxAtk, kind.curveAtk, row.level), ConstID.CorpsMAX_ATK);
        ShowValue(2, UnitNumericalData.GetValue(kind.maxDef, kind.curveDef, row.level), ConstID.CorpsMAX_DEF);
        foreach (Widget part in (Widget[])[owned, level])
            part.SetShown(troops is not null);
        locked.SetShown(troops is null);
        if (troops is null)
            ShowConditions(row);
        else
            ShowPrices(row, troops);
    }

    /// <param name="most">The value of the strongest troops, which fills the bar.</param>
    private void ShowValue(int place, int value, ConstID most)
    {
        values[place].Value = Written(value);
        valueBars[place].Value = value / (float)Math.Max(1, ClientData.GetConstValue(most));
    }

    private void Cheer()
    {
        ButtonSFX.Ok();
        flare.Flash(Palette.Gleam);
    }

    private void ShowPrices(CorpsDataObject row, CorpsData troops)
    {
        int most = ClientData.GetConstValue(ConstID.CorpHireDailyLimit);
        amountLabel.Text = Caption.Get("Legion_CorpsCount", $"{troops.amount}");
        hireCount.Text = Caption.Get("Legion_hiredToday", $"{troops.hireTimes}", $"{most}");
        hireButton.Enabled = troops.hireTimes < most;
        hireButton.Caption = hireButton.Enabled ? "Legion_CorpsHire" : "Legion_hireTomorrow";
        hireButton.Price = hireButton.Enabled && row.GetHireCost(troops.hireTimes) is { type: not null } hire ? hire.Goods : null;
        upgradeButton.SetShown(ClientData.GetCorpsData(row.id, row.level + 1) is not null);
        upgradeButton.Price = row.upgrade is { amount: > 0, type: not null } next ? next.Goods : null;
    }

    private void ShowConditions(CorpsDataObject row)
    {
        conditions.Object.DestroyChildren();
        int lines = 0;
        bool conditionsMet = true;
        foreach ((int id, int wanted) in LegionOrders.Conditions(row))
            Add(
                Caption.Get("Legion_CorpsUnlockByLevelSub", Caption.GetCorpsName(id), $"{wanted}"),
                ClientData.instance.userData?.GetCorpsData(id)?.level >= wanted);
        if (row.unlockItem is { amount: > 0, type: not null } unlocking)
        {
            Goods price = unlocking.Goods;
            string name = price.Name;
            Add(
                Caption.Get(
                    "Legion_CorpsUnlockByItemSub",
                    price.Amount > 1 ? Caption.Get("Legion_CorpsUnlockByItemSub2", name, Written(price.Amount)) : name),
                price.IsHeld);
        }
        hint.Caption = lines > 0 ? "Legion_CorpsUnlockHint" : "Legion_CorpsUnlockFree";
        bool isReady = LegionOrders.IsReady(row, ClientData.instance.userData?.corpsData ?? []);
        (unlockButton.Enabled, unlockButton.Invites) = (isReady, isReady && conditionsMet);
        unlockButton.Enamel = conditionsMet ? Enamel.Gold : Enamel.Teal;

        void Add(string text, bool isMet)
        {
            conditionsMet &= isMet;
            conditions.Children.Add(new ConditionRow
            {
                Width = Inside, Met = isMet ? Met.Yes : Met.No, Text = text, Position = new Vector2(0, -30 * lines++),
            });
        }
    }
}
