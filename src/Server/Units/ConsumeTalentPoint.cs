using Vellmarch.Server.Items;

namespace Vellmarch.Server.Units;

public sealed class ConsumeTalentPoint(Requests.ConsumeTalentPoint asked) : Command
{
    public override object Run(Call call)
    {
        Devotion.Learn(call.Player, call.Tables, call.Player.OwnUnit(asked.unitID), asked.talentList);
        return new Requests.ConsumeTalentPoint.Answer("", call.Player.Account.talentList!);
    }
}
