using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Asks what befalls the units at the start of a turn, in stages where the server has a say. No stage has such effects of its
/// own, and an empty list is how earlier ones end.
/// </summary>
public sealed class CommitMidBattle : Query
{
    public required int areaID;
    public required int questID;

    public sealed record Answer(string error, List<object> startOfTurnEffect);

    public override object Refused(string word, string text) => new Answer(text, []);

    public override object Run(Call call)
    {
        StageCache? stage = call.Player.Account.stageCache;
        Refusal.Unless(stage?.region == areaID && stage.questID == questID, BattleResult.NoStage);
        return new Answer("", []);
    }
}
