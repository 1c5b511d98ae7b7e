using Vellmarch.Client.App;
using Vellmarch.Client.Lobby;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Stories;

/// <summary>
/// Screenshots of stories and lessons, and of the places where they are told again to a player who has come as far as the fen.
/// </summary>
public static class StoryShots
{
    [AddsShots]
    public static void Register()
    {
        Shots.Add("story", () => TellStory("s1_0", lines: 2));
        Shots.Add("story-answers", () => TellStory("s1_0", lines: 4));
        Shots.Add("story-answers-two", () => TellStory("s1_3a", lines: 5));
        Shots.Add("story-talk", () => TellStory("s1_1b", lines: 5));
        Shots.Add("story-log", () => TellStory("s1_1b", lines: 8, "story log"));
        Shots.Add("story-end", () => TellStory("s6_6c", lines: 4));
        Shots.Add("review", () => Visit("/review/"));
        Shots.Add("review-letters", () => Visit("/review/", "PlotReview_Letters"));
        Shots.Add("review-lessons", () => Visit("/review/", "PlotReview_Lessons"));
        Shots.Add("quests-told", () => Visit("/questpage/1"));
        Shots.Add("lesson", () => Explain("/questpage/1", "Tut/Quest"));
        Shots.Add("lesson-battle", ExplainBattle);
        Shots.Add("lesson-company", () => Explain("/teampage/", "Tut/Team_Group"));
    }

    private static IEnumerator Visit(string url, params string[] buttons)
    {
        yield return AppShots.EnterLobby();
        UserDataObject account = ClientData.instance.userData!;
        account.questComplete = new() { ["1"] = [6, 1, 1, 1, 1, 1, 1], ["2"] = [3, 1, 1, 1], ["2000"] = [1, 1] };
        BaseLobbyMode.CloseHomePage();
        UIFrameManager.GoURL(url);
        yield return Wait.Seconds(1);
        foreach (string button in buttons)
            SceneObject.Find(button)?.Get<Engine.Interface.Button>()?.Click();
        yield return Wait.Seconds(1);
    }

    private static IEnumerator ExplainBattle()
    {
        yield return AppShots.EnterLobby();
        ClientFlag.SetNew("FirstBattle", true);
        foreach (string button in (string[])["march on", "set out", "to battle", "skip"])
            yield return AppShots.Press(button);
        yield return Wait.Until("the lesson", static () => SceneObject.Find("lesson") != null, 60);
        yield return Wait.Seconds(2);
    }

    private static IEnumerator Explain(string url, string lesson)
    {
        yield return Visit(url);
        CoroutineHub.GetInstance().StartRoutine(EventMode.Play(lesson));
        yield return Wait.Seconds(2);
    }

    private static IEnumerator TellStory(string name, int lines, params string[] buttons)
    {
        yield return AppShots.EnterLobby();
        CoroutineHub.GetInstance().StartRoutine(EventMode.Play(name));
        for (int i = 0; i < lines; i++)
        {
            yield return Wait.Seconds(1);
            yield return AppShots.Press("read on");
        }
        yield return Wait.Seconds(2);
        foreach (string button in buttons)
            yield return AppShots.Press(button);
        yield return Wait.Seconds(1);
    }
}
