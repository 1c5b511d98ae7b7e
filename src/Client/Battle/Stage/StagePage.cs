using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Rules;
using Vellmarch.Client.Data;
using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>What lies over the field: whose turn it is, who is chosen, and what that unit can do.</summary>
public sealed class StagePage : Panel
{
    private const float KeyStep = 116;

    private readonly SceneController stage;
    private readonly Label turn, goal, unitName, unitLevel, health, hint, bannerText;
    private readonly GlassBar healthBar;
    private readonly Picture face;
    private readonly Panel unitPanel, banner;
    private readonly Widget keys, effects;

    public StagePage(SceneController stage)
    {
        this.stage = stage;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new GlassPanel
        {
            Name = "state", Width = 330, Height = 66, Pivot = Pivot.TopLeft, Parts = { new Anchor { Left = new Edge(0, 16), Top = new Edge(1, -14) } },
            Children =
            {
                (turn = new Label { Style = Lettering.Subheading.In(Palette.Gleam), Width = 300, Align = new Vector2(0, 0.5f), Position = new Vector2(165, -20) }),
                (goal = new Label { Style = Lettering.Label.In(Palette.Mist), Width = 300, Align = new Vector2(0, 0.5f), Position = new Vector2(165, -46) }),
            },
        });
        Children.Add(new CoralButton { Name = "retreat", Caption = "Battle_retreat", Width = 130, Height = 42, Clicked = AskRetreat, Parts = { new Anchor { Right = new Edge(1, -16), Top = new Edge(1, -14) } } });
        if (ClientData.instance.stageCache?.auto == true)
            Children.Add(AutoSwitch());
        Children.Add(new GoldButton { Name = "end turn", Caption = "Battle_endTurn", Width = 170, Height = 58, Clicked = stage.EndTurn, Parts = { new Anchor { Right = new Edge(1, -16), Bottom = new Edge(0, 16) } } });
        Children.Add(unitPanel = new GlassPanel
        {
            Name = "unit", Width = 330, Height = 104, Pivot = Pivot.BottomLeft, Parts = { new Anchor { Left = new Edge(0, 16), Bottom = new Edge(0, 16) } },
            Children =
            {
                (face = new Picture { Width = 86, Height = 92, Fit = PictureFit.Cover, Position = new Vector2(52, 52) }),
                (unitName = new Label { Style = Lettering.Button.At(21).In(Palette.Paper), Width = 150, Align = new Vector2(0, 0.5f), Position = new Vector2(182, 78) }),
                (unitLevel = new Label { Style = Lettering.Strong.In(Palette.Brass), Pivot = Pivot.Right, Position = new Vector2(314, 78) }),
                (healthBar = new GlassBar { Width = 208, Height = 14, Position = new Vector2(210, 50) }),
                (health = new Label { Style = Lettering.Label.In(Palette.Paper), Width = 208, Align = new Vector2(0, 0.5f), Position = new Vector2(210, 26) }),
            },
        });
        Children.Add(effects = new Widget { Name = "effects", Width = 0, Height = 0, Parts = { new Anchor { Left = new Edge(0, 36), Bottom = new Edge(0, 140) } } });
        Children.Add(keys = new Widget { Name = "skills", Height = 0, Parts = { new Anchor { Bottom = new Edge(0, 72) } } });
        Children.Add(hint = new Label { Name = "hint", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = 520, Parts = { new Anchor { Bottom = new Edge(0, 140) } } });
        Children.Add(banner = new GlassPanel { Name = "banner", Width = 560, Height = 92, Position = new Vector2(0, 60), Children = { (bannerText = new Label { Style = Lettering.PageTitle.At(42) }) } });
        banner.Hide();
        Show(null);
    }

    /// <summary>Tells whose turn begins.</summary>
    public IEnumerator Announce(GameState.Turn side)
    {
        turn.Text = Caption.Get("Battle_turn", stage.gameState.ShownTurn.ToString(CultureInfo.InvariantCulture), stage.gameState.TurnLimit.ToString(CultureInfo.InvariantCulture));
        goal.Text = Caption.Get(QuestPassData.Quest?.name);
        bannerText.Text = Caption.Get(GameState.TurnCaptions[(int)side]);
        banner.Show();
        banner.Alpha = 0;
        yield return banner.FadeTo(1, 0.2f);
        yield return Wait.Seconds(0.55f);
        yield return banner.FadeTo(0, 0.2f);
        banner.Hide();
    }

    /// <summary>A word of advice over the skills.</summary>
    public void Hint(string caption, params ReadOnlySpan<string?> values) => hint.Text = Caption.Get(caption, values);

    /// <summary>Shows a unit, and what it can do if the player leads it.</summary>
    public void Show(Unit? unit)
    {
        keys.Object.DestroyChildren();
        effects.Object.DestroyChildren();
        unitPanel.SetShown(unit != null);
        hint.Text = unit is null ? "" : Caption.Get(stage.Aimed is null ? "BattleChooseActionDesc" : "BattleTargetUnitDesc");
        if (unit is null)
            return;
        face.Texture = UnitPhoto.Of(unit.UnitID);
        unitName.Text = Caption.GetUnitName(unit.UnitID);
        unitLevel.Text = Caption.Get("Level_short", unit.Lv.ToString(CultureInfo.InvariantCulture));
        healthBar.Value = (float)unit.HP / Math.Max(1, unit.MaxHP);
        health.Text = string.Create(CultureInfo.InvariantCulture, $"{unit.HP} / {unit.MaxHP}");
        foreach (IGrouping<int, EquippedBuff> stack in unit.buffs.GroupBy(static buff => buff.id))
            effects.Children.Add(SignOf(stack.Key, stack.Count()));
        if (unit != stage.Chosen)
            return;
        EquipSkill[] skills = [.. unit.Skills.Where(one => !one.skill.invisible && !unit.SkillIsBanned(one.skill))];
        for (int i = 0; i < skills.Length; i++)
            keys.Children.Add(KeyFor(unit, skills[i], i, skills.Length + 1));
        keys.Children.Add(new SkillKey { Name = "stay", Icon = "ShieldOutline", Text = Caption.Get("Battle_stay"), Position = new Vector2(X(skills.Length, skills.Length + 1), 0), Clicked = stage.Stay });
    }

    /// <summary>The last word of a battle.</summary>
    public void ShowEnd(bool won, string text, Action goOn)
    {
        if (won)
            SystemSFX.Play("SFX/System/ok");
        PaperPanel sheet = new()
        {
            Name = "result", Width = 560, Height = 400,
            Children =
            {
                new Label { Name = "outcome", Caption = won ? "Battle_won" : "Battle_lost", Style = Lettering.Heading.At(36), Position = new Vector2(0, 140) },
                new Rule { Width = 380, Position = new Vector2(0, 108) },
                new Label { Name = "gains", Text = text == "" ? Caption.Get("Battle_lostHint") : text, Style = Lettering.Body.At(19), Width = 460, Height = 170, Wraps = true, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 10) },
                new GoldButton { Name = "go home", Caption = "Battle_goHome", Width = 260, Position = new Vector2(0, -140), Clicked = goOn },
            },
        };
        Children.Add(new Panel { OnTop = true, Depth = 50, Width = Width, Height = Height, Children = { new Shade { Darkness = 0.5f }, sheet } });
        sheet.PopIn();
    }

    private GlassPanel AutoSwitch() => new()
    {
        Name = "auto play", Width = 170, Height = 42, Pivot = Pivot.TopRight, Parts = { new Anchor { Right = new Edge(1, -156), Top = new Edge(1, -14) } },
        Children =
        {
            new Label { Caption = "Battle_auto", Style = Lettering.Label.In(Palette.Paper), Width = 90, Align = new Vector2(0, 0.5f), Position = new Vector2(-112, -21) },
            new Switch { Name = "auto", Position = new Vector2(-38, -21), Changed = on => stage.IsAuto = on },
        },
    };

    /// <summary>What works on the unit; several of a kind lie on one pile.</summary>
    private Sprite SignOf(int buffID, int count)
    {
        const float Size = 36;
        Sprite sign = new() { Name = $"effect {buffID}", Width = Size, Height = Size, Position = new Vector2(effects.Object.Children.Count * (Size + 4), 0) };
        sign.ShowGoods("buff", Buff.GetBuff(buffID) is { iconID: >= 0 and var icon } ? icon : buffID);
        if (count > 1)
            sign.Children.Add(new Label { Text = count.ToString(CultureInfo.InvariantCulture), Style = Lettering.Strong.At(14).In(Palette.Paper).Outlined(1.5f), Position = new Vector2(12, -12) });
        return sign;
    }

    private SkillKey KeyFor(Unit unit, EquipSkill equipped, int number, int count)
    {
        SkillKey key = MakeKey(unit, equipped, number, count);
        key.ShowGoods("skill", equipped.skill.id);
        return key;
    }

    private SkillKey MakeKey(Unit unit, EquipSkill equipped, int number, int count) => new()
    {
        Name = $"skill {number + 1}",
        Text = Caption.Get(equipped.skill.Name) is { Length: > 0 } name ? name : equipped.skill.Name,
        Uses = equipped.Num == EquipSkill.Unlimited ? "" : equipped.Num.ToString(CultureInfo.InvariantCulture),
        Element = Math.Max(0, (int)equipped.skill.Element), Rest = unit.GetSkillCDTime(equipped.skill.id), IsChosen = stage.Aimed == equipped,
        Enabled = equipped.IsAvailable && unit.CanSkillCast(equipped.skill, false), Position = new Vector2(X(number, count), 0), Clicked = () => stage.Aim(equipped),
    };

    private static float X(int number, int count) => (number - (count - 1) / 2f) * KeyStep + 40;

    private void AskRetreat()
    {
        ButtonSFX.Click();
        MessageBox.instance?.Show(Caption.Get("Battle_retreat"), Caption.Get("Battle_retreatAsk"), stage.Retreat, null);
    }
}
