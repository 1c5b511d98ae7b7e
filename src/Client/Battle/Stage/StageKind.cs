using System.Text.Json;
using System.Text.Json.Serialization;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>
/// A kind of battle, such as a quest: what the server is asked, what is saved and reported, and where the player goes afterwards. The
/// defaults are those of a quest. Each kind is kept beside the pages that lead to it.
/// </summary>
/// <remarks>Saved with the battle, including its constructor's parameters.</remarks>
[JsonConverter(typeof(ByName))]
public abstract class StageKind
{
    /// <summary>
    /// Whether the server opens the stage, takes its price and gets the result. Without the server, a battle changes nothing.
    /// </summary>
    public virtual bool Counts => true;

    /// <summary>Whether the battle can be resumed after the game has been closed. A won one always can, to report it.</summary>
    public virtual bool Saves => Counts;

    public virtual bool TellsStories => true;

    /// <summary>Whether the goals are shown before the first turn.</summary>
    public virtual bool TellsGoals => true;

    /// <summary>Whether the player may give the battle up.</summary>
    public virtual bool CanRetreat => true;

    /// <summary>The caption of the question whether to give the battle up.</summary>
    [JsonIgnore]
    public virtual string RetreatWords => "RetreatMsg";

    /// <summary>The caption of the way out after a defeat.</summary>
    [JsonIgnore]
    public virtual string LeaveWords => "Battle_goHome";

    /// <summary>
    /// Whether a battle that was lost or given up has consequences, so that its report is repeated until the server has heard it.
    /// </summary>
    public virtual bool CountsDefeats => false;

    /// <summary>Whether the battle can be lost: not where every blow counts, and nobody is meant to win.</summary>
    [JsonIgnore]
    public virtual bool CanBeLost => true;

    /// <summary>The seconds after which the battle ends as it stands; null without a limit.</summary>
    [JsonIgnore]
    public virtual float? TimeLeft => null;

    /// <summary>The price of another try, in gems.</summary>
    public virtual int PriceOfRetry => Counts ? StageCost.OfRetry : 0;

    /// <summary>The kind of team that fights; its selected team is used.</summary>
    public virtual TeamKind Teams(StageVisit visit) => TeamKind.For(QuestGroupObject.GetQuestArea(visit.Area));

    /// <summary>Finds what is needed before the stage is opened, such as an ally.</summary>
    /// <param name="ready">Called to continue. Without this call the stage is not opened.</param>
    public virtual IEnumerator Prepare(StageVisit visit, Action<StageVisit> ready)
    {
        ready(visit);
        yield break;
    }

    /// <summary>The request that opens the stage on the server.</summary>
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

    /// <summary>Called when the scene of the battle has opened, also after a break.</summary>
    public virtual IEnumerator OnEntered()
    {
        yield break;
    }

    /// <summary>The player's side, for battles that are set up without the server.</summary>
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

    /// <summary>Reports the result to the server.</summary>
    public virtual IEnumerator Report(BattleResult told, Reply<string> reply) => Server.Insist(told, reply);

    /// <summary>Shows the result page after a victory.</summary>
    public virtual void ShowResult(SceneController stage, BattleGains gains) =>
        stage.Ending.Show(new UIBattleResult(gains) { Home = () => stage.Ending.GoOnTo(stage.Visit.WayBack) });

    /// <summary>Shows a lost battle to the player. It leads to another try, or to <see cref="StageEnding.Retreat"/>.</summary>
    public virtual void AfterDefeat(SceneController stage) => stage.Ending.AskForAnotherTry();

    /// <summary>What follows once the server knows of a defeat.</summary>
    public virtual void AfterReport(SceneController stage) => stage.Ending.LeaveField();

    /// <summary>Tells a player who has lost the others in a shared battle how it goes on.</summary>
    public virtual IEnumerator TellCutOff(SceneController stage) => StageEnding.Tell(Caption.Get("Raid_leftBehind"));

    /// <summary>Leaves the battle scene.</summary>
    public virtual void Leave(StageVisit visit) => InitPrefab.GoLobbyScene(visit.WayBack);

    /// <summary>
    /// Saves a kind with the name of its class, wherever that stands. Its constructor gets back the properties of the same names.
    /// </summary>
    private sealed class ByName : JsonConverter<StageKind>
    {
        public override StageKind Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            (string name, JsonElement content) = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(ref reader, options)!.Single();
            // Older saves name the place as well.
            string own = name[(name.LastIndexOfAny(['.', '+']) + 1)..];
            Type kind = Array.Find(typeof(StageKind).Assembly.GetTypes(), type => type.Name == own && type.IsSubclassOf(typeof(StageKind)))
                ?? throw new JsonException($"There is no kind of stage called {name}.");
            return (StageKind)content.Deserialize(kind, options)!;
        }

        public override void Write(Utf8JsonWriter writer, StageKind value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, new Dictionary<string, object> { [value.GetType().Name] = value }, options);
    }
}
