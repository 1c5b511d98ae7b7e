using System.Numerics;
using Vellmarch.Client.App;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Settings;

public sealed partial class SystemSettingPage
{
    private const float SheetWidth = 580, RowWidth = 520, RowHeight = 50, FirstRow = 182;

    private BrassSlider BGVolumn = null!, SVolumn = null!, CVVolumn = null!;
    private Switch SwitchPushLabel = null!, SwitchBuffFXLabel = null!, SwitchAllyLabel = null!, fullScreen = null!;
    private ChoiceRow<Chip> textSize = null!;
    private Button giftButton = null!, newsButton = null!;

    protected override string TitleCaption => "Settings";

    protected override void Build()
    {
        base.Build();
        Children.Add(SettingTabs.Make(URL));
        Children.Add(new LacquerPanel
        {
            Name = "sounds", Width = SheetWidth, Position = new Vector2(-310, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(0,
                    Row(0, "Settings_music", BGVolumn = new BrassSlider
                    {
                        Name = "music", Changed = ChangeBackgroundVolumn, Settled = KeepVolumes,
                    }),
                    Row(1, "Settings_effects", SVolumn = new BrassSlider
                    {
                        Name = "effects", Changed = ChangeSystemVolumn, Settled = KeepVolumes,
                    }),
                    Row(2, "Settings_voices", CVVolumn = new BrassSlider
                    {
                        Name = "voices", Changed = ChangeCVVolumn, Settled = KeepVolumes,
                    }),
                    Row(3, "Settings_text", textSize = new ChoiceRow<Chip>(92, 34, "Settings_text_0", "Settings_text_1", "Settings_text_2")
                    {
                        Name = "text size", Chosen = ScreenSettings.ChooseText,
                    }),
                    SwitchRow(4, "Settings_fullScreen", fullScreen = new Switch
                    {
                        Name = "full screen", Changed = static on => Host.IsFullScreen = on,
                    }),
                    SwitchRow(5, "Settings_push", SwitchPushLabel = new Switch { Name = "reminders", Changed = SwitchPush }),
                    SwitchRow(6, "Settings_buffs", SwitchBuffFXLabel = new Switch { Name = "buff effects", Changed = SwitchBuffFX }),
                    new RoundButton
                    {
                        Name = "about buffs", Icon = "HelpCircle", Diameter = 34, Position = new Vector2(140, FirstRow - 6 * RowHeight),
                        Clicked = ShowSwitchBuffInfo,
                    },
                    SwitchRow(7, "Settings_ally", SwitchAllyLabel = new Switch { Name = "random ally", Changed = SwitchRandomAlly })),
            },
        });
        Children.Add(new LacquerPanel
        {
            Name = "account", Width = SheetWidth, Position = new Vector2(310, 0), Parts = { Frame.Fill() },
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
                        (newsButton = Action("news", "Title_News", "Newspaper", WatchAnnouncement)),
                        new CoralButton
                        {
                            Name = "to title", Caption = "BackToOp", Icon = "Logout", Width = 380, Height = 56, Clicked = GoBackOp,
                        },
                    },
                },
            },
        });
    }

    private static Widget Row(float number, string caption, Widget value)
    {
        value.Position = new Vector2(RowWidth / 2 - (value.Pivot == Pivot.Left ? value.Width : value.Width / 2), 0);
        return new Widget
        {
            Name = caption, Width = RowWidth, Height = RowHeight, Position = new Vector2(0, FirstRow - number * RowHeight),
            Children =
            {
                new Label
                {
                    Caption = caption, Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Left,
                    Position = new Vector2(-RowWidth / 2, 0),
                },
                value,
            },
        };
    }

    private static Widget SwitchRow(float number, string caption, Switch value) => value.Row = Row(number, caption, value);

    private static TealButton Action(string name, string caption, string icon, Action clicked) =>
        new() { Name = name, Caption = caption, Icon = icon, Width = 380, Height = 56, Clicked = clicked };
}

/// <summary>The parts of the settings.</summary>
internal static class SettingTabs
{
    private static readonly (string URL, string Caption)[] All = [("/systempage/", "Settings"), ("/themespage/", "Themes")];

    public static Widget Make(string current)
    {
        Widget tabs = SectionPage.Frame.Above();
        tabs.Name = "tabs";
        for (int i = 0; i < All.Length; i++)
        {
            string target = All[i].URL;
            Tab tab = new() { Name = "tab " + All[i].Caption, Caption = All[i].Caption, IsOn = target == current };
            tab.Position = new Vector2(378 + i * 142, tab.Height / 2);
            tab.Changed = on =>
            {
                if (!on || target == current)
                    return;
                UIFrameManager.CloseURL(current);
                UIFrameManager.GoURL(target);
                (tab.IsOn, tabs.Object.Children[Array.FindIndex(All, entry => entry.URL == current)].Get<Tab>()!.IsOn) = (false, true);
            };
            tabs.Children.Add(tab);
        }
        return tabs;
    }
}
