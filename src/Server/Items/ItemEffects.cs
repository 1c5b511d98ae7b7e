using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Items;

/// <summary>The effects of using each type of item.</summary>
public sealed class ItemEffects(Call call, int unitID, int skillID, int questID, int selected)
{
    private const string NotUsable = "error_ItemNotUsable";

    private readonly Player player = call.Player;

    /// <returns>The goods that the player gets.</returns>
    public List<Given> Apply(ItemDataObject item, int count)
    {
        switch (item.Effect)
        {
            case ItemEffect.Opens:
                return Open(item, count);
            case ItemEffect.BreaksLimit:
                OpenLimit(item, count);
                break;
            case ItemEffect.BringsTheme:
                AddTheme(item.basicValue);
                break;
            case ItemEffect.BringsTalentPoints:
                UnitObject devoted = player.OwnUnit(unitID);
                int before = Devotion.PointsOf(player, call.Tables, devoted);
                Devotion.AddPoints(player, call.Tables, devoted, (DevotionTalentType)item.basicValue, count);
                DevotionMail.Write(call, devoted, before, Devotion.PointsOf(player, call.Tables, devoted));
                break;
            case ItemEffect.GivesTalentsBack:
                Devotion.Unlearn(player, call.Tables, player.OwnUnit(unitID));
                break;
            case ItemEffect.ClearsTalents:
                Devotion.Clear(player, call.Tables, player.OwnUnit(unitID));
                break;
            case ItemEffect.BringsArenaRounds:
                ArenaData season = Arena.Seasons.Current(call);
                Arena.PvPStanding.Of(call, season).AddPlays(player, season, item.basicValue * count);
                break;
            case ItemEffect.BringsLegionPoints:
                Legion.LegionState.Today(call).AddPoints(call, item.basicValue * count);
                break;
            case ItemEffect.EncouragesLegion:
                Legion.War.Encourage(call, questID, item, count);
                break;
            case ItemEffect.BringsActionPoints:
                player.AddActionPoints(item.basicValue * count);
                break;
            case ItemEffect.TeachesUnit:
                Teach(player.OwnUnit(unitID), item.GetUnitExp(count));
                break;
            case ItemEffect.ImprovesSkill:
                Improve(item, count);
                break;
            case ItemEffect.TunesUnit:
                Tune(player.OwnUnit(unitID), (TemperamentType)item.id, item.basicValue * count);
                break;
            default:
                throw new Refusal(NotUsable);
        }
        return [];
    }

    private List<Given> Open(ItemDataObject item, int count)
    {
        GiftBoxItem[] content = call.Tables.ContentOf(item);
        Refusal.Unless(content.Length > 0, NotUsable);
        if (item.selectable)
        {
            Refusal.Unless(selected >= 0 && selected < content.Length);
            content = [content[selected]];
            player.NeedUseFor(content[0].Goods with { Amount = content[0].amount * count });
        }
        return [.. content.SelectMany(goods => player.Give(goods.Goods with { Amount = goods.amount * count }))];
    }

    private void Teach(UnitObject unit, int exp)
    {
        int before = unit.exp;
        player.AddExperience(unit, exp);
        Refusal.Unless(unit.exp > before, "error_UnitLevelMax");
    }

    private void Improve(ItemDataObject ink, int count)
    {
        SkillDataObject? kind = call.Tables.SkillRow(skillID);
        SkillObject? skill = player.Account.skillObjs?.Find(known => known.id == skillID);
        Refusal.Unless(kind != null && skill != null, "error_SkillNotOwned");
        ExperienceTable levels = call.Tables.SkillExperience;
        int most = levels.GetLevelExp(kind.rare - 1, kind.maxLevel);
        Refusal.Unless(skill.exp < most, "error_SkillLevelMax");
        skill.exp = (int)Math.Min((long)skill.exp + ink.GetSkillExp((int)kind.element, count), most);
        skill.lv = levels.GetLevel(kind.rare - 1, skill.exp, kind.maxLevel);
    }

    private void OpenLimit(ItemDataObject key, int count)
    {
        UnitObject unit = player.OwnUnit(unitID);
        Refusal.Unless(call.Tables.Unit(unitID) is { } kind && key.FitsLimitOf(kind), "error_KeyDoesNotFit");
        Refusal.Unless(unit.limit + count <= Player.MostLimitBreaks, "error_LimitBreakMax");
        unit.limit += count;
        player.NoteInLibrary(unit);
    }

    private void AddTheme(int id)
    {
        List<MyThemes> themes = player.Account.themesState ??= [];
        Refusal.Unless(!themes.Exists(theme => theme.id == id), "error_ThemeOwned");
        themes.Add(new MyThemes { id = id, endTime = "" });
    }

    private void Tune(UnitObject unit, TemperamentType kind, int points)
    {
        ConstDesignTable constants = call.Tables.Constants;
        Refusal.Unless(points <= Tuning.RoomFor(kind, unit, constants), "error_TemperamentMax");
        player.Take(Goods.Gold(Tuning.PriceOf(points, constants)));
        List<musicNote> notes = unit.musicNote ??= [];
        musicNote changed = new() { id = kind, amount = notes.Find(note => note.id == kind).amount + points };
        notes.RemoveAll(note => note.id == kind);
        notes.Add(changed);
    }
}
