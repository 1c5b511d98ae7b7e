using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Settings;

public sealed partial class SystemSettingPage
{
    private const float ColumnWidth = 520, RowHeight = 68;

    private BrassSlider BGVolumn = null!, SVolumn = null!, CVVolumn = null!;
    private Switch SwitchPushLabel = null!, SwitchBuffFXLabel = null!, SwitchAllyLabel = null!;
    private Button giftButton = null!, newsButton = null!;

    protected override void Build()
    {
        Depth = 10;
        Children.Add(new Backdrop());
        Children.Add(new PageHead { Caption = "Settings", Back = Leave, Position = new Vector2(-616, 256) });
        Children.Add(SettingTabs.Make(URL));
        Children.Add(new LacquerPanel
        {
            Name = "sounds", Width = ColumnWidth + 60, Height = 500, Position = new Vector2(-310, -50),
            Children =
            {
                Row(0, "Settings_music", BGVolumn = new BrassSlider { Name = "music", Changed = ChangeBackgroundVolumn }),
                Row(1, "Settings_effects", SVolumn = new BrassSlider { Name = "effects", Changed = ChangeSystemVolumn }),
                Row(2, "Settings_voices", CVVolumn = new BrassSlider { Name = "voices", Changed = ChangeCVVolumn }),
                new Rule { IsBright = true, Width = 420, Position = new Vector2(0, 10) },
                Row(3.4f, "Settings_push", SwitchPushLabel = new Switch { Name = "reminders", Changed = SwitchPush }),
                Row(4.4f, "Settings_buffs", SwitchBuffFXLabel = new Switch { Name = "buff effects", Changed = SwitchBuffFX }),
                new RoundButton { Name = "about buffs", Icon = "HelpCircle", Diameter = 34, Position = new Vector2(4, 196 - 4.4f * RowHeight), Clicked = ShowSwitchBuffInfo },
                Row(5.4f, "Settings_ally", SwitchAllyLabel = new Switch { Name = "random ally", Changed = SwitchRandomAlly }),
            },
        });
        Children.Add(new LacquerPanel
        {
            Name = "account", Width = ColumnWidth + 60, Height = 500, Position = new Vector2(310, -50),
            Children =
            {
                new Table
                {
                    Gap = new Vector2(0, 18), Pivot = Pivot.Center,
                    Children =
                    {
                        Action("rename", "ChangeIDTitle", "RenameOutline", ChangeAvatarName),
                        Action("look", "ChangeAvatarSkin", "TshirtCrew", ChangeAvatarSkin),
                        Action("transfer", "Settings_transfer", "SwapHorizontal", TransformAccount),
                        (giftButton = Action("gift code", "EnterGiftCode", "Gift", EnterSpecialGift)),
                        (newsButton = Action("news", "Title_News", "Newspaper", WatchAnnouncement)),
                        new CoralButton { Name = "to title", Caption = "BackToOp", Icon = "Logout", Width = 380, Height = 56, Clicked = GoBackOp },
                    },
                },
            },
        });
    }

    private static Widget Row(float number, string caption, Widget value)
    {
        value.Position = new Vector2(ColumnWidth / 2 - value.Width / 2, 0);
        return new Widget
        {
            Name = caption, Width = ColumnWidth, Height = RowHeight, Position = new Vector2(0, 196 - number * RowHeight),
            Children = { new Label { Caption = caption, Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Left, Position = new Vector2(-ColumnWidth / 2, 0) }, value },
        };
    }

    private static TealButton Action(string name, string caption, string icon, Action clicked) =>
        new() { Name = name, Caption = caption, Icon = icon, Width = 380, Height = 56, Clicked = clicked };
}

/// <summary>The parts of the settings.</summary>
internal static class SettingTabs
{
    private static readonly (string URL, string Caption)[] All = [("/systempage/", "Settings"), ("/themespage/", "Themes")];

    public static Widget Make(string current)
    {
        Widget tabs = new() { Name = "tabs", Position = new Vector2(470, 222) };
        for (int i = 0; i < All.Length; i++)
        {
            string target = All[i].URL;
            Tab tab = new() { Name = "tab " + All[i].Caption, Caption = All[i].Caption, IsOn = target == current, Position = new Vector2((i - 0.5f) * 142, 0) };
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
