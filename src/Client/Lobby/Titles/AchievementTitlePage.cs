using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Titles;

/// <summary>What the player may be called, what it takes, and what comes with it.</summary>
public sealed partial class AchievementTitlePage : SectionPage
{
    /// <summary>The first stands for all of them.</summary>
    private static readonly (string Word, string Icon)[] Subjects =
        [("All", "Medal"), ("Story", "BookOpenVariant"), ("Company", "AccountGroup"), ("Pockets", "Basket")];

    private IReadOnlyList<TitleInfo> titles = [];

    public override string URL => "/achievementtitlepage/";

    protected override string Lesson => "OpenTitles";

    protected override string TitleCaption => "Title_page";

    public void Show(IReadOnlyList<TitleInfo> known)
    {
        titles = known;
        TitleInfo? worn = known.FirstOrDefault(static title => title.IsWorn);
        int earned = known.Count(static title => title.State != TitleState.Undone);
        wornName.Text = Caption.Get("Title_youAre", worn?.Title ?? Caption.Get("None"), $"{earned}", $"{known.Count}");
        List();
    }

    /// <summary>A second press takes the title away again; then the sheet tells how far the player has come.</summary>
    public void Select(TitleInfo? title) => list.Choose(title is null || title == list.Current ? [] : [title]);

    /// <param name="values">In the order of the rows: companions, weapons, met at all, stages, titles, gems.</param>
    public void ShowRoad(params ReadOnlySpan<string> values)
    {
        for (int i = 0; i < values.Length; i++)
            figures[i].Value = values[i];
    }

    private void List()
    {
        int subject = kinds.Current;
        list.Records = [.. titles.Where(title => subject == 0 || title.Kind == Subjects[subject].Word)];
    }

    private void ShowChosen()
    {
        titleInfo.SetShown(list.Current is not null);
        myData.SetShown(list.Current is null);
        if (list.Current is not null)
            ShowTitle(list.Current);
    }

    private void ShowTitle(TitleInfo title)
    {
        (ribbon.Text, description.Text) = (title.Title, Caption.GetAchievementTitleDesc(title.Id));
        for (int i = 0; i < MostGoals; i++)
        {
            bool has = i < title.Goals.Count;
            goals[i].SetShown(has);
            progress[i].SetShown(has && title.Goals[i] is { Needed: > 1, IsMet: false } && title.State == TitleState.Undone);
            if (!has)
                continue;
            TitleGoal goal = title.Goals[i];
            bool isMet = goal.IsMet || title.State != TitleState.Undone;
            (goals[i].Text, goals[i].Met, goals[i].Gain) = (goal.Text, isMet ? Met.Yes : Met.Open, isMet || goal.Needed <= 1 ? "" : $"{goal.Now} / {goal.Needed}");
            progress[i].Value = goal.Now / (float)Math.Max(goal.Needed, 1);
        }
        for (int i = 0; i < MostRewards; i++)
        {
            rewards[i].SetShown(i < title.Rewards.Count);
            if (i < title.Rewards.Count)
                rewards[i].ShowGoods(title.Rewards[i].Type, title.Rewards[i].Id, $"x{title.Rewards[i].Amount}");
            rewards[i].SetAlpha(title.State == TitleState.DoneAndReceived ? 0.5f : 1);
        }
        (act.Caption, act.Icon, act.Enabled) = title.State switch
        {
            TitleState.Undone => ("Title_notYet", "LockOutline", false),
            TitleState.DoneButNotReceived => ("Title_claim", "Gift", true),
            _ => (title.IsWorn ? "Title_takeOff" : "Title_wear", "Medal", true),
        };
        act.Invites = title.State == TitleState.DoneButNotReceived;
    }
}
