using System.Globalization;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>The page of the bells, with the price, the possible results and the chances of the chosen one.</summary>
public sealed partial class GachaContentPage : SectionPage
{
    private Bell? bell;
    private int ringsTogether;

    public override string URL => "/gachapage/";

    protected override string Outlook => "bells";

    protected override string Lesson => "OpenGacha";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        StartRoutine("open", Load(
            int.TryParse(param.ElementAtOrDefault(2), NumberStyles.None, CultureInfo.InvariantCulture, out int named) ? named : null));
        RevealHill.Prepare();
    }

    public override void OnClose()
    {
        base.OnClose();
        RevealHill.Forget();
    }

    public override void CatchUp()
    {
        base.CatchUp();
        Renew();
    }

    /// <param name="named">The bell to choose; null for the one that is chosen when the answer comes.</param>
    private IEnumerator Load(int? named = null) => BellRinging.Fetch(all =>
    {
        if (all is null)
            BaseLobbyMode.LeaveSection();
        else
            Show(all, named ?? bell?.ID);
    });

    private void Show(IReadOnlyList<Bell> all, int? wanted)
    {
        bells.InPlace(() => bells.Records = all);
        if ((all.FirstOrDefault(one => one.ID == wanted) ?? all.FirstOrDefault()) is not { } first)
            return;
        if (first.ID != bell?.ID)
            bells.ScrollTo(all.ToList().IndexOf(first));
        Choose(first);
    }

    internal void Choose(Bell one)
    {
        bell = one;
        bells.Refresh();
        if (ClientData.GetMasterData()?.lotteryPickUpToken == false)
            gachaShowWheel.Hide();
        else
            gachaShowWheel.Initialize(FamousOf(one));
        ShowChances(one);
        extra.SetShown(one.Extra != "");
        extra.Text = one.Extra;
        (extra.Enabled, extra.Enamel) = one.Lottery.extraMissing > 0 ? (false, Enamel.Teal) : (true, Enamel.Gold);
        ShowPrices(one);
        about.url = one.Lottery.URL ?? "";
    }

    private void ShowChances(Bell one)
    {
        // A bell with many groups needs the room of the promise, of which it has none.
        bool isLong = one.Chances.Count > MostChances - 2;
        float step = isLong ? (FirstChance - LowestChance) / (MostChances - 1) : ChanceHeight;
        bool isMixed =
            one.Chances.SelectMany(static chance => chance.Who.Take(1)).Select(static first => first.Kind).Distinct().Count() > 1;
        chances.Fill(one.Chances, (row, chance, i) =>
        {
            row.Position = new Vector2(0, FirstChance - i * step);
            row.Show(chance, isMixed);
        });
        promise.SetShown(!isLong);
        promise.Position = new Vector2(0, FirstChance - one.Chances.Count * step - 6);
        promise.Text = one.LeastInTen > 0 ? Caption.Get("Bell_promise", Written(one.LeastInTen)) : Caption.Get("Bell_noPromise");
    }

    /// <summary>The goods that a bell is known for: the featured ones, or else the rarest.</summary>
    private static IReadOnlyList<Goods> FamousOf(Bell one) => one.Featured.Count > 0
        ? [.. one.Featured.Select(static id => Goods.Unit(id))]
        : one.Chances.Where(static chance => chance.Who is [{ Kind: GoodsKind.Unit or GoodsKind.Weapon }, ..])
            .MaxBy(static chance => chance.Rarity)?.Who.Take(MostFamous).ToArray() ?? [];

    private void AskExtra()
    {
        if (bell is { } one)
            StartRoutine("extra", OfferExtra(one.ID));
    }

    /// <summary>Asks for the extra that a bell may have, and takes it when the player wants it.</summary>
    private IEnumerator OfferExtra(int id)
    {
        Reply<GachaExtraFeatures.Answer> offer = new();
        yield return Server.Do(new GachaExtraFeatures { lotteryID = id, isAsk = true }, offer);
        if (offer.Value is { } asked)
            Message.Ask(asked.title, asked.msg, () => TakeExtra(id));
    }

    private void TakeExtra(int id) => Orders.Send(new GachaExtraFeatures { lotteryID = id, isAsk = false }, taken =>
    {
        Message.Tell(taken!.title, taken.msg);
        if (this.IsShown())
            StartRoutine("open", Load());
    });

    private void Follow()
    {
        if (bell is { } one)
            ShowPrices(one);
    }

    private void ShowPrices(Bell one)
    {
        int has = one.Price.Held;
        ringsTogether = one.Together;
        once.SetShown(one.Lottery.Allows(1));
        together.SetShown(ringsTogether > 1);
        together.Enamel = one.Lottery.Allows(1) ? Enamel.Teal : Enamel.Gold;
        once.Show(Caption.Get("Bell_once"), one.Price, one.UsualPrice);
        together.Show(
            Caption.Get("Bell_times", Written(ringsTogether)), one.Price with { Amount = one.Price.Amount * ringsTogether },
            one.UsualPrice * ringsTogether);
        (once.Enabled, together.Enabled) = (one.MostNow >= 1, one.MostNow >= ringsTogether);
        rest.Text = one.LeftToday == 0 ? Caption.Get("Bell_tomorrow")
            : one.MostNow < 1 ? Caption.Get("Bell_short", Written(one.Price.Amount - has), one.Price.Name)
            : Caption.Get(
                "Bell_rest", Written(has), Written(has - (together.Enabled ? ringsTogether : 1) * one.Price.Amount), one.Price.Name);
    }

    private void Ring(int times)
    {
        if (bell is { } one)
            BellRinging.Ring(one, times, Renew);
    }

    private void Renew()
    {
        // The player may have left meanwhile.
        if (this.IsShown())
            StartRoutine("open", Load());
    }

    private void ShowOdds()
    {
        if (bell is { } one)
            UIFrameManager.GetOrAddPage<OddsPanel>()?.Show(one);
    }
}
