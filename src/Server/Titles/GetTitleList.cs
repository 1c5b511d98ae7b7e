using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Titles;

public sealed class GetTitleList : Command
{
    public override object Run(Call call) => Describe(call);

    public static List<AchievementTitleStatus> Describe(Call call)
    {
        TitleJudge judge = new(call.Player, call.Own<TitleBook>(), call.Own<SoldWeapons>(), call.Own<Victories>(), call.Tables);
        return call.Tables.Rows<AchievementTitle>().ConvertAll(judge.Judge);
    }
}
