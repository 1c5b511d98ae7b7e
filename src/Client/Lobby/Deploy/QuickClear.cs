using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Clears a stage without a battle. The player must have won it before, and pays with slips and action points.</summary>
/// <param name="team">Returns the units that the server is told to send.</param>
/// <param name="fight">Begins the battle instead.</param>
internal sealed class QuickClear(int area, QuestObject quest, int difficulty, Func<IEnumerable<int>> team, Action fight)
{
    /// <summary>Whether the player has won the stage and may clear it once more today.</summary>
    public bool IsOpen => IsWon && LeftToday > 0;

    /// <summary>The reason why it is closed, or else what is left: today's clears if they are few, or the player's slips.</summary>
    public string Note =>
        !IsWon ? Caption.Get("Deploy_mopUpNone")
        : LeftToday == 0 || LeftToday < int.MaxValue && Slips >= SlipsForOne ? Caption.Get("MopUpLimit", $"{LeftToday}")
        : Caption.Get("Deploy_mopUpNote", $"{Slips}");

    private bool IsWon => ClientData.instance.userData?.QuestPassed(area, quest.id, difficulty) == true;

    private static int Slip => ClientData.GetConstValue(ConstID.MopUpItemID);

    private static int Slips => ClientData.instance.GetItemNum(Slip);

    private static int SlipsForOne => Math.Max(1, ClientData.GetConstValue(ConstID.MopUpItemAmount));

    private int Cost => StageCosts.Of(quest, area);

    private int LeftToday => quest.RestQuickClears(area) is >= 0 and int rest ? rest : int.MaxValue;

    /// <summary>Asks the player how often to clear the stage, or offers what is missing for it.</summary>
    public void Offer()
    {
        if (Slips < SlipsForOne)
            SupplyPage.OpenForNotes(Slip, Offer, fight);
        else if (ClientData.instance.userData!.GetAP() < Cost)
            UIFrameManager.OpenApRecoverPage("/questpage", Cost);
        else
            AskHowOften();
    }

    private void AskHowOften()
    {
        // A sale may end while the question is open.
        int cost = Cost, most = Math.Min(Slips / SlipsForOne, ClientData.instance.userData!.GetAP() / Math.Max(1, cost));
        Message.AskAmount(
            Caption.Get("battle_mopup_title"), PriceOf(1), Math.Min(LeftToday, most),
            count => CoroutineHub.GetInstance().StartRoutine(Clear(count, cost * count)), PriceOf, isPaid: true);

        string PriceOf(int count) => Caption.Get(
            "battle_mopup_ok_info", $"{cost * count}", Goods.Item(Slip).Name, $"{SlipsForOne * count}",
            Written(quest.QuickLesson(difficulty, team()) * count));
    }

    /// <summary>The level of the player's own figure, which learns with the others and brings oil.</summary>
    private static int LevelOfFigure() => (ClientData.instance.userData?.units ?? [])
        .Where(static unit => UnitDataObject.IsMyMainUnit(unit.id)).Select(static unit => unit.GetLv()).Append(0).Max();

    /// <param name="agreed">The action points that the player has agreed to.</param>
    private IEnumerator Clear(int count, int agreed)
    {
        Belongings before = Belongings.Now();
        int level = LevelOfFigure();
        Reply<MopUpBattle.Answer> reply = new();
        MopUpBattle order = new()
        {
            area = area, quest = quest.id, difficulty = difficulty, units = [.. team()], count = count, agreed = agreed,
        };
        yield return Orders.Run(order, reply);
        // A sale has ended since the page was opened.
        if (reply.Refusal?.Word == Request.CostsMore)
            yield return Activities.Update();
        if (!reply.IsGood)
            yield break;
        SystemSFX.Play(FileManager.LoadBGM(Caption.GetOr("battle_mopup_resultMusic", "")));
        if (reply.Value?.rewardList is { Count: > 0 } brought)
            Reveal.Play(RewardEntry.Of(brought, before), TellOfLevel);
        else
            Message.Tell(Caption.Get("battle_mopup_title"), Caption.Get("battle_mopup_resultEmpty"), TellOfLevel);

        void TellOfLevel()
        {
            if (LevelOfFigure() - level is > 0 and int grown)
                Notice.Show(Caption.Get("Level_oil", $"{grown * Refill.ForLevel}"));
        }
    }
}
