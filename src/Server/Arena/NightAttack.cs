using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.People;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Arena;

/// <summary>
/// An attack on a player's defending team by a server-controlled opponent. Such opponents come in the night after a day in the arena, and
/// the computer plays both sides.
/// </summary>
/// <param name="Field">The stage with the defending team.</param>
/// <param name="SetUp">The settings of the battle, packed.</param>
public sealed record NightAttack(QuestObject Field, string SetUp)
{
    private const int Most = 2;

    /// <summary>
    /// The attacks since the player's last day in the arena; none if the player was already there today, or if nobody defends the player.
    /// </summary>
    public static List<NightAttack> Since(Call call)
    {
        if (call.Work.Find<PvPStanding>(call.UID) is not { day.Length: > 0 } own || own.day == call.Player.TodayText
            || PvPStanding.DefenceLevel(call.Player) == 0)
            return [];
        Random dice = Draws.For($"{call.Player.TodayText} {call.UID}");
        ArenaPvPData[] visitors = [.. own.offers.Where(offer => call.IsNeighbour(offer.UID))];
        // On a server that many have tried, all opponents may be players. Then the neighbours nearest in level come to the same places.
        if (visitors.Length == 0)
            visitors = [.. Neighbours.Strangers(call).Take(Most).Zip(own.offers, static (person, offer) => new ArenaPvPData
            {
                UID = person.uid, areaID = offer.areaID, questID = offer.questID,
            })];
        dice.Shuffle(visitors);
        return [.. visitors.Take(dice.Next(Most) + 1).Select(visitor => Plan(call, visitor, dice.Next())).OfType<NightAttack>()];
    }

    /// <summary>Whether the defending team holds out; null when the battle could not be played.</summary>
    public async Task<bool?> IsHeld(Referee referee) => await referee.PlayOut(Field, SetUp) is { } battle ? !battle.HasWon : null;

    private static NightAttack? Plan(Call call, ArenaPvPData offer, int seed)
    {
        // An update may have removed the stage since yesterday.
        if (call.FindPlayer(offer.UID) is not { } visitor || call.Tables.Stage(offer.areaID, offer.questID) is null)
            return null;
        QuestObject field = ArenaField.LayOut(call, call.Player, offer.areaID, offer.questID);
        UserDataObject account = visitor.Account;
        Backing behind = new() { Guild = GuildHall.BuildingsOf(call, account) };
        StageSettingData settings = StageLayout.Make(call, field, new StageParty
        {
            areaID = offer.areaID, mode = GameMode.Arena, randTableSeed = seed, account = account, avatar = visitor.DescribeAvatar(),
            team = account.GetArenaTeamList(UserDataObject.Selected) ?? [],
            subTeam = account.GetArenaSubTeamList(UserDataObject.Selected) ?? [],
            sides = [.. Enum.GetValues<GameState.Turn>().Select(side => SideBonuses.Of(call.Server.Referee.Data, side, field, behind))],
        });
        return new NightAttack(field, Packed.Write(settings));
    }
}
