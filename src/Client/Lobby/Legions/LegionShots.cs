using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Pictures of the legions and their war, for an account in the second week of its first war.</summary>
public static class LegionShots
{
    private const int War = 6201, DrumSkin = 67, RepairKit = 68, Biscuits = 12;

    [AddsShots]
    public static void Register()
    {
        Shots.Add("legion", () => Show(static _ => { }));
        Shots.Add("legion-war", () => ShowWar("stronghold 2"));
        Shots.Add("legion-war-building", () => ShowWar("building 1"));
        Shots.Add("legion-traps", () => ShowWar("stronghold 2", static () =>
        {
            LegionTrapPanel.Open(QuestObject.GetQuestObject(2, War)!, War, static _ => { });
            Press("trap 2");
        }));
        Shots.Add("legion-points", () => Show(static _ => Press("more")));
        Shots.Add("legion-war-items", () => ShowWar("stronghold 2", static () => Press("items")));
        Shots.Add("legion-choose", () => Show(static _ =>
        {
            SelectLegionTeamPanel.Open(
                isMultiSelect: true, "Legion_SelectBattleLegionHint", static _ => { }, 0, ClientData.instance.userData!.corpsOfLegion!,
                isMaxHP: true);
            Press("legion 0");
            Press("legion 1");
        }));
        Shots.Add("legion-missions", () => Show(static page =>
        {
            Press("missions");
            page.missionPanel.Show(Caption.Get("Legion_Mission"), "", "", Missions);
        }));
        Shots.Add("legion-drills", () => Show(static page =>
        {
            Press("drills");
            page.drillPanel.Show(Caption.Get("Legion_Drill"), Caption.Get("Legion_Drill_DailyCount", "2", "3"), "14:20", Drills);
        }));
        Shots.Add("legion-troops", () => Show(static _ => Press("troops")));
        Shots.Add("legion-team", () => Show(static _ => Press("legions")));
        Shots.Add("legion-formation", () => Show(static _ =>
        {
            Press("legions");
            Press("place");
        }));
    }

    private static LegionMissionDataObject[] Missions =>
    [
        new() { id = 11, type = LegionMissionType.Mission, power = 3890, imgID = "3101", corpsOfLegion = Troops(1, 1, 1) },
        new() { id = 12, type = LegionMissionType.Mission, power = 4050, imgID = "3103", corpsOfLegion = Troops(1, 1, 2, 4) },
        new() { id = 13, type = LegionMissionType.Mission, power = 5250, imgID = "3104", corpsOfLegion = Troops(2, 2, 3, 4, 4) },
    ];

    private static LegionMissionDataObject[] Drills =>
    [
        new()
        {
            id = 1, power = 3420, enemyAvatarData = Figure("Thistle", "The Late Shift", 3, 2, 4), corpsOfLegion = Troops(1, 1, 2, 4, 4),
        },
        new()
        {
            id = 2, power = 4180, enemyAvatarData = Figure("Old Bartholomew", "Soup and Sons", 7, 5, 1),
            corpsOfLegion = Troops(2, 2, 2, 1, 4),
        },
        new()
        {
            id = 3, power = 2760, enemyAvatarData = Figure("Captain Marrow", "Umbrit's Own", 1, 8, 6), corpsOfLegion = Troops(1, 1, 4),
        },
        new()
        {
            id = 4, power = 5010, enemyAvatarData = Figure("Umbrit's Aunt", "Umbrit's Own", 5, 1, 3),
            corpsOfLegion = Troops(3, 3, 1, 1, 4),
        },
    ];

    private static CorpsOfLegionData Troops(params List<int> corps) => new() { corps = corps, formation = corps.Count > 4 ? 2 : 1 };

    private static AvatarObject Figure(string name, string guild, int hair, int color, int clothes) => new()
    {
        name = name, UID = name, guildName = guild, hairID = hair, hairColorID = color, clothesID = clothes, faceID = 1 + hair % 4,
        gender = hair % 2,
    };

    private static void MakeWorld()
    {
        UserDataObject account = ClientData.instance.userData!;
        account.corpsData =
        [
            new() { id = 1, level = 2, amount = 6, hireTimes = 3 }, new() { id = 2, level = 2, amount = 4, hireTimes = 10 },
            new() { id = 4, level = 1, amount = 4 },
        ];
        account.legionTeam = new()
        {
            ["t0"] = [2002, 2036, 2044, 2012, 2028, 2017], ["t1"] = [2010, 2026, 2005], ["t2"] = [2006, 2014], ["t3"] = [],
        };
        account.corpsOfLegion =
        [
            new() { legion = 0, corps = [1, 1, 2, 4, 4], formation = 1, isWar = true },
            new() { legion = 1, corps = [1, 1, 2, 4], formation = 2, isWar = true }, new() { legion = 2, corps = [1, 2], formation = 1 },
            new() { legion = 3, corps = [], formation = 1 },
        ];
        foreach (CorpsOfLegionData legion in account.corpsOfLegion)
            legion.CorpsToMaxHP();
        account.items!.RemoveAll(static item => item.id is DrumSkin or RepairKit or Biscuits);
        account.items.AddRange(
            [new() { id = DrumSkin, num = 148 }, new() { id = RepairKit, num = 3 }, new() { id = Biscuits, num = 2 }]);
        ClientData.Legion.legionStatus = new GetLegionStatusResult
        {
            legionPoint = 64, todayDrillWin = 2,
            legionData = new() { id = 101, type = LegionMissionType.War, areaID = War, questID = 1, mapPrefab = "LongHedge" },
        };
    }

    private static StartWarResult MakeWar() => new()
    {
        warPoint = 46,
        questStatusList =
        [
            new() { questID = 1, breakCount = 0 }, new() { questID = 3, breakCount = 0 }, new() { questID = 4, breakCount = 3 },
            new()
            {
                questID = 2, breakCount = 2, moraleList = [new() { morale = 35 }],
                forceList =
                [
                    new() { name = "Thistle", guildName = "The Late Shift", troops = [new() { corpsHP = [795, 640, 768, 522] }] },
                    new() { name = "Bartholomew Quill-Underhedge", guildName = "Soup and Sons", troops = [new() { corpsHP = [412, 95] }] },
                ],
            },
        ],
        buildingStatusList = [new() { building_id = 1, id = 11, lv = 1, resourceAmount = 320 }, new() { building_id = 2, id = 22, lv = 2 }],
        warReportList =
        [
            new()
            {
                content = "14:02  The Late Shift broke the Hollow Oak" }, new() { content = "13:40  Umbrit's Own marched to the Stile",
            },
            new() { content = "13:18  Thistle brought 40 Drum Skins" },
        ],
    };

    private static IEnumerator ShowWar(string chosen, Action? then = null) => Show(_ =>
    {
        ClientData.Legion.warStatus = MakeWar();
        Press("to war");
        Press(chosen);
        then?.Invoke();
    });

    private static IEnumerator Show(Action<LegionPanel> then)
    {
        UIFrameManager router = UnitShots.Open();
        UIFrameManager.CloseURL("/topstate/");
        MakeWorld();
        LegionPanel page = router.Add(new LegionPanel());
        UIFrameManager.GoURL(page.URL);
        yield return null;
        then(page);
    }

    private static void Press(string name) => SceneObject.Find(name)!.Get<Button>()!.Click();
}
