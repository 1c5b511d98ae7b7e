using System.Globalization;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Deploy;

public sealed partial class DeployPage
{
    private static readonly int[] Supporters = [2007, -1, 2012, -1];

    private static readonly Stock[][] Skills = [[new(1, -1), new(14, 24), new(45, 3)], [new(2, -1), new(29, 12)], [new(10, -1), new(39, 6), new(23, 31)], [new(1, -1), new(16, 18), new(25, 14)]];

    /// <param name="isReady">Everything is at hand; otherwise action points, a place and an ally are missing, and the stage was never won.</param>
    internal void ShowSample(bool isReady)
    {
        QuestObject quest = QuestObject.GetQuestObject(3, 2)!;
        head.Note = $"2-3   {Caption.Get(quest.name)}";
        int[] team = isReady ? [2001, 2002, 2036, 2044] : [2001, 2002, 2036];
        for (int i = 0; i < places.Length; i++)
        {
            places[i].Title = i == 0 ? Caption.Get("Deploy_leader") : i == places.Length - 1 ? Caption.Get("Deploy_ally") : Caption.Get("Deploy_place", $"{i + 1}");
            if (i < team.Length)
                places[i].Show(ClientData.instance.GetUnit(team[i])!, Caption.GetUnitName(team[i]), Supporters[i], Skills[i]);
            else if (i == places.Length - 1 && isReady)
                places[i].Show(new UnitObject { id = 2028, exp = 30000 }, "Rosalind", -1, [new(1, -1), new(4, -1), new(51, -1)]);
            else
                places[i].ShowEmpty(Caption.Get(i == places.Length - 1 ? "Deploy_ask" : "Deploy_free"));
        }
        levelBonus.Switch.IsOn = isReady;
        levelBonus.Note = Caption.Get("Deploy_levelNote", "22");
        autoPlay.IsOpen = isReady;
        autoPlay.Note = isReady ? Caption.Get("Deploy_autoNote", "14") : Caption.Get("Deploy_autoNone");
        actionPoints.Text = isReady ? "86 / 120" : "4 / 120";
        for (int i = 0; i < potions.Length; i++)
            potions[i].ShowGoods("item", i, string.Create(CultureInfo.InvariantCulture, $"{12 - 5 * i}"));
        supplyNote.Text = Caption.Get("Deploy_supplyNote", "2");
        mopUp.Enabled = isReady;
        mopUpNote.Text = isReady ? Caption.Get("Deploy_mopUpNote", "7", "23") : Caption.Get("Deploy_mopUpNone");
        map.Setup(quest);
        difficultyName.Text = Caption.Get("Difficulty_1");
        goal.Text = Caption.Get("Deploy_goal0");
        (foes.Value, foes.IsShort) = (isReady ? "20" : "32", !isReady);
        turns.Value = "14";
        firstRewards[0].Setup(new CommonlyObject("gem", 0, 5));
        firstRewards[1].Setup(new CommonlyObject("gold", 0, 800));
        firstRewards[2].Setup(new CommonlyObject("item", 24, 1));
        firstRewards[3].Hide();
        start.Price = new CommonlyObject("action", 0, 6);
        start.Invites = isReady;
    }
}
