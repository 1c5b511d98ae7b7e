namespace Vellmarch.Client.Lobby.Settings;

public sealed partial class SystemSettingPage
{
    private const float SheetWidth = 600, RowWidth = 520, FirstRow = 150;

    private BrassSlider BGVolumn = null!, SVolumn = null!, CVVolumn = null!;
    private Switch SwitchPushLabel = null!, SwitchBuffFXLabel = null!, SwitchAllyLabel = null!, fullScreen = null!;
    private Button giftButton = null!, newsButton = null!;

    protected override string TitleCaption => "Settings";

    protected override void Build()
    {
        base.Build();
        Children.Add(SettingTabs.Make(this));
        Children.Add(new LacquerPanel
        {
            Name = "sounds", Width = SheetWidth, Position = new Vector2(-320, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(0,
                    Row(0, "Settings_music", BGVolumn = new BrassSlider
                    {
                        Name = "music", Changed = Preferences.SetMusicVolume, Settled = KeepVolumes,
                    }),
                    Row(1, "Settings_effects", SVolumn = new BrassSlider
                    {
                        Name = "effects", Changed = ChangeSystemVolumn, Settled = KeepVolumes,
                    }),
                    Row(2, "Settings_voices", CVVolumn = new BrassSlider
                    {
                        Name = "voices", Changed = ChangeCVVolumn, Settled = KeepVolumes,
                    }),
                    Row(3, "Settings_fullScreen", fullScreen = new Switch
                    {
                        Name = "full screen", Changed = static on => Host.IsFullScreen = on,
                    }),
                    Row(4, "Settings_push", SwitchPushLabel = new Switch { Name = "reminders", Clicked = SwitchPush }),
                    Row(5, "Settings_buffs", SwitchBuffFXLabel = new Switch { Name = "buff effects", Clicked = SwitchBuffFX }),
                    new RoundButton
                    {
                        Name = "about buffs", Icon = "HelpCircle", Diameter = 34,
                        Position = new Vector2(140, FirstRow - 5 * SettingRow.RowHeight), Clicked = ShowSwitchBuffInfo,
                    },
                    Row(6, "Settings_ally", SwitchAllyLabel = new Switch { Name = "random ally", Clicked = SwitchRandomAlly })),
            },
        });
        Children.Add(new LacquerPanel
        {
            Name = "account", Width = SheetWidth, Position = new Vector2(320, 0), Parts = { Frame.Fill() },
            Children =
            {
                new Table
                {
                    Gap = new Vector2(0, 14), Pivot = Pivot.Center,
                    Children =
                    {
                        Action("rename", "ChangeIDTitle", "RenameOutline", ChangeAvatarName),
                        Action("look", "ChangeAvatarSkin", "TshirtCrew", ChangeAvatarSkin),
                        Action("transfer", "Settings_transfer", "SwapHorizontal", TransformAccount),
                        (giftButton = Action("gift code", "EnterGiftCode", "Gift", EnterSpecialGift)),
                        (newsButton = Action("news board", "Title_News", "Newspaper", WatchAnnouncement)),
                        new TealButton
                        {
                            Name = "to title", Caption = "BackToOp", Icon = "Logout", Width = 380, Height = 56, Clicked = GoBackOp,
                        },
                    },
                },
            },
        });
    }

    private static SettingRow Row(int number, string caption, Widget value) =>
        new(caption, value, RowWidth) { Position = new Vector2(0, FirstRow - number * SettingRow.RowHeight) };

    private static TealButton Action(string name, string caption, string icon, Action clicked) =>
        new() { Name = name, Caption = caption, Icon = icon, Width = 380, Height = 56, Clicked = clicked };
}
