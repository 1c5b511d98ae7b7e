using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>What lies over the field: whose turn it is, who is chosen, and what that unit can do.</summary>
public sealed partial class StagePage : Panel
{
    private const string SpeedFlag = "BattleSpeedIdx";

    private static readonly int[] Speeds = [1, 2, 4];

    private readonly SceneController stage;

    public StagePage(SceneController stage)
    {
        this.stage = stage;
        Build();
        banner.Hide();
        deedPanel.Hide();
        note.Hide();
        Show(null);
        ShowKeys(null);
        ApplySpeed();
    }

    /// <summary>Tells whose turn begins.</summary>
    public IEnumerator Announce(GameState.Turn side, int number)
    {
        string name = Caption.Get(GameState.TurnCaptions[(int)side]);
        turn.Text = Caption.Get("Battle_turnOf", Number(number), Number(stage.Battle.gameState.TurnLimit), name);
        bannerText.Text = name;
        banner.Show();
        banner.Alpha = 0;
        SystemSFX.Play("SFX/Trun");
        yield return banner.FadeTo(1, 0.2f);
        yield return Wait.Seconds(0.55f);
        yield return banner.FadeTo(0, 0.2f);
        banner.Hide();
    }

    /// <summary>Tells who does what; "" when it is done.</summary>
    public void Tell(string words)
    {
        deedPanel.SetShown(words != "");
        deed.Text = words;
    }

    /// <summary>Shows a unit.</summary>
    public void Show(SeenUnit? unit)
    {
        effects.Object.DestroyChildren();
        unitPanel.SetShown(unit != null);
        if (unit is null)
            return;
        face.Texture = UnitPhoto.Of(unit.UnitID);
        unitName.Text = Caption.GetUnitName(unit.UnitID);
        unitLevel.Text = Caption.Get("Level_short", Number(unit.Lv));
        healthBar.Liquid = unit.IsFoe ? "coral" : "jade";
        healthBar.Value = (float)unit.HP / Math.Max(1, unit.MaxHP);
        health.Text = $"{Number(unit.HP)} / {Number(unit.MaxHP)}";
        foreach (var buff in unit.Buffs)
            effects.Children.Add(SignOf(buff.Buff, buff.Number));
    }

    /// <summary>Shows what the unit can do that the player leads.</summary>
    public void ShowKeys(Unit? unit)
    {
        keys.Object.DestroyChildren();
        hint.Text = Caption.Get(unit is null ? "" : GameState.ActionTipCaptions[(int)(stage.Input.Aimed?.skill switch
        {
            null => GameState.State.SelectAction,
            { IsBuffZone: true } or { skillType: Skill.Type.Summon } => GameState.State.SelectGrid,
            _ => GameState.State.SelectActionTarget,
        })]);
        if (unit is null)
            return;
        bool sings = stage.Battle.AliveTactics.UseUnit == unit;
        List<SkillKey> all = sings
            ? [new SkillKey { Name = "stop song", Icon = "MusicOff", Text = Caption.Get("ActionSongStop"), Clicked = stage.Input.StopSinging }]
            : [.. unit.Skills.Where(one => !one.skill.invisible && !unit.SkillIsBanned(one.skill)).Select((one, i) => KeyFor(unit, one, i))];
        all.Add(new SkillKey { Name = "stay", Icon = sings ? "Music" : "ShieldOutline", Text = Caption.Get(sings ? "ActionSongContinue" : "Battle_stay"), Clicked = stage.Input.Stay });
        for (int i = 0; i < all.Count; i++)
        {
            all[i].Position = new Vector2((i - (all.Count - 1) / 2f) * KeyStep + 40, 0);
            keys.Children.Add(all[i]);
        }
    }

    /// <summary>Presses one of the keys, counted from 0.</summary>
    public void PressKey(int number)
    {
        if (keys.Object.Children.ElementAtOrDefault(number)?.Get<SkillKey>() is { Enabled: true } key)
            key.Click();
    }

    protected override void OnUpdate()
    {
        endTurn.Enabled = stage.Input.IsListening;
        Note? told = Pointer.Hovered?.Get<Note>();
        note.SetShown(told != null);
        if (told != null)
            (noteTitle.Text, noteText.Text) = (told.Title, told.Text);
    }

    protected override void OnDestroyed()
    {
        Clock.Scale = 1;
        base.OnDestroyed();
    }

    private void ChangeSpeed()
    {
        ButtonSFX.Switch();
        ClientFlag.Set(SpeedFlag, (ClientFlag.Get(SpeedFlag) + 1) % Speeds.Length);
        ApplySpeed();
    }

    public void ApplySpeed()
    {
        int times = Speeds[Math.Clamp(ClientFlag.Get(SpeedFlag), 0, Speeds.Length - 1)];
        Clock.Scale = times;
        speed.Text = $"x{times}";
    }

    /// <summary>What works on the unit; several of a kind lie on one pile.</summary>
    private Sprite SignOf(int buffID, int count)
    {
        const float Size = 36;
        Sprite sign = new()
        {
            Name = $"effect {buffID}", Width = Size, Height = Size, Touchable = true, Position = new Vector2(effects.Object.Children.Count * (Size + 4), 0),
            Parts = { new Note { Title = Caption.Get($"Buff_Name_{buffID}"), Text = Caption.Get($"Buff_Info_{buffID}") } },
        };
        sign.ShowGoods("buff", Buff.GetBuff(buffID) is { iconID: >= 0 and var icon } ? icon : buffID);
        if (count > 1)
            sign.Children.Add(new Label { Text = Number(count), Style = Lettering.Strong.At(14).In(Palette.Paper).Outlined(1.5f), Position = new Vector2(12, -12) });
        return sign;
    }

    private SkillKey KeyFor(Unit unit, EquipSkill equipped, int number)
    {
        Skill skill = equipped.skill;
        string name = Caption.GetOr(skill.Name, skill.Name);
        SkillKey key = new()
        {
            Name = $"skill {number + 1}", Text = name, Uses = equipped.Num == EquipSkill.Unlimited ? "" : Number(equipped.Num),
            Element = Math.Max(0, (int)skill.Element), Rest = unit.GetSkillCDTime(skill.id), IsChosen = stage.Input.Aimed == equipped,
            Enabled = equipped.IsAvailable && unit.CanSkillCast(skill, false), Clicked = () => stage.Input.Aim(equipped),
            Parts = { new Note { Title = name, Text = Describe(unit, skill) } },
        };
        key.ShowGoods("skill", skill.id);
        return key;
    }

    private string Describe(Unit unit, Skill skill)
    {
        List<string> facts = [];
        if (skill.Range > 0)
            facts.Add(Caption.Get("Battle_skillRange", Number(skill.Range)));
        if (skill.CDTime > 0)
            facts.Add(Caption.Get("Battle_skillRest", Number(skill.CDTime)));
        if (skill.MoraleCost > 0)
            facts.Add(Caption.Get("Battle_skillMorale", Number(skill.MoraleCost), Number(stage.Battle.GetMorale(unit.Team))));
        return $"{Caption.Get($"Skill_Info_{skill.id}")}\n{string.Join("  ·  ", facts)}";
    }

    private static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);

    private void AskRetreat()
    {
        ButtonSFX.Click();
        MessageBox.instance?.Show(Caption.Get("Battle_retreat"), Caption.Get("Battle_retreatAsk"), stage.Retreat, null);
    }
}
