using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>Reopens a stage that has reached its daily limit. Gems replace missing parts of the price.</summary>
public sealed class PlayRecoveryPage() : MessagePage("/recoverplays/")
{
    private CostRow price = null!;

    /// <summary>Offers to reopen a stage; where that is impossible, tells the player that its limit is reached.</summary>
    public static void Offer(int area, QuestObject stage)
    {
        if (stage.weaponConsumeID > 0 && stage.CanRecover())
            UIFrameManager.GetOrAddPage<PlayRecoveryPage>()?.Ask(area, stage);
        else
            Ui.Messages.Message.Tell(Caption.Get("StartQuest"), Caption.Get("PlayLogLimit_reachLimit"));
    }

    protected override Widget BuildBody() => new() { Name = "price", Height = 54, Children = { (price = new CostRow { Name = "costs" }) } };

    private void Ask(int area, QuestObject stage)
    {
        WorkPrice cost = Armory.PriceOf(stage.weaponConsumeID);
        price.Set(Armory.GoodsOf(cost));
        price.Position = new(-price.Width / 2, 0);
        string words = stage.RestRecoverTimes() is >= 0 and int rest ? Caption.Get("RecoverPlayLogKeyContentMain", $"{rest}")
            : Caption.Get("RecoverPlayLogKeyContentAlways");
        bool canPay = price.IsHeld || cost.Gems > 0 && Goods.Gem(cost.Gems).IsHeld;
        if (!price.IsHeld)
            words += "\n" + (canPay ? Caption.Get("RecoverPlayLogKeyContentSub", $"{cost.Gems}")
                : Caption.Get("RecoverPlayLogKeyContentNotEnough"));
        Ask(Caption.Get("RecoverPlayLogKeyTitle"), words, yes: new(
            price.IsHeld ? Caption.Get("Yes") : Caption.Get("Pay_gems", $"{cost.Gems}"),
                () => Orders.Send(new RecoverPlayLog { area = area, quest = stage.id })), no: new(Caption.Get("No")),
                answering: MessageSheet.AnsweringPrice);
        YesButton.Enabled = canPay;
    }
}
