using Vellmarch.Client.Lobby.YardWindows;

namespace Vellmarch.Client.Lobby.Yard;

public sealed partial class LobbyMode
{
    private const float Border = Measures.Margin;

    private Widget homeSetParent = null!, guildSetParent = null!;
    private Panel front = null!, PopupLayer = null!;
    private PageHead Head = null!;
    private SwitchGuildButton LobbySwitchGuildButton = null!;
    private GoNextStageButton nextStageButton = null!;
    private KeyHint dragHint = null!;
    private Transition curtain = null!;
    private SwitchBGM hallMusic = null!;

    protected override void Build()
    {
        ButtonController back = new() { location = this, useBackKey = true };
        Children.Add(new Widget
        {
            Name = "music", Size = Vector2.Zero, Parts = { (hallMusic = new SwitchBGM { BGMPath = HallMusic, fadeIn = 1, fadeOut = 1 }) },
        });
        hallMusic.Hide();
        Children.Add(PopupLayer = new Panel { Name = "words", Width = Width, Height = Height });
        Children.Add(front = new Panel
        {
            Name = "front", Width = Width, Height = Height,
            Children =
            {
                (homeSetParent = new Widget
                {
                    Name = "Home", Size = Vector2.Zero,
                    Children =
                    {
                        Icon("icon_quest", "MapMarkerPath", Enamel.Gold, new(13, 2.5f, 7),
                            static () => UIFrameManager.GetOrAddPage<QuestPanel>()?.openMainQuest()),
                        Icon("icon_team", "AccountGroup", Enamel.Teal, new(7.4f, 2.6f, 9), TeamMode.Open),
                        Icon("icon_shop", "Storefront", Enamel.Teal, new(13.4f, 3, 9.7f), static () => ItemPanel.Open()),
                        Icon("icon_gift", "Gift", Enamel.Coral, new(8, 2.7f, 5), UIFrameManager.Open<GiftPanel>, "newGift"),
                        Icon("icon_gacha", "BellRing", Enamel.Gold, new(9.5f, 4.2f, 12.2f), UIFrameManager.Open<LotteryPanel>),
                        Icon("icon_sns", "Forum", Enamel.Teal, new(10, 2.3f, 8), UIFrameManager.Open<SNSPanel>, "newPost", "newRequest"),
                        Icon("icon_pvp", "SwordCross", Enamel.Coral, new(3, 3.9f, 4), UIFrameManager.Open<PVPSelectorPanel>),
                        Icon("icon_sys", "Cog", Enamel.Paper, new(3, 3.7f, 11), UIFrameManager.Open<SystemPanel>),
                    },
                }),
                (guildSetParent = new Widget
                {
                    Name = "Guild", Size = Vector2.Zero,
                    Children =
                    {
                        Icon("icon_chat", "Forum", Enamel.Gold, new(12.6f, 2.4f, 6.6f), UIFrameManager.Open<SNSPanel>),
                        Icon("icon_raid", "SkullCrossbones", Enamel.Coral, new(8, 3.9f, 9.4f),
                            UIFrameManager.Open<RaidPanel>),
                    },
                }),
                (Head = new PageHead
                {
                    // As wide as the words, since nobody's speech may cover it.
                    Name = "head", Width = 360, Back = back.OnIconClick, Position = new Vector2(-616, 256),
                    Parts = { back, Anchor.Upright(top: 70) },
                }),
                (LobbySwitchGuildButton = new SwitchGuildButton
                {
                    Clicked = SwitchView,
                    Parts = { new Anchor { Area = AnchorArea.Page, Left = new Edge(0, Border), Bottom = new Edge(0, Border) } },
                }),
                (dragHint = new KeyHint
                {
                    Name = "drag", Key = "Yard_drag", Caption = "Yard_look", Position = new Vector2(-210, 0),
                    Parts = { Anchor.Upright(bottom: 30) },
                }),
                (nextStageButton = new GoNextStageButton
                {
                    Name = "way on", Enamel = Enamel.Gold, Icon = "FlagVariant", Width = 330, Height = Measures.GreatButton,
                    Parts = { new Anchor { Area = AnchorArea.Page, Right = new Edge(1, -Border), Bottom = new Edge(0, Border) } },
                }),
            },
        });
        Children.Add(curtain = new Transition());
    }

    private FlyingIconObject Icon(string id, string sign, Enamel enamel, Vector3 place, Action door, params string[] news) =>
        icons[id] = new FlyingIconObject(id, sign, enamel, place, news) { Clicked = () => Enter(id, door) };
}
