/*
 * Checks how the client's master tables are loaded into ClientData and looked up again. A test
 * puts table text into Tables or passes it to Load, and ReadWorld lets the shipped content answer
 * for paths the test has not set. Loading then runs through SetupMasterDataCoroutine,
 * SetupMasterData or single setup calls, and the assertions read rows back through the ClientData
 * getters. The text has to be in place before the load, since rows are looked up in what was
 * loaded and not in Tables.
 */
using System.Collections;
using Vellmarch.Server;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Session;

public class MasterDataTests : DataTest
{
    /// <summary>Reads the world's own tables wherever the test has none.</summary>
    private void ReadWorld()
    {
        ContentFolder world = new(ShippedFolders.Content);
        // The function looks into Tables at the moment of reading, so text that a test adds or
        // removes later takes effect at the next load. An empty string in Tables still hides the
        // world's table, because ?? falls through on null alone.
        FileManager.BuiltInText = path => Tables.GetValueOrDefault(path) ?? world.Read(path);
    }

    [Fact]
    public void All_tables_are_read_one_a_frame_and_in_a_fixed_order()
    {
        ReadWorld();
        // Id 5 occurs twice and the first row is expected to stay: its name remains null although
        // the later row has one. Its size 0 is read as 1, while the size 2 of unit 6 is kept.
        Tables["StaticData/Unit.txt"] = """[{"id":5,"size":0,"_class":1},{"id":6,"size":2},{"id":5,"name":"later"}]""";
        Tables["StaticData/ClassConfig.txt"] = """[{"id":0,"name":"base"}]""";

        IEnumerator steps = ClientData.Tables.SetupMasterDataCoroutine();
        int frames = 0;
        // One successful MoveNext stands for one frame, so the count matches the number of setup
        // delegates when the coroutine yields once per table.
        while (steps.MoveNext())
            frames++;
        Assert.Null(ClientData.Tables.MasterDataProblem);
        Assert.Equal(ClientData.Tables.setupMasterDataDelegates.Count, frames);

        Assert.Equal((1, 2), (ClientData.GetUnitData(5)!.size, ClientData.GetUnitData(6)!.size));
        Assert.Null(ClientData.GetUnitData(5)!.name);
        // The row has no maxChasePoint, so this 5 cannot come from the table text; it shows that
        // fields left out get a default.
        Assert.Equal(5, ClientData.GetUnitData(5)!.maxChasePoint);
        Assert.Equal("base", ClientData.Tables.ClassConfigBase!.name);
    }

    [Fact]
    public void Newer_files_bring_newer_skills()
    {
        ReadWorld();
        // The second round loads over the first in the same ClientData. Skills kept from the first
        // load would still answer 100 and fail the round with 200.
        foreach (int power in new[] { 100, 200 })
        {
            Tables["StaticData/Skill.txt"] = $$"""[{"id":3,"power":{{power}}}]""";
            Assert.True(ClientData.Tables.SetupMasterData());
            Assert.Equal(power, ClientData.Tables.battleTables.GetSkill(3)!.Power);
        }
    }

    /// <summary>
    /// Three kinds of bad table: empty text counts as missing, a value of the wrong type is located
    /// by row and field as [0].id, and a single object where a list of rows belongs is reported
    /// with the row type.
    /// </summary>
    [Theory]
    [InlineData("StaticData/Item.txt", "", "it is missing")]
    [InlineData("StaticData/Item.txt", """[{"id":"many"}]""", "[0].id")]
    [InlineData("StaticData/Weapon_C.json", """{"id":1}""", "WeaponDesignData")]
    public void A_bad_table_ends_the_run_and_is_named(string path, string text, string problem)
    {
        ReadWorld();
        Tables[path] = text;

        Assert.False(ClientData.Tables.SetupMasterData());
        Assert.Contains(path, ClientData.Tables.MasterDataProblem);
        Assert.Contains(problem, ClientData.Tables.MasterDataProblem);
        Complaints.Take(path);

        // Without the entry the path is answered by the world's table again. The second run must
        // then succeed and clear MasterDataProblem, so a failed load may not spoil the next one.
        Tables.Remove(path);
        Assert.True(ClientData.Tables.SetupMasterData());
        Assert.Null(ClientData.Tables.MasterDataProblem);
    }

    [Fact]
    public void Every_table_that_the_world_has_fits_its_rows()
    {
        FileManager.BuiltInText = new ContentFolder(ShippedFolders.Content).Read;
        // Guards against an empty success: if the content could not be read, the tables would
        // count as missing, the second catch would swallow that, and the list of problems would
        // stay empty.
        Assert.NotEqual("", FileManager.LoadText("StaticData/Skill.txt"));
        List<string> problems = [];
        // Calls the setups one by one, because SetupMasterData ends at a bad table and would
        // report just that one.
        foreach (MasterTables.Callback setup in ClientData.Tables.setupMasterDataDelegates)
        {
            try
            {
                // A table that is absent or does not fit throws InvalidDataException. The filter
                // below tells the two apart by the end of the message, so rewording "it is
                // missing" would turn absent tables into failures here.
                setup();
            }
            catch (InvalidDataException problem) when (!problem.Message.EndsWith("it is missing", StringComparison.Ordinal))
            {
                problems.Add(problem.Message);
            }
            catch (InvalidDataException)
            {
                // Missing tables are reported by the content checker.
            }
        }
        Assert.Empty(problems);
    }

    [Fact]
    public void The_world_has_words_for_every_term()
    {
        FileManager.BuiltInText = new ContentFolder(ShippedFolders.Content).Read;
        // Both setups have to come before the keys are built: the captions are looked up at the
        // end, and the guild setting supplies the lists for three groups of keys.
        LanguageLoader.GetInstance().InitLanguageFile();
        ClientData.Tables.SetupStaticGuildSetting();
        KnightsGuildSetting guild = ClientData.GetGuildSetting()!;
        // The keys are put together from enum members, by number for UnitProp_ and questtabpage_
        // and by name for the others. A new member of these enums therefore needs a caption in the
        // content too, unless a filter here leaves it out.
        string[] keys =
        [
            .. Enum.GetValues<Property>().Where(property => property is >= Property.HP and <= Property.SS_CriRate and not Property.Max)
                .Select(property => $"UnitProp_{(int)property}"),
            .. Enum.GetValues<QuestCategory>().Where(tab => tab != QuestCategory.none).Select(tab => $"questtabpage_{(int)tab}"),
            .. Enum.GetValues<UnitCanGoExpeditionResult>().Where(reason => reason > UnitCanGoExpeditionResult.CanGo)
                .Select(reason => $"UnitCanGoExpeditionHint_{reason}"),
            .. Enum.GetValues<DevotionTalentType>().Where(branch => branch != DevotionTalentType.Empty)
                .Select(branch => $"DevotionTalentType_{branch}"),
            .. Enum.GetNames<GameCurrency>(),
            .. guild.Directions!.Select(direction => "Directions" + direction),
            .. guild.JoinMethods!.Select(method => "JoinMethods" + method),
            .. guild.GuildJob!.Select(job => "GuildJob" + job),
            "Days", "Hours", "Minutes", "Seconds", "RaceKey", "RaceKeyEmpty", "respectpoint", "respectpoint_",
        ];
        Assert.DoesNotContain(keys, key => Caption.Get(key) == "");
    }

    [Fact]
    public void The_world_changes_some_rules_and_leaves_the_others()
    {
        // Taken before SetupConfig runs and compared after both runs: neither the run before
        // RuleConfig is loaded nor the one whose text omits healRate may change it.
        float usual = ClientData.Tables.ruleConstants.healRate;
        ClientData.Tables.SetupConfig();
        Assert.Equal(usual, ClientData.Tables.ruleConstants.healRate);

        // Numbers may arrive as strings: "1.25" is parsed to 1.25. The word "much" is no number,
        // so C_mdef ends as 0 and a complaint that names the field is expected.
        Load("RuleConfig.txt", """{"C_matk":"1.25","C_mdef":"much"}""");
        ClientData.Tables.SetupConfig();
        Assert.Equal((1.25f, 0, usual),
            (ClientData.Tables.ruleConstants.C_matk, ClientData.Tables.ruleConstants.C_mdef, ClientData.Tables.ruleConstants.healRate));
        Complaints.Take("C_mdef");
    }

    [Fact]
    public void What_is_not_there_is_told_only_for_units()
    {
        // The order matters: the item lookup has to come first, while Complaints is still empty,
        // because the unit lookup after it adds a complaint.
        Assert.Null(ClientData.GetItemData(1));
        Assert.Empty(Complaints);
        Assert.Null(ClientData.GetUnitData(-1));
        Assert.Contains("Invalid Unit ID:-1", Complaints);
        // Missing rows still leave the caller with something to use: the picture becomes "24"
        // although the row is null, and the two lookups of numbers give -1.
        Assert.Null(ClientData.GetUserProfileBackgroundData(3, out string picture));
        Assert.Equal("24", picture);
        Assert.Equal(-1, ClientData.GetBattleRate("classBonus"));
        Assert.Equal(-1, ClientData.GetConstValue(ConstDesignTable.ConstID.WeaponLimit));
    }

    [Fact]
    public void A_class_uses_what_all_classes_share_where_it_has_nothing_of_its_own()
    {
        // Row 0 is what the classes share. Smith has its own "Run" and "hit"; its empty "step"
        // counts as not set and becomes B, and "Idle", which it lacks, becomes a.
        Load("ClassConfig.txt", """
            [{"id":0,"animation":{"Idle":"a","Run":"b"},"sfx":{"hit":"A","step":"B"}},
             {"id":7,"name":"Smith","animation":{"Run":"c"},"sfx":{"hit":"C","step":""}}]
            """);
        ClassConfig smith = ClientData.Tables.BakeClassConfig(7)!;
        Assert.Equal(("Smith", "C", "B"), (smith.name, smith.sfx!.hit, smith.sfx.step));
        Assert.Equal(("a", "c"), (smith.animation!["Idle"], smith.animation["Run"]));
        // Baking may not write into the shared row. If "c" had ended up in the dictionary of row
        // 0, the next class would inherit Smith's animation.
        Assert.Equal("b", Data.GetClassConfig(0)!.animation!["Run"]);
    }

    [Fact]
    public void Rows_are_found_by_more_than_their_id()
    {
        LoadUnits($"[{string.Join(',', Enumerable.Range(0, 10).Select(id => $$"""{"id":{{id}},"order":{{(id < 2 ? -1 : id)}}}"""))}]");
        Assert.Equal(5, ClientData.GetRecruitableUnitCount());

        // Levels outside the range are moved to its ends: 0 gives level 1 and 15 gives level 10.
        // The table here goes on to 12, so the upper end does not follow from the number of rows.
        Load("SkillLevelInfo.txt", $"[{string.Join(',', Enumerable.Range(1, 12).Select(level => $$"""{"Level":{{level}}}"""))}]");
        Assert.Equal([1, 1, 10], new[] { 0, 1, 15 }.Select(level => ClientData.GetSkillLevelInfo(level)!.Level));

        Load("Corps.txt", """[{"id":3,"level":2},{"id":3,"level":1}]""");
        Assert.Equal((2, 1), (ClientData.GetCorpsData(3, -1)!.level, ClientData.GetCorpsData(3, 1)!.level));

        // Before the table is loaded the result is empty, not null. Of the three missions, empty
        // dates mean no limit, the range in 2001 is not current, and a row without a time is left
        // out. Mission 2 can still be found by its id.
        Assert.Empty(ClientData.GetLegionMissionDataInTime());
        Load("LegionMission.txt", """
            [{"id":1,"time":{"dateBegin":"","dateEnd":""}},{"id":2,"time":{"dateBegin":"2001-01-01","dateEnd":"2001-01-02","hourEnd":24}},{"id":3}]
            """);
        Assert.Equal(1, Assert.Single(ClientData.GetLegionMissionDataInTime()).id);
        Assert.Equal(2, ClientData.GetLegionMissionData(2)!.id);

        Load("AvatarStyle.txt", """
            [{"id":1,"avatarPart":2,"index":1,"itemID":-1},{"id":2,"avatarPart":2,"index":3,"gender":1},{"id":3,"avatarPart":2,"index":3,"itemID":9}]
            """);
        // The result follows the order of the wanted indexes and not that of the table: index 3
        // brings styles 2 and 3, then index 1 brings style 1.
        Assert.Equal(
            [2, 3, 1], ClientData.GetExtraStyleList(AvatarPart.hair, [3, 1], AvatarStyleObject.AnyGender).Select(style => style.id));
        // Style 1 has itemID -1 and is a default for gender 0, whereas style 2 is of gender 1 and
        // style 3 names item 9.
        Assert.Equal([1], ClientData.GetDefaultStyleList(AvatarPart.hair, 0).Select(style => style.id));
    }
}
