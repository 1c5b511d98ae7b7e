using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.LoginBonus;

/// <summary>
/// Login rewards of a campaign. Each campaign has a page of its own, made from the template that its record names. The server
/// has already given the presents.
/// </summary>
public sealed partial class LoginExtraRewardPage : LobbyPanel
{
    private const float StampAfter = 0.6f;

    private readonly List<RewardCard> contentList = [];
    private LoginCallback? callback;

    public delegate void LoginCallback();

    /// <summary>The campaign that the page shows.</summary>
    public string CampaignID { get; set; } = "";

    public override string URL => $"/campaign {CampaignID}/";

    /// <summary>The caption of the page's title.</summary>
    public required string Title { get; init; }

    /// <summary>The picture behind the title.</summary>
    public required string View { get; init; }

    // Captions with "{0}" for the date; "" shows none.
    public string timeFormat_begin { get; init; } = "";
    public string timeFormat_ends { get; init; } = "";

    /// <summary>Shows a campaign of the account.</summary>
    /// <param name="cb">Called when the player has closed the page.</param>
    public void Setup(int idx, LoginCallback cb)
    {
        if (ClientData.instance.userData?.loginExtraRewardList?.ElementAtOrDefault(idx) is not { } campaign)
        {
            Log.Warning($"loginExtraRewardList is empty or cannot find idx [{idx}]");
            return;
        }
        callback = cb;
        titleLabel.Text = Caption.Get(Title);
        messageLabel.Text = campaign.message ?? "";
        timeLabel.Text = TimeOf(campaign);
        view.Texture = FileManager.LoadAsset<Texture>(View);
        Fill(campaign);
        UIFrameManager.GoURL(URL);
    }

    public override void OnClose()
    {
        bool wasOpen = isOK;
        base.OnClose();
        if (wasOpen)
            callback?.Invoke();
    }

    private void Fill(LoginExtraReward campaign)
    {
        foreach (RewardCard old in contentList)
            old.Destroy();
        contentList.Clear();
        foreach (LoginExtraRewardObj present in campaign.content ?? [])
        {
            RewardCard card = new() { Width = CardWidth, Height = CardHeight };
            string day = Caption.Get("DadilyRewardTitle_s", $"{present.day}");
            card.Setup(present.Goods, day, present.day, campaign.today);
            card.Stamp(StampAfter);
            contentList.Add(card);
            cells.Children.Add(card);
        }
    }

    /// <summary>Describes when the campaign runs; "" for permanent ones.</summary>
    private string TimeOf(LoginExtraReward campaign)
    {
        DateTime ends = campaign.rule == LoginExtraReward.Regression
            && DateTimeTextConverter.TryParse(ClientData.instance.userData?.regressionStateEndDate, out DateTime own)
            ? own
            : campaign.time?.GetEndTime() ?? default;
        string begins = Written(timeFormat_begin, campaign.time?.GetBeginTime() ?? default);
        return string.Join(" ~ ", new[] { begins, Written(timeFormat_ends, ends) }
            .Where(static part => part != ""));

        static string Written(string format, DateTime date) => format == "" || date == default ? ""
            : Caption.Dates.Fill(format, ServerClock.OnOwnClock(date));
    }
}
