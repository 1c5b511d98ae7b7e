using System.Collections;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>Opens a stage again that was played as often as a day allows. Gems stand in for what is missing of the price.</summary>
public sealed class PlayRecoveryPage() : MessagePage("/recoverplays/")
{
    private CostRow price = null!;

    /// <summary>Offers to open a stage again where that can be done, and else tells that it is enough for now.</summary>
    public static void Offer(int area, QuestObject stage)
    {
        if (stage.HasRecoverLimit() && stage.CanRecover())
            UIFrameManager.GetOrAddPage<PlayRecoveryPage>()?.Ask(area, stage);
        else
            BaseLobbyMode.OpenMsg(Caption.Get("StartQuest"), Caption.Get("PlayLogLimit_reachLimit"), null);
    }

    protected override Widget BuildBody() => new() { Name = "price", Height = 54, Children = { (price = new CostRow { Name = "costs" }) } };

    private void Ask(int area, QuestObject stage)
    {
        WorkPrice cost = Armory.PriceOf(stage.weaponConsumeID);
        price.Set(Armory.GoodsOf(cost));
        price.Position = new(-price.Width / 2, 0);
        string words = Caption.Get("RecoverPlayLogKeyContentMain", $"{stage.RestRecoverTimes()}");
        if (!price.IsHeld)
            words += "\n" + (cost.Gems > 0 ? Caption.Get("RecoverPlayLogKeyContentSub", $"{cost.Gems}") : Caption.Get("RecoverPlayLogKeyContentNotEnough"));
        bool canPay = price.IsHeld || cost.Gems > 0 && Purse.AmountOf("gem", 0) >= cost.Gems;
        Ask(Caption.Get("RecoverPlayLogKeyTitle"), words, yes: new(Caption.Get("Yes"), _ => CoroutineHub.GetInstance().StartRoutine(Recover(area, stage.id))), no: new(Caption.Get("No"), null));
        YesButton.Enabled = canPay;
    }

    private static IEnumerator Recover(int area, int stage)
    {
        Reply<string> reply = new();
        yield return Server.Do(new RecoverPlayLog { area = area, quest = stage }, reply);
        if (reply.IsGood)
            yield return AccountRefresh.AfterOrder();
    }
}
