namespace Vellmarch.Client.Lobby.Home;

/// <summary>The changing line of news, and the banners of current events.</summary>
public sealed partial class HomePage
{
    private const float marqueePeriod = 5, MarqueeTime = 0.6f, LineHeight = 34;
    private const float bannerAutoMoveTime = 5;

    private readonly List<string> marqueeStr = [];
    private readonly List<ActivityCard> banners = [];
    private int marqueeIdx, labelIdx, activeBannerIdx, autoDirection = 1;

    /// <summary>When the banners last moved or were touched.</summary>
    private double restingSince;

    /// <summary>The areas of the banners, of their dots and of the running line above them, without those that are hidden.</summary>
    public IEnumerable<Box> NewsBoxes =>
        new Widget[] { bannerFrame, bannerDots, marquee }.Where(static part => part.IsShown()).Select(static part => part.WorldBox);

    private void SetupMarqueeStrs()
    {
        marqueeStr.Clear();
        DateTime now = ClientData.ServerNow;
        marqueeStr.AddRange((ClientData.Tables.marqueeInfos ?? []).Where(line => line.IsInTime(now))
            .Select(static line => line.marquee ?? ""));
        marquee.SetShown(marqueeStr.Count > 0);
    }

    /// <summary>Replaces the line of news: the next one comes in from below while the former leaves upwards.</summary>
    private IEnumerator MarqueeCoroutine()
    {
        while (marqueeStr.Count > 0)
        {
            marqueeIdx = (marqueeIdx + 1) % marqueeStr.Count;
            Label outgoing = marqueeLabels[labelIdx];
            labelIdx = (labelIdx + 1) % marqueeLabels.Length;
            Label incoming = marqueeLabels[labelIdx];
            incoming.Text = marqueeStr[marqueeIdx];
            incoming.Position = incoming.Position with { Y = -LineHeight };
            incoming.MoveTo(incoming.Position with { Y = 0 }, MarqueeTime);
            outgoing.MoveTo(outgoing.Position with { Y = LineHeight }, MarqueeTime);
            yield return Wait.Seconds(marqueePeriod);
        }
    }

    private void SetupActivityData()
    {
        foreach (ActivityCard old in banners)
            old.Destroy();
        banners.Clear();
        DateTime now = ClientData.ServerNow;
        foreach (ActivityInfo info in (ClientData.Tables.activityInfos ?? []).Where(info => info.IsInTime(now)))
        {
            ActivityCard card = new() { Width = BannerWidth, Height = BannerHeight };
            card.Setup(info, banners.Count);
            banners.Add(card);
            actGrid.Children.Add(card);
        }
        bannerFrame.SetShown(banners.Count > 0);
        bannerDots.Count = banners.Count;
        bannerDots.SetShown(banners.Count > 1);
        actGrid.Reposition();
        scrollView.ResetPosition();
        UpdateBannerIdx(0);
    }

    /// <summary>Scrolls the banners back and forth until the player points at them.</summary>
    private void MoveBanners()
    {
        if (scrollView.IsDragging || banners.Exists(static card => card.Hover > 0))
            restingSince = Clock.Time;
        if (banners.Count < 2 || Clock.Time - restingSince < bannerAutoMoveTime)
            return;
        int next = activeBannerIdx + autoDirection;
        if (next < 0 || next >= banners.Count)
            autoDirection = -autoDirection;
        actCenterController.CenterOn(banners[activeBannerIdx + autoDirection].Object);
    }

    private void UpdateBannerIdx(SceneObject centered) => UpdateBannerIdx(Math.Max(0, banners.FindIndex(card => card.Object == centered)));

    private void UpdateBannerIdx(int idx)
    {
        (activeBannerIdx, bannerDots.Current) = (idx, idx);
        restingSince = Clock.Time;
    }
}
