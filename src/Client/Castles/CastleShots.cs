using Vellmarch.Client.App;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Castles;

/// <summary>Pictures of a guild war that has been going on for a while, with sample data.</summary>
public static class CastleShots
{
    private const int Rest = 125, WholeRest = 300;

    internal static readonly int[][] Teams = [[2036, 2002, 2016, 2044], [2001, 2012, 2020, 2042, 2003], [2032, 2024, 2028]];

    private static readonly (LandFigure Who, string Clip)[] People =
    [
        (new(2036, 7, 2, 60), "Idle"), (new(2016, 6, 4, 80), "Idle"), (new(2002, 9, 3, 90), "Run"), (new(2044, 10, 3, 90), "Run"),
        (new(2042, 4.2f, 5, 130), "Idle"),
        (new(2001, 14, 3, 270), "Run"), (new(2032, 15, 3, 270), "Run"), (new(2020, 17, 2, 260), "Idle"), (new(2012, 18, 4, 250), "Idle"),
        (new(2003, 19.6f, 5, 230), "Idle"),
    ];

    [AddsShots]
    public static void Register()
    {
        Shots.Add("castles", () => Show());
        Shots.Add("castles-team", () => Show(static _ =>
        {
            WarTeamWindow window = Scenes.Active.Add(new WarTeamWindow());
            for (int i = 0; i < Teams.Length; i++)
                window.Rows[i].Show(Teams[i], i == 2 ? Rest : 0);
            window.Open(AttackType.attack);
        }));
        Shots.Add("castles-away", () => Show(static page =>
        {
            // Two of the second company are on errands.
            foreach (int id in Teams[1].Take(2))
                ClientData.instance.GetUnit(id)!.expedition = true;
            page.OwnTeams[1].Show(Teams[1], 0, WholeRest);
            WarTeamWindow window = Scenes.Active.Add(new WarTeamWindow());
            for (int i = 0; i < Teams.Length; i++)
                window.Rows[i].Show(Teams[i], i == 2 ? Rest : 0);
            window.Open(AttackType.attack);
        }));
        Shots.Add("castles-end", () => Show(static page =>
        {
            page.Hide();
            Scenes.Active.Add(new WarResult()).Show(
                new("Warm Kettles", 2036, 1465), new("Stone Soup", 2032, 1180),
                ["Odile", "Maribel", "Tamsin", "Hob", "Wren", "Wilhelmina", "Jory"],
                Goods.Standing(CastlePay.Victory));
        }));
    }

    private static IEnumerator Show(Action<GVGbasicPage>? then = null)
    {
        ListShots.MakeWorld();
        CastleField field = Scenes.Active.Add(new CastleField());
        foreach ((LandFigure who, string clip) in People)
            field.Put(who, clip);
        GVGbasicPage page = Scenes.Active.Add(new GVGbasicPage());
        page.Ours.Show("Warm Kettles", 2036, 1240, 350, 500);
        page.Theirs.Show("Stone Soup", 2032, 1180, 215, 500);
        for (int i = 0; i < Teams.Length; i++)
            page.OwnTeams[i].Show(Teams[i], i == 2 ? Rest : 0, WholeRest);
        page.ShowTime(left: 764, ready: 2, attackers: 2, waiting: null, isBroken: true);
        page.AddReport("DoorOpen", Caption.Get("GVGHintEnterArena", "Tamsin"), isOurs: true);
        page.AddReport("SwordCross", Caption.Get("GVGHintAttackEnemyCastleWin", "Odile", "85", "Stone Soup"), isOurs: true);
        page.AddReport("Hammer", Caption.Get("GVGHintRepairCastle", "Bartimeo", "40"), isOurs: false);
        page.AddReport("FlagVariant", Caption.Get("GVGHintAttackEnemy", "Lisbet"), isOurs: false);
        page.AddReport("ShieldSword", Caption.Get("GVGHintToFackAttacker", "Hob", "Lisbet"), isOurs: true);
        page.AddReport("SwordCross", Caption.Get("GVGHintAttackEnemyWin", "Hob", "Lisbet"), isOurs: true);
        page.AddReport("FlagVariant", Caption.Get("GVGHintAttackEnemy", "Old Marten"), isOurs: false);
        page.AddTalk("Tamsin", "Second company is on the bridge. Wave if you see them.", isNew: true);
        page.AddTalk("Hob", "I waved. Somebody waved back. It was not them.", isNew: true);
        yield return null;
        page.OpenView(0);
        then?.Invoke(page);
    }
}
