using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Arena;

public sealed class GetArenaDataAndList : Command
{
    private readonly List<bool> night = [];

    public override async Task Prepare(Glance glance)
    {
        foreach (NightAttack attack in await glance.At(NightAttack.Since))
        {
            if (await attack.IsHeld(glance.Server.Referee) is { } isHeld)
                night.Add(isHeld);
        }
    }

    public override object Run(Call call)
    {
        call.Player.Form(TeamStore.Arena, TeamStore.ArenaDefence);
        PvPStanding.BeginDay(call, Seasons.Current(call), night).Welcome(call);
        return Describe(call);
    }

    internal static ArenaDataAndListRes Describe(Call call)
    {
        ArenaData season = Seasons.Current(call);
        PvPStanding own = PvPStanding.Of(call, season);
        own.CountPlace(call);
        List<Player> others = [.. call.FindPlayers(own.offers.Select(static offer => offer.UID))];
        return new ArenaDataAndListRes
        {
            errorMsg = "",
            myArenaData = own.Describe(call.Player, season),
            arenaList = own.offers,
            arenaUserDataCache = others.ConvertAll(other => Show(other, call.Work.Get<PvPStanding>(other.UID).Describe(other, season))),
            arenaAvatarCache = others.ConvertAll(static other => other.DescribeAvatar()),
        };
    }

    /// <summary>An opponent's account, reduced to the team that defends in the arena.</summary>
    private static UserDataObject Show(Player player, ArenaUserData standing)
    {
        UserDataObject account = player.Account;
        int[] team =
        [
            .. account.GetArenaDefendTeamList(UserDataObject.Selected) ?? [],
            .. account.GetArenaDefendSubTeamList(UserDataObject.Selected) ?? [],
        ];
        UserDataObject shown = player.ShowUnits(team);
        (shown.publicID, shown.titleID, shown.lastAPUpdate) = (account.publicID, account.titleID, account.lastAPUpdate);
        (shown.arenaPVPDefendTeam, shown.arenaPVPDefendSubTeam, shown.arenaPVPDefendTeamCurrent) =
            (account.arenaPVPDefendTeam, account.arenaPVPDefendSubTeam, account.arenaPVPDefendTeamCurrent);
        shown.myArenaData = standing;
        return shown;
    }
}

public sealed class RecoverPKPoint(Requests.RecoverPKPoint asked) : Command
{
    public override object Run(Call call)
    {
        ItemDataObject? item = call.Tables.Item(asked.itemID);
        // Gems are refused, since no table has a price for an attack.
        Refusal.Unless(!asked.isGem && item is { Effect: ItemEffect.BringsArenaRounds }, "error_ItemNotUsable");
        call.Player.Take(Goods.Item(asked.itemID));
        ArenaData season = Seasons.Current(call);
        PvPStanding.Of(call, season).AddPlays(call.Player, season, item.basicValue);
        return GetArenaDataAndList.Describe(call);
    }
}

public sealed class EnterArenaStage(Requests.EnterArenaStage asked) : Command
{
    public override object Run(Call call)
    {
        PvPStanding own = PvPStanding.Of(call, Seasons.Current(call));
        QuestObject field = asked.areaID == Requests.EnterArenaStage.PvPAreaID
            ? ArenaField.ForPractice(call, own, asked.targetUID, asked.questID)
            : ArenaField.Against(call, own, asked.targetUID, asked.areaID, asked.questID);
        List<QuestObject> stages = call.Tables.Stages(asked.areaID).ConvertAll(stage => stage.id == field.id ? field : stage);
        return new EnterArenaStageRes
        {
            errorMsg = "", masterData = call.Server.MasterData.Wrap(Files.Tables.StagesOf(asked.areaID), Json.Write(stages)),
        };
    }
}
