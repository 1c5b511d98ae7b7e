using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Data;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Overlays;

/// <summary>What came out of a box that was opened. It is set up first and opened then.</summary>
public sealed class RewardResultPage : LobbyPanel
{
    private const float ListWidth = 770;

    private Label titleLabel = null!, hintLabel = null!;
    private RecordList<RewardEntry, RewardResultCard> list = null!;

    public override string URL => "/rewardresultpage/";

    /// <param name="oldUnits">The player's units before they came.</param>
    /// <param name="oldLibrary">The library before they came.</param>
    public void Setup(List<GiftContent> inputResult, List<UnitObject> oldUnits, List<UnitLibraryObj> oldLibrary, string title = "", string hint = "")
    {
        titleLabel.Text = title != "" ? title : Caption.Get("RewardPage_title");
        hintLabel.Text = hint;
        list.Records = RewardEntry.Of(inputResult, oldUnits, oldLibrary);
    }

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        list.Shown.Select(static entry => entry.Cell).ArriveInTurn();
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "rewards", Width = ListWidth + 60, Height = 536,
        Children =
        {
            (titleLabel = new Label { Name = "title", Style = Lettering.Heading, Width = 640, Position = new Vector2(0, 224) }),
            new Rule { Width = 460, Position = new Vector2(0, 198) },
            (list = new(new(124, 150, PerLine: 6), static () => new RewardResultCard(), static (card, reward) => card.Show(reward))
            {
                Name = "goods", Width = ListWidth, Height = 316, Ground = Palette.Cream, Position = new Vector2(0, 26),
            }),
            (hintLabel = new Label { Name = "hint", Style = Lettering.Label, Width = 640, Position = new Vector2(0, -156) }),
            new TealButton { Name = "ok", Caption = "Confirm", Width = 200, Height = 56, Position = new Vector2(0, -216), Clicked = ClosePage },
        },
    };

    private void ClosePage()
    {
        ButtonSFX.Close();
        Close();
    }
}

/// <summary>A reward, with a ribbon for new companions and a word for those that have come before.</summary>
public sealed class RewardResultCard : CommonlyCard
{
    private readonly Ribbon ribbon;
    private readonly Label limit;

    public RewardResultCard()
    {
        Children.Add(ribbon = new Ribbon { Caption = "Reward_new", IsGold = true, Height = 22, Position = new Vector2(0, 66) });
        Children.Add(limit = new Label { Name = "limit", Style = Lettering.Strong.At(14).In(Palette.Gleam).Outlined(1.6f), Width = 76, Position = new Vector2(0, -8) });
    }

    public void Show(RewardEntry reward)
    {
        Setup(reward.Goods);
        ribbon.SetShown(reward.IsNew);
        limit.SetShown(reward.IsFull || reward.Limit > 0);
        limit.Text = reward.IsFull ? Caption.Get("gacha_inGift") : Caption.Get("Reward_limit", reward.Limit.ToString(CultureInfo.InvariantCulture));
    }
}
