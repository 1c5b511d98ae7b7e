namespace Vellmarch.Session.Data;

/// <summary>What the player has of anything that can be paid, bought or brought.</summary>
public static class Purse
{
    public static long AmountOf(CommonlyObject goods) => AmountOf(goods.type ?? "", goods.id);

    /// <param name="type">A goods word.</param>
    public static long AmountOf(string type, int id) => type.ToLowerInvariant() switch
    {
        "gold" => ClientData.instance.userData?.gold ?? 0,
        "gem" => ClientData.instance.userData?.gem ?? 0,
        "karma" => ClientData.instance.userData?.karma ?? 0,
        "respectpoint" => Math.Max(0, ClientData.instance.userData?.respectPoint ?? 0),
        "item" => ClientData.instance.GetItemNum(id),
        "skill" => ClientData.instance.GetSkillNum(id),
        "unit" => ClientData.instance.GetUnit(id) is null ? 0 : 1,
        _ => 0,
    };
}
