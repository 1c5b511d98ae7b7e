using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Raids;

/// <summary>The rewards of an area's raids; a row of the table Server/Raids.json.</summary>
public sealed class RaidArea
{
    public int area;
    public List<RaidDataObject> raids = [];
}

public sealed class GetRaidData(Requests.GetRaidData asked) : Query
{
    public override object Run(Call call) => call.Tables.OwnRows<RaidArea>("Raids.json").Find(row => row.area == asked.areaID)?.raids ?? [];
}

/// <summary>The helpers that a player has bought for raids.</summary>
public sealed class RaidBuffs
{
    public List<RaidBuff> active = [];
}

public sealed class GetRaidBuff : Query
{
    public override object Run(Call call)
    {
        List<RaidBuff> active = call.Own<RaidBuffs>().active;
        active.RemoveAll(buff => buff.endTime <= call.Now.Date);
        return active;
    }
}
