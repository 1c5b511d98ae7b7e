using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;
using States = Vellmarch.Client.Battle.Stage.StageInputHandler.StageInputStates;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The keys for the selected unit's actions, and why some cannot be used now.</summary>
public sealed partial class OrderHud
{
    private const string HeadingColor = "FFC95C";

    private Unit? lastActor;

    /// <summary>The key that was last pressed on the keyboard, and what was chosen then; its note is shown until that changes.</summary>
    private (string Key, (Unit?, EquipSkill?, bool, Point?) Choice) pressed = ("", default);

    /// <summary>Shows the actions of the selected unit.</summary>
    public void ShowActions()
    {
        hasNews = true;
        Unit? unit = stage.Input.IsOnTheWay || (stage.Input.IsListening && stage.Input.IsCommanded) ? stage.Input.FocusedUnit : null;
        Actions.Show(unit is null ? [] : KeysFor(unit));
        if (unit != lastActor)
            Actions.Rise();
        lastActor = unit;
        ShowGift(unit);
        ShowForm(unit);
        Gift.Position = Gift.Position with { Y = Form.IsShown() ? HighGift : LowGift };
        // Only one key is gold: what is aimed comes before the end of the turn.
        EndTurn.Enamel = stage.Input is { State: States.ConfirmTargetState, IsTargetKept: true } ? Enamel.Teal : Enamel.Gold;
    }

    protected override Tooltip? NoteOfPressed =>
        Actions.Object.Children.Append(Gift.Object).Append(Form.Object).FirstOrDefault(key => key.Name == pressed.Key)?.Get<Tooltip>();

    private (Unit?, EquipSkill?, bool, Point?) Choice =>
        (stage.Input.FocusedUnit, stage.Input.CurrentSkill, stage.Input.IsTargetKept, stage.Lookout.PointedAt);

    /// <summary>One of the keys for the unit's actions, counted from 0; null if it has fewer.</summary>
    public Button? KeyOf(int number) => Actions.Object.Children.ElementAtOrDefault(number)?.Get<Button>();

    /// <summary>Presses a key. One that waits for a target then explains itself, and one that cannot be used says why.</summary>
    public void PressKey(Button key)
    {
        if (!HasOrders || !key.IsShown())
            return;
        bool isUsed = key.Enabled;
        if (isUsed)
            key.Click();
        pressed = isUsed && (stage.Input.CurrentSkill is null || stage.Input.IsTargetKept) ? ("", default) : (key.Object.Name, Choice);
    }

    /// <summary>Shows a line about the cell under the pointer, or about what the player can do now.</summary>
    public void TellAbout(Point? cell)
    {
        // Whoever has walked to a goal has to be told to stay there, not to get there.
        bool isThere = stage.Input.HasWalked && cell == stage.Input.Standing;
        string about = cell is { } point && !isThere ? AboutCell(point) : "";
        Tell(about != "" ? about : stage.Input.State switch
        {
            States.FocusEnemyState when stage.Input.Baffled is { } unit => OutOfReach(unit),
            States.InitialState or States.FocusEnemyState when stage.Shared is not null =>
                Caption.Get(stage.Input.CanOrder ? "Raid_yourTurn" : "Raid_lookAround"),
            States.InitialState or States.FocusEnemyState => Step(GameState.State.SelectUnit),
            States.FocusTeamMemberState when stage.Input is { HasWalked: true, FocusedUnit: { } unit } =>
                Caption.Get("Battle_walked", NameOf(unit.UniqueBattleFieldID)),
            States.FocusTeamMemberState => Step(GameState.State.SelectAction),
            States.SelectSkillTargetState when IsChosenInVain => Caption.Get("Battle_nobodyInReach"),
            States.SelectSkillTargetState => Step(
                stage.Input.CurrentSkill?.skill is { IsBuffZone: true } or { skillType: Skill.Type.Summon } ? GameState.State.SelectGrid
                : GameState.State.SelectActionTarget),
            States.ConfirmTargetState => Caption.Get(stage.Input.IsTargetKept ? "Battle_confirm" : "Battle_aim"),
            _ => "",
        });
    }

    /// <summary>What the player chooses next, and how.</summary>
    private static string Step(GameState.State next) =>
        $"[{HeadingColor}]{Caption.Get(GameState.ActionCaptions[(int)next])}[-]   {Caption.Get(GameState.ActionTipCaptions[(int)next])}";

    /// <summary>Whether the chosen skill needs somebody whom it could meet, and there is nobody.</summary>
    private bool IsChosenInVain => !stage.Input.HasTargets
        && stage.Input.CurrentSkill?.skill is { IsBuffZone: false, IsSong: false, skillType: not Skill.Type.Summon };

    /// <summary>Says, until the player points elsewhere, that a unit cannot get at whom it was sent to.</summary>
    public void TellOutOfReach(Unit unit) => Tell(OutOfReach(unit));

    /// <summary>Says, until the player points elsewhere, that a skill falls short of somebody whom another one reaches.</summary>
    public void TellTooShort(Skill chosen, Skill other) =>
        Tell(Caption.Get("Battle_tooShort", Caption.Get($"Skill_{chosen.id}"), Caption.Get($"Skill_{other.id}")));

    /// <summary>Says, until the player points elsewhere, that a unit cannot walk to a cell.</summary>
    public void TellTooFar(Unit unit) => Tell(Caption.Get("Battle_tooFar", NameOf(unit.UniqueBattleFieldID)));

    /// <summary>In a raid the player has nobody else to send.</summary>
    private string OutOfReach(Unit unit) =>
        Caption.Get(stage.Shared is null ? "Battle_outOfReach" : "Raid_outOfReach", NameOf(unit.UniqueBattleFieldID));

    private string AboutCell(Point cell)
    {
        List<string> about = stage.Battle.Zones.All.Where(zone => zone.Cells.Contains(cell))
            .SelectMany(static zone => zone.Row.buffs ?? []).Distinct()
            .Select(static buff => $"{Caption.GetBuffName(buff)}. {Caption.GetBuffInfo(buff)}").ToList();
        if (about.Count > 0)
            about = [Caption.Get("Battle_ground", string.Join(' ', about))];
        if (stage.Battle.questConditions.Conditions.Any(one => one.Type is QuestConditionType.OccupySpot && IsSpot(one.Values)))
            about.Add(Caption.Get("Battle_goalCell"));
        if (stage.Battle.questConditions.Conditions.Any(one => one.Type is QuestConditionType.DefendSpot && IsSpot(one.Values)))
            about.Add(Caption.Get("Battle_guardCell"));
        return string.Join("   ", about);

        bool IsSpot(int[] values) => QuestCondition.Cells(values).Contains(cell);
    }

    private List<Button> KeysFor(Unit unit)
    {
        List<Button> keys = [];
        bool isSinging = stage.Battle.AliveTactics.UseUnit == unit;
        if (isSinging)
            keys.Add(Plain("stop song", "MusicOff", "ActionSongStop", stage.Input.StopSinging));
        else
            keys.AddRange(unit.Skills.Select((one, i) => KeyFor(unit, one, i)));

        if (stage.Input.State == States.ConfirmTargetState && stage.Input.IsTargetKept)
            keys.Add(new GoldButton
            {
                Name = "confirm", Caption = "ActionYes", Icon = "CheckBold", Width = 150, Height = 80, Clicked = stage.Input.ConfirmTarget,
                Parts = { new Tooltip { Title = Caption.Get("ActionYes"), Text = Caption.Get("ActionYesNote") } },
            });
        else
        {
            // While a skill waits for its target, a press there would end the turn without it. Without the key the others would move.
            keys.Add(Plain(
                "stay", isSinging ? "Music" : "ShieldOutline", isSinging ? "ActionSongContinue" : "ActionStay", stage.Input.Stay,
                stage.Input.CurrentSkill is null ? "" : Caption.Get("Battle_skillChosen")));
        }
        return keys;
    }

    private static SkillKey Plain(string name, string icon, string caption, Action clicked, string whyNot = "") =>
        new()
        {
            Name = name, Icon = icon, Text = Caption.Get(caption), Clicked = clicked, Enabled = whyNot == "",
            Parts = { new Tooltip { Title = Caption.Get(caption), Text = Caption.Get(caption + "Note"), WhyNot = whyNot } },
        };

    private SkillKey KeyFor(Unit unit, EquipSkill equipped, int number)
    {
        Skill skill = equipped.skill;
        (string name, string whyNot) = (Caption.Get($"Skill_{skill.id}"), WhyNot(unit, equipped));
        bool isChosen = stage.Input.CurrentSkill == equipped;
        SkillKey key = new()
        {
            Name = $"skill {number + 1}", Text = name, Element = Math.Max(0, (int)skill.Element),
            Rest = unit.GetSkillCDTime(skill.id),
            Uses = equipped.Num == EquipSkill.Unlimited || unit.isBorrowed ? "" : Written(equipped.Num), IsChosen = isChosen,
            Enabled = whyNot == "", Cost = skill.MoraleCost, Clicked = () => stage.Input.SelectSkill(equipped),
            Parts =
            {
                new Tooltip
                {
                    Title = name, Text = TextOf(skill), Facts = FactsOf(unit, equipped),
                    WhyNot = isChosen && IsChosenInVain ? Caption.Get("Battle_nobodyInReach") : whyNot,
                },
            },
        };
        key.ShowGoods(Goods.Skill(skill.id));
        return key;
    }

    private static string TextOf(Skill skill) =>
        string.Join('\n', SkillDetails.EffectsOf(skill).Prepend(Caption.Get($"Skill_Info_{skill.id}")));

    private string WhyNot(Unit unit, EquipSkill equipped)
    {
        Skill skill = equipped.skill;
        return unit.WhyNot(equipped) switch
        {
            Obstacle.UsedUp => Caption.Get("Battle_usedUp"),
            Obstacle.Banned => Caption.Get("Battle_banned", Caption.GetBuffName(unit.WhatBans(skill)?.id ?? 0)),
            Obstacle.Resting => Caption.Get("Battle_resting", Written(unit.GetSkillCDTime(skill.id))),
            Obstacle.CastLimit => Caption.Get("Battle_onceATurn", Written(skill.CastRestrictions)),
            Obstacle.Morale => Caption.Get("Battle_skillMorale", Written(skill.MoraleCost), Written(stage.Battle.GetMorale(unit.Team))),
            Obstacle.Devotion => Caption.Get(UnitDataObject.IsMyMainUnit(unit.UnitID) ? "SkillInfo_cost_story" : "SkillInfo_cost_kizuna"),
            Obstacle.Items when unit._naturalSkill is { } natural =>
                Caption.Get("SkillInfo_cost_item", Goods.Item(natural.itemID).Name, Written(natural.itemNum)),
            _ => "",
        };
    }

    /// <summary>What the card tells about a unit: the effects on it, and the skills of all but companions, who have keys.</summary>
    private List<Effect> NotesOn(SeenUnit seen)
    {
        List<Effect> notes = EffectsOf(seen);
        if (seen.Side != GameState.Turn.Player && stage.UnitOf(seen.ID) is { } unit)
            notes.InsertRange(0, unit.Skills.Select(equipped => new Effect(
                equipped.skill.id, Caption.Get($"Skill_{equipped.skill.id}"), Caption.Get($"Skill_Info_{equipped.skill.id}"),
                Turns: unit.GetSkillCDTime(equipped.skill.id), Facts: FactsOf(unit, equipped))));
        return notes;
    }

    private static List<(string Icon, string Text)> FactsOf(Unit unit, EquipSkill equipped)
    {
        Skill skill = equipped.skill;
        List<(string, string)> facts = [];
        if (skill.HasStrength)
            facts.Add(("Sword", Caption.Get("Battle_skillPower", Written(skill.GetPowerByLv(Math.Max(1, equipped.Lv))))));
        if (skill.Range > 0)
            facts.Add(("Target", Caption.Get("Battle_skillRange", Written(skill.Range))));
        if (skill.TurnsOfRest > 0)
            facts.Add(("TimerSand", Caption.Get("Battle_skillRest", Written(skill.TurnsOfRest))));
        if (skill.MoraleCost > 0)
            facts.Add(("Fire", Caption.Get("Battle_skillCost", Written(skill.MoraleCost))));
        if (skill.CastRestrictions > 0)
            facts.Add(("Refresh", Caption.Get(
                "Battle_castsLeft", Written(Math.Max(0, skill.CastRestrictions - unit.GetSkillCastTime(skill.id))))));
        return facts;
    }

    /// <summary>Shows the unit's natural skill, which costs an item and needs full devotion.</summary>
    private void ShowGift(Unit? unit)
    {
        Gift.SetShown(unit?.Gift is not null);
        if (unit is not { Gift: { } gift, _naturalSkill: { } price })
            return;
        (int skill, string whyNot) = (gift.skill.id, WhyNot(unit, gift));
        Gift.Enabled = whyNot == "" && !unit.IsActived;
        Gift.Rest = unit.GetSkillCDTime(skill);
        Gift.IsChosen = stage.Input.CurrentSkill == gift;
        ShowPrice(Gift, unit, price.itemID, price.itemNum);
        SetNote(Gift, Caption.Get($"Skill_{skill}"), TextOf(gift.skill), whyNot);
    }

    private void ShowForm(Unit? unit)
    {
        UnitChangeData? change = unit?.GetChangeData(false);
        Form.SetShown(change is { unitID: >= 0 });
        if (unit is null || change is not { unitID: >= 0 })
            return;
        (Form.Enabled, Form.Rest) = (unit.CanUnitChange(), unit.changeCDTime);
        Form.Picture = ExtIconsMap.GetSprite(IconType.UnitChange, change.iconID);
        ShowPrice(Form, unit, change.itemID, change.itemNum);
        bool isShort = change.itemID >= 0 && stage.Battle.GetItemNum(unit, change.itemID) < change.itemNum;
        SetNote(
            Form, Caption.GetOr($"UnitChangeName_{unit.UnitID}", Caption.Get("UnitChangeName_Default")),
            Caption.GetUnitName(change.unitID),
            unit.changeCDTime > 0 ? Caption.Get("Battle_resting", Written(unit.changeCDTime))
            : isShort ? Caption.Get("SkillInfo_cost_item", Goods.Item(change.itemID).Name, Written(change.itemNum))
                : "");
    }

    private void ShowPrice(GiftKey key, Unit unit, int item, int count)
    {
        // What the player has matters only while it is too little.
        int has = item < 0 ? 0 : stage.Battle.GetItemNum(unit, item);
        key.IsShort = has < count && item >= 0;
        key.Price = item < 0 || count < 1 ? "" : has >= count ? $"x{Written(count)}"
            : Caption.Get("Battle_ofItems", Written(count), Written(has));
        if (item >= 0)
            key.ShowGoods(Goods.Item(item));
    }

    /// <summary>Changes the key's note instead of replacing it, since destroying the note would destroy the key.</summary>
    private void SetNote(GiftKey key, string title, string text, string whyNot)
    {
        if (key.Object.Get<Tooltip>() is not { } note)
            key.Parts.Add(note = new Tooltip { Title = "" });
        (note.Title, note.Text, note.WhyNot) = (title, text, whyNot);
        TellAnew();
        key.Word = title;
    }
}
