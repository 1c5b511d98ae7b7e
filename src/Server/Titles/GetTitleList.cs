using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Titles;

public sealed class GetTitleList : Command
{
    public override object Run(Call call) => Describe(call);

    public static List<AchievementTitleStatus> Describe(Call call)
    {
        TitleJudge judge = new(call.Player, call.Own<SoldWeapons>(), call.Own<Victories>(), call.Tables);
        List<int> received = call.Own<TitleBook>().received;
        return call.Tables.Rows<AchievementTitle>()
            .ConvertAll(title => judge.Judge(title, received.Contains(title.titleID)));
    }
}
