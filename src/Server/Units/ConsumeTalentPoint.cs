using Vellmarch.Server.Items;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Units;

/// <summary>Learns talents for the points that a unit's devotion has brought.</summary>
public sealed class ConsumeTalentPoint : Command
{
    public required int unitID;
    public required List<TalentInfo> talentList;

    /// <param name="Talent">All talents of all kinds of units.</param>
    public sealed record Answer(string errorMsg, List<Talent> Talent);

    public override object Refused(string word, string text) => new Answer(word, []);

    public override object Run(Call call)
    {
        Devotion.Learn(call.Player, call.Tables, call.Player.OwnUnit(unitID), talentList);
        return new Answer("", call.Player.Account.talentList!);
    }
}
