using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Shortcuts to frequently used data.</summary>
public sealed partial class ClientData
{
    // ---- Time

    /// <summary>The best estimate of the server's time.</summary>
    public static DateTime ServerNow => instance.clock.Now;

    /// <summary>The day by the server's count, which begins some hours after midnight.</summary>
    public static DateTime Today => ServerNow.AddHours(-GetConstValue(ConstDesignTable.ConstID.DailyCountResetTime)).Date;

    public static DateTime GetApproxServerTime(bool forceSync) => instance.clock.GetApproxServerTime(forceSync);

    public static DateTime ServerTimeToLocalTime(long serverTime) => ServerClock.ServerTimeToLocalTime(serverTime);

    // ---- What the player owns

    public UnitObject? GetUnit(int id) => userData?.GetUnitObjByID(id);

    public int GetItemNum(int id) => userData?.GetItemCount(id) ?? 0;

    public int GetSkillNum(int id) => userData?.GetSkillCount(id) ?? 0;

    /// <summary>The level of a skill.</summary>
    public SkillObject GetSkill(int id) => OwnedGoods.GetSkill(id);

    /// <summary>The player's own devotion to a kind of unit.</summary>
    public Talent? GetUnitTalent(string? unitName) => userData?.talentList?.Find(talent => talent.unitName == unitName);

    // ---- Goods, named by a word and an id

    /// <summary>The name that players see.</summary>
    public string GetAnyName(string type, int id) => OwnedGoods.GetAnyName(type, id);

    public static int GetAnyRare(string type, int id) => OwnedGoods.GetAnyRare(type, id);

    // ---- Settings

    public SystemSetting systemSetting => settings.systemSetting;

    public void SaveSystemSetting() => settings.SaveSystemSetting();

    public PushDataObject? pushDataObject
    {
        get => settings.pushDataObject;
        set => settings.pushDataObject = value;
    }
}
