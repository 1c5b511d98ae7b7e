using System.Text.Json;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby;

/// <summary>
/// Commands that any page can send without a routine of its own. Each hands its reply to the caller, even after a failure.
/// </summary>
[FixedName]
public static class ServerAPI
{
    /// <summary>The longest wait for moving units, in seconds.</summary>
    private const float LongestMove = 30;

    private static CoroutineHub? coroutineHub;

    public delegate void callback_sro(ServerResponseObject reply);

    /// <summary>The part that all replies share: why the command was refused.</summary>
    public class Response
    {
        public string? error { get; set; }
    }

    public sealed class UseLegionSkipRes : Response
    {
        public List<RemainedHP>? hpList { get; set; }
    }

    public sealed class UpgradeLegionBuildingRes : Response
    {
        public LegionBuildingStatus? buildingStatus { get; set; }
    }

    public sealed class CommandResponse : Response
    {
        public List<LotteryResponseData>? rewardList { get; set; }
    }

    /// <summary>Creates the object that runs the commands. It ends with its scene; the next command creates another.</summary>
    public static void Initial()
    {
        if (!coroutineHub)
            coroutineHub = SceneObject.Spawn("CoroutineHub_ServerAPI").Add<CoroutineHub>();
    }

    /// <summary>Ends a battle of legions as soon as no unit is moving.</summary>
    public static void UseLegionSkip(List<RemainedHP> hpList, List<RemainedHP> predictHpList, callback_sro? cb) => Run(
        new UseLegionSkip { UID = OwnID, hpList = hpList, predictHpList = predictHpList }, cb,
        before: Wait.Until("the end of a move", static () => SceneController.ins is not { MoveAIHandling: true }, LongestMove));

    /// <summary>Gives materials for a facility, then asks for the state of the war.</summary>
    public static void UpgradeLegionBuilding(int buildID, int amount, callback_sro? cb) => Run(
        new UpgradeLegionBuilding { UID = OwnID, buildID = buildID, amount = amount }, cb,
        after: static () => BaseLobbyMode.instance?.StartWar(null, KeepStatus, openConnect: false));

    /// <summary>Takes the rewards of a stage that was cleared before, without a battle.</summary>
    public static void MopUpBattle(int area, int quest, int diff, int[] units, int count, callback_sro? cb) => Run(
        new MopUpBattle { area = area, quest = quest, difficulty = diff, units = [.. units], count = count }, cb,
        after: static () => BaseLobbyMode.instance?.UpdateUserData(
            force: false, teamUseClient: true, updateGuildBuild: true, getNotice: true));

    public static void UseItem(int id, int count, string type, callback_sro? cb) => UseItem(id, count, type, cb, -1, -1, -1);

    public static void UseItem_unit(int id, int count, string type, int unitID, callback_sro? cb) =>
        UseItem(id, count, type, cb, unitID, -1, -1);

    public static void UseItem_skill(int id, int count, string type, int skillID, callback_sro? cb) =>
        UseItem(id, count, type, cb, -1, skillID, -1);

    public static void UseItem_quest(int id, int count, string type, int questID, callback_sro? cb) =>
        UseItem(id, count, type, cb, -1, -1, questID);

    private static string? OwnID => ClientData.instance.userData?.UID;

    private static void KeepStatus(StartWarResult? status)
    {
        if (status is { error: null or "" })
            ClientData.Legion.warStatus = status;
    }

    private static void UseItem(int id, int count, string type, callback_sro? cb, int unitID, int skillID, int questID) => Run(new UseItem
    {
        itemID = JsonSerializer.SerializeToElement(id),
        count = JsonSerializer.SerializeToElement(count),
        unitID = unitID,
        skillID = skillID,
        questID = questID,
        type = type,
    }, cb);

    private static void Run<T>(Request<T> request, callback_sro? cb, Wait? before = null, Func<IEnumerator?>? after = null)
        where T : class
    {
        Initial();
        coroutineHub!.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return before;
            Reply<T> reply = new();
            yield return Server.AskQuietly(request, reply);
            yield return after?.Invoke();
            cb?.Invoke(reply);
        }
    }
}
