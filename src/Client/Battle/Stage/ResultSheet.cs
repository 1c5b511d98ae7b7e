using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The last word of a battle: what was won, or another try.</summary>
public sealed class ResultSheet : Panel
{
    private const float CardStep = 92;
    private const int MostCards = 5;

    private readonly PaperPanel sheet;

    /// <param name="won">Whether the player has won.</param>
    /// <param name="problem">What went wrong with the server's answer; "" for nothing.</param>
    /// <param name="bonus">How many times the experience counts.</param>
    /// <param name="goHome">Leaves the battle.</param>
    /// <param name="tryAgain">Begins it anew; null where that cannot be.</param>
    public ResultSheet(bool won, string problem, int bonus, Action goHome, Action? tryAgain)
    {
        (Name, OnTop, Depth, Width, Height) = ("result", true, 50, Screen.LayoutWidth, Screen.LayoutHeight);
        sheet = new PaperPanel
        {
            Width = 600, Height = 420,
            Children =
            {
                new Label { Name = "outcome", Caption = won ? "Battle_won" : "Battle_lost", Style = Lettering.Heading.At(36), Position = new Vector2(0, 150) },
                new Rule { Width = 400, Position = new Vector2(0, 118) },
                new GoldButton { Name = "go home", Caption = "Battle_goHome", Width = 240, Position = new Vector2(tryAgain is null ? 0 : -130, -150), Clicked = goHome },
            },
        };
        Children.Add(new Shade { Darkness = 0.5f });
        Children.Add(sheet);
        if (tryAgain != null)
            sheet.Children.Add(new TealButton { Name = "try again", Caption = "Battle_tryAgain", Width = 240, Position = new Vector2(130, -150), Clicked = tryAgain });
        if (problem != "" || !won)
            AddWords(problem != "" ? problem : Caption.Get("Battle_lostHint") + (tryAgain is null ? "" : "\n" + Caption.Get("StageFailedRetryCost3", Caption.Get("Gem"), "1")), 0);
        else if (ClientData.instance.stageCache is { } stage)
            ShowGains(stage, bonus);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        SystemSFX.Play("SFX/System/ok");
        sheet.PopIn();
    }

    private void ShowGains(StageCache stage, int bonus)
    {
        int party = Math.Max(1, stage.userUnits?.Values.FirstOrDefault()?.Length ?? 1);
        AddWords(Caption.Get("StageGold", Number(stage.gold)) + "\n" + Caption.Get(bonus > 1 ? "Battle_expUnhurt" : "Battle_exp", Number(stage.exp * bonus / party)), 70);
        DropItem[] goods = [.. (stage.reward ?? []).Take(MostCards)];
        for (int i = 0; i < goods.Length; i++)
        {
            Vector2 place = new((i - (goods.Length - 1) / 2f) * CardStep, -28);
            GoodsFrame card = new() { Name = $"reward {i + 1}", Position = place };
            card.ShowGoods(goods[i].type ?? "", goods[i].value, $"x{goods[i].amount}");
            sheet.Children.Add(card);
            string name = ClientData.instance.GetAnyName(goods[i].type ?? "", goods[i].value);
            sheet.Children.Add(new Label { Text = name, Style = Lettering.Small, Width = CardStep - 4, Height = 34, Wraps = true, Align = new Vector2(0.5f, 1), Position = place - new Vector2(0, 56) });
        }
    }

    private void AddWords(string text, float y) => sheet.Children.Add(new Label
    {
        Name = "gains", Text = text, Style = Lettering.Body.At(19), Width = 500, Height = y == 0 ? 180 : 80, Wraps = true, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, y),
    });

    private static string Number(int value) => value.ToString("N0", CultureInfo.InvariantCulture);
}
