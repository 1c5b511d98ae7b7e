using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// One of the ways to fight: what the server is asked, what is kept and told of the battle, and where its end leads. A kind stands beside
/// the pages that lead to it. What it does not override is as in a quest.
/// </summary>
/// <remarks>It is written down with the battle, with whatever its constructor takes.</remarks>
[JsonConverter(typeof(ByName))]
public abstract class StageKind
{
    /// <summary>The server opens the stage, takes its price and hears of the end. Without it a battle changes nothing.</summary>
    public virtual bool Counts => true;

    /// <summary>The battle goes on where it was when the game has been closed.</summary>
    public virtual bool Saves => Counts;

    public virtual bool TellsStories => true;

    /// <summary>Before the first turn the player reads what has to be done.</summary>
    public virtual bool TellsGoals => true;

    /// <summary>The player may give the battle up.</summary>
    public virtual bool CanRetreat => true;

    /// <summary>What another try costs, in gems.</summary>
    public virtual int PriceOfRetry => Counts ? 1 : 0;

    /// <summary>The teams of which the selected one goes.</summary>
    public virtual TeamKind Teams(StageVisit visit) => TeamKind.For(QuestGroupObject.GetQuestArea(visit.Area));

    /// <summary>Finds out what has to be known before the stage is opened, such as who comes along.</summary>
    /// <param name="ready">Leads on. Without this call nobody goes anywhere.</param>
    public virtual IEnumerator Prepare(StageVisit visit, Action<StageVisit> ready)
    {
        ready(visit);
        yield break;
    }

    /// <summary>What the server is asked for.</summary>
    public virtual CreateStage Open(StageVisit visit)
    {
        UserDataObject account = ClientData.instance.userData!;
        CreateStage wish = new()
        {
            region = visit.Area, questID = visit.Stage, difficulty = visit.Difficulty, lowersLevels = visit.LowersLevels,
            userUnits = { [account.UID!] = [.. Teams(visit)[account, UserDataObject.Selected].Front] },
        };
        if (visit.Ally is { } ally)
            wish.userUnits[ally.account.UID!] = [.. ally.team];
        return wish;
    }

    /// <summary>Who fights in a battle that no server has laid out.</summary>
    public virtual StageParty Muster(StageVisit visit, QuestObject quest, ClientBattleData data)
    {
        UserDataObject? account = ClientData.instance.userData;
        TeamArrangement team = Teams(visit)[account, UserDataObject.Selected];
        return new StageParty
        {
            areaID = visit.Area, difficulty = visit.Difficulty, account = account, avatar = ClientData.instance.AvatarData,
            team = [.. team.Front], subTeam = [.. team.Supporters],
            ally = visit.Ally, allyIsFriend = visit.AllyIsFriend, wantDegradateLevel = visit.LowersLevels, wave = visit.Waves,
            chests = Counts ? ClientData.instance.stageCache?.chest?.Count ?? 0 : 0,
            sides = [.. Enum.GetValues<GameState.Turn>().Select(side => data.GetSideBonuses(side, quest))],
        };
    }

    /// <summary>Tells the server how the battle went.</summary>
    public virtual IEnumerator Report(BattleResult told, Reply<string> reply) => Server.AskQuietly(told, reply);

    /// <summary>Shows what a victory has brought, with the ways on.</summary>
    public virtual void ShowResult(SceneController stage, BattleGains gains) =>
        stage.Show(new UIBattleResult(gains) { Home = () => stage.GoOnTo(stage.Visit.WayBack) });

    /// <summary>Asks the player what to do after a defeat.</summary>
    public virtual void AfterDefeat(SceneController stage) => stage.AskForAnotherTry();

    /// <summary>Changes the scene when all is over.</summary>
    public virtual void Leave(StageVisit visit) => InitPrefab.GoLobbyScene(visit.WayBack);

    /// <summary>Writes a kind with the name of its class, by which it is found wherever it stands.</summary>
    private sealed class ByName : JsonConverter<StageKind>
    {
        public override StageKind Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            (string name, JsonElement content) = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(ref reader, options)!.Single();
            return typeof(StageKind).Assembly.GetType(name) is { } kind && kind.IsSubclassOf(typeof(StageKind))
                ? (StageKind)content.Deserialize(kind, options)!
                : throw new JsonException($"There is no kind of stage called {name}.");
        }

        public override void Write(Utf8JsonWriter writer, StageKind value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, new Dictionary<string, object> { [value.GetType().FullName!] = value }, options);
    }
}
