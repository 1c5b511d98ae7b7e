using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Effects that the server adds at the start of a turn in some stages, such as rain.</summary>
public sealed partial class SceneController
{
    private const float ReadingTime = 2;

    /// <summary>Effects from the server that have not been given to the battle yet.</summary>
    private List<CommitMidBattleEffect>? weather;

    /// <summary>
    /// Requests the next turn's effects when the battle needs them. The battle does not wait: without an answer, the last ones stay.
    /// </summary>
    private void AskForWeather(IEnumerable<Happening> news)
    {
        if (Opened is not null && Shared is null && news.OfType<Happening.AsksServer>().Any())
            StartRoutine("weather", FetchWeather());
    }

    private IEnumerator FetchWeather()
    {
        Reply<CommitMidBattleResult> reply = new();
        CommitMidBattle question = new() { areaID = Visit.Area, questID = Visit.Stage, turn = Battle.gameState.TurnCount };
        yield return Server.AskQuietly(question, reply);
        if (reply.Value is { error: "" } answer)
            weather = answer.startOfTurnEffect;
    }

    /// <summary>Drops the effects that were asked for in a lost try: the next one begins with other turns.</summary>
    private void ForgetWeather()
    {
        StopRoutine("weather");
        weather = null;
    }

    private void TakeWeather()
    {
        if (weather is not { } effects)
            return;
        weather = null;
        Battle.Do(new StageCommand { type = StageCommand.CommandType.ServerEffects, effects = effects });
        Save();
    }

    /// <summary>Announces an effect: by a cut-in if its unit has a portrait, otherwise in a line of text.</summary>
    private IEnumerator Announce(Happening.CutIn news)
    {
        // Servers send plain text, battles send caption names.
        (string title, string line) = (Caption.GetOr(news.Title, news.Title), Caption.GetOr(news.Line, news.Line));
        if (news.Kind >= 0 && ClientData.GetUnitData(news.Kind) is { image: >= 0 })
        {
            yield return Actions.CutIns.Show(news.Kind, news.Avatar, title, line);
        }
        else if (Legions is not null)
        {
            yield return Hud.Announce(GameState.Turn.Player, title, line);
        }
        else
        {
            Hud.Tell($"{title}: {line}");
            yield return AnyPress.OrAfter(ReadingTime);
        }
        if (FX.Spark(news.FX, Field.Middle) is not null)
            yield return Wait.Seconds(UnitCutScene.PlayTime);
    }
}
