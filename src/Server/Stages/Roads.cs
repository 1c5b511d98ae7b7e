using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Notes which areas are open to a player, since they stay so, and tells of new ones to which no button leads, as one does to the next
/// stage of the story. A victory opens most, but an update or somebody who joins the company may, too.
/// </summary>
public static class Roads
{
    public static void Tell(Call call)
    {
        UserDataObject account = call.Player.Account;
        StageAccess access = StageRules.AccessOf(call, call.Player);
        List<QuestGroupObject> added = call.Tables.Areas.FindAll(area => !area.BossTag && !access.WasOpen(area)
            && call.Tables.Stages(area.groupId) is [var first, ..]
            && StageRules.WhyNot(call, call.Player, area.groupId, first) is null or StageRules.NoPlays);
        string[] news =
        [
            .. from area in added
               where account.openAreas is not null && area.GetCategory() != QuestCategory.main
               select $"{call.Tables.Caption(area.name ?? "")} ({call.Tables.Caption($"questtabpage_{(int)area.GetCategory()}")})",
        ];
        (account.openAreas ??= []).AddRange(added.Select(static area => area.groupId));
        if (news.Length > 0)
            call.Player.Announce("newRoads", string.Join(", ", news));
    }
}
