using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Session;

public class CaptionTests : DataTest
{
    public CaptionTests() => LoadCaptions("""
        {"hello":"Hello {0}, {1}{0}","ten":"{10}","Item_5":"Lamp","weapon_info_3":"Long","Skill_Type_1":"Blade","Gem":"gems",
         "Days":"d ","Hours":"h ","Minutes":"m","Seconds":"s","Attack":"Strength","race_2":"Goat","RaceKey":"<{0}>","RaceKeyEmpty":"-",
         "UnitCanGoExpeditionHint_LevelIsNotEnough":"weak","UnitCanGoExpeditionHint_UnitInLegionTeam":"legion",
         "UnitCanGoExpeditionHint_UnitIsDefender":"guard","UnitCanGoExpeditionHint_UnitInExpedition":"away",
         "BuildingTypeInfo_2":"{0} +{1}%","questtabpage_1":"Side","Buff_Info_Desc_4":"a;b"}
        """);

    [Fact]
    public void Captions_take_parameters_and_are_empty_when_missing()
    {
        Assert.Equal("Hello you, you", Caption.Get("hello", "you"));
        Assert.Equal("{10}", Caption.Get("ten", "x"));
        Assert.Equal("", Caption.Get("nothing") + Caption.Get(null));

        LanguageLoader.GetInstance().UpdateEntries("""{"ten":"10","new":"New"}""");
        LanguageLoader.GetInstance().UpdateEntries("[1]");
        Assert.Equal("10New", Caption.Get("ten") + Caption.Get("new"));
        Complaints.Take("New captions");
    }

    [Fact]
    public void Dates_speak_the_language_of_the_captions()
    {
        LanguageLoader.GetInstance().UpdateEntries("""
            {"Date_days":"dimanche, lundi, mardi, mercredi, jeudi, vendredi, samedi","form":"'le' dddd d","broken":"'jusqu'au' d",
             "LegionWar_Report_DateTimeFormat":"{0:dddd} soir"}
            """);
        DateTime monday = new(2027, 1, 4, 18, 30, 0);
        Assert.Equal("le lundi 4", Caption.Dates.Write(monday, "form"));
        Assert.Equal("lundi soir", Caption.Dates.Fill("LegionWar_Report_DateTimeFormat", monday));
        // A mistake in a form costs nobody the rest of the page, and the check of the world names it.
        Assert.Equal("2027-01-04 18:30", Caption.Dates.Write(monday, "broken"));
        Assert.Equal((true, false), (Caption.Dates.CanRead("form"), Caption.Dates.CanRead("broken")));
    }

    [Fact]
    public void What_an_older_server_has_no_words_for_is_said_in_those_of_the_game()
    {
        (string key, string vector) = (WireKeys.Current.SaveKey, WireKeys.Current.SaveVector);
        LocalDatabase.AddTable("StaticData/TC.txt", DeEncode.EncryptString("""{"ten":"10"}""", key, vector)!);
        LanguageLoader.GetInstance().InitLanguageFile();
        Assert.Equal(("10", "Lamp"), (Caption.Get("ten"), Caption.Get("Item_5")));
    }

    [Fact]
    public void Keys_are_made_of_words_and_ids()
    {
        Assert.Equal("Lamp", Caption.GetCaption("item", 5, CaptionType.Name));
        Assert.Equal("Long", Caption.GetItemCaption(ShopItemType.Weapon, 3, CaptionType.Info));
        Assert.Equal("Blade", Caption.GetItemCaption(ShopItemType.Skill, 1, CaptionType.SkillType));
        Assert.Equal("30gems", Caption.GetPriceCaption(30, GameCurrency.Gem));
        Assert.Equal(("<Goat>", "-"), (Caption.GetRaceKey(2), Caption.GetRaceKey(3)));
        Assert.Equal("Blade +12.5%", Caption.GetLegionBuildingInfo(new LegionBuildingDataObject
        {
            type = BuildingType.Skills, target1 = 1, parameter1 = 125,
        }));
        Assert.Equal(["a", "b"], Caption.GetBuffInfoDescList(4)!);
        Assert.Null(Caption.GetBuffInfoDescList(5));

        Tables["StaticData/QuestData/QuestInfo.txt"] = """[{"groupId":2500},{"groupId":3500}]""";
        Assert.Equal(
            ("Side", "", ""), (Caption.GetQuestCategoryName(2500), Caption.GetQuestCategoryName(3500), Caption.GetQuestCategoryName(1)));
    }

    [Fact]
    public void Reasons_stand_one_a_line_unless_one_says_it_all()
    {
        Assert.Equal("weak\nlegion\nguard", Caption.GetUnitCanGoExpeditionHint(4 | 32 | 128));
        Assert.Equal("away", Caption.GetUnitCanGoExpeditionHint(4 | 8 | 32 | 128));
    }

    [Fact]
    public void Sort_words_take_turns()
    {
        Assert.Equal(("Attack", ""), (UserDataObject.GetPropStrFromCap("Strength"), UserDataObject.GetPropStrFromCap("Beauty")));
        string first = UserDataObject.PropStrReset();
        HashSet<string> words = [first];
        while (words.Add(UserDataObject.GetNextPropStr()))
        {
        }
        Assert.Equal(14, words.Count);
    }

    [Theory]
    [InlineData(0, 0, 30, "30s")]
    [InlineData(1, 0, 30, "1h")]
    [InlineData(49, 5, 0, "2d 1h 5m")]
    [InlineData(0, 0, 0, "")]
    public void Spans_of_time_are_short(int hours, int minutes, int seconds, string text) =>
        Assert.Equal(text, MiscUtilities.FormatTimeSpanStr(hours, minutes, seconds));

    [Fact]
    public void Only_our_own_server_learns_who_opens_a_page()
    {
        SystemConfig.instance.global["game_server_address"] = "127.0.0.1";
        SystemConfig.instance.global["game_server_port"] = "12321";
        Assert.Equal("http://elsewhere.example/?", MiscUtilities.AppendNeededURL("http://elsewhere.example/?", "a b"));
        string own = MiscUtilities.AppendNeededURL("http://127.0.0.1/rules?port=1", "a b");
        Assert.StartsWith("http://127.0.0.1/rules?port=1&server=127.0.0.1&ticket=a%20b&randommagic=", own);
    }

    [Fact]
    public void Numbers_wrap_and_snap()
    {
        Assert.Equal(
            [2, 4, 0, 7], new[] { (7, 5), (-1, 5), (-5, 5), (7, 0) }.Select(pair => MiscUtilities.WrapInt(pair.Item1, pair.Item2)));
        Assert.Equal(0, MiscUtilities.WrapInt(3, 5, 1));
        Assert.Equal([180f, -90, -90, 0, 0], new[] { 540f, -90, 270, 360, 0 }.Select(MiscUtilities.WrapDegree));
        Assert.Equal([2f, 4, 10], new[] { 2.5f, 3.5f, 9.9f }.Select(value => MiscUtilities.SnapToStep(value, 10, 0, 10)));
        Assert.Equal((-3, 3), (MiscUtilities.AbsMax(-3, 3), MiscUtilities.AbsMin(-3, 3)));
        Assert.Equal(["item", "", "weapon", ""], new[] { 0, 5, 9, 10 }.Select(MiscUtilities.GetTypeByInt));
        Assert.Equal([true, true, false], new[] { "Karma", "pgem", "item" }.Select(MiscUtilities.IsCurrency));
    }
}
