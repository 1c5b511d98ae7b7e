using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules.Trials;

/// <summary>Creates a zone and keeps a unit in it until the zone ends.</summary>
internal sealed class ZoneTrial(PlaceZoneBuff zone)
{
    public void Run()
    {
        Fight fight = new();
        (Unit inside, Unit outside) = (fight.Target, fight.User);
        fight.Battle.Zones.Lay(new GroundZones.GridBuff(zone, inside.gridPos, [inside.gridPos]) { buffTurn = zone.during });
        inside.CheckPlaceBuff();
        for (int turn = 0; turn < zone.during; turn++)
        {
            Assert.All(zone.buffs!, buff => Assert.Equal((1, 0), (inside.GetBuffStack(buff), outside.GetBuffStack(buff))));
            fight.PassTurn();
        }
        Assert.Empty(fight.Battle.Zones.All);
        Assert.Equal(HealthWorks(), inside.HP != outside.HP);

        // A unit that leaves the zone keeps the buffs until the turn ends.
        inside.gridPos = new Point(0, 0);
        fight.PassTurn();
        Assert.Empty(inside.buffs);
    }

    private bool HealthWorks() => zone.buffs!.Any(buff => Content.Tables.GetBuff(buff)!.type == Buff.Type.AffectHPOverTime);
}
