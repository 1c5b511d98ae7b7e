using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>In some stages the server has a say in what befalls everybody when a turn begins, such as rain.</summary>
public sealed partial class SceneController
{
    private const float ReadingTime = 2;

    /// <summary>What has come from the server and not reached the battle yet.</summary>
    private List<CommitMidBattleEffect>? weather;

    /// <summary>
    /// Asks for the next turn's when the battle wants to know. Nobody waits for it: without an answer the last one stays.
    /// </summary>
    private void AskForWeather(IEnumerable<Happening> news)
    {
        if (Opened is not null && Shared is null && news.OfType<Happening.AsksServer>().Any())
            StartRoutine("weather", FetchWeather());
    }

    private IEnumerator FetchWeather()
    {
        Reply<CommitMidBattle.Answer> reply = new();
        yield return Server.AskQuietly(new CommitMidBattle { areaID = Visit.Area, questID = Visit.Stage }, reply);
        if (reply.Value is { error: "" } answer)
            weather = answer.startOfTurnEffect;
    }

    private void TakeWeather()
    {
        if (weather is not { } effects)
            return;
        weather = null;
        Battle.Do(new StageCommand { type = StageCommand.CommandType.ServerEffects, effects = effects });
        Save();
    }

    /// <summary>A unit with a portrait announces it; everything else is told in a line.</summary>
    private IEnumerator Announce(Happening.CutIn news)
    {
        // Servers send words, battles name captions.
        var (title, line) = (Caption.GetOr(news.Title, news.Title), Caption.GetOr(news.Line, news.Line));
        if (ClientData.GetUnitData(news.Kind) is { image: >= 0 })
        {
            yield return Actions.ShowCutIn(news.Kind, news.Avatar, title, line);
        }
        else
        {
            Hud.Tell($"{title}: {line}");
            yield return Wait.Seconds(ReadingTime);
        }

        if (ActionCutscene.Spark(news.FX, Field.Middle) is not null)
            yield return Wait.Seconds(UnitCutScene.PlayTime);
    }
}
