using System.Globalization;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The guild's buildings: their levels, their effects, and the materials for the next level.</summary>
public sealed partial class KnightsBuildPage : UIFramePage
{
    /// <summary>The height of the signs over the buildings.</summary>
    private const float SignHeight = 1.3f, SignLift = 32;

    private IReadOnlyList<KnightsGuildBuilding> buildings = [];
    private int[] figures = [];
    private TimeSpan rest;

    /// <summary>The kind of the chosen building; 0 for none yet.</summary>
    private int chosen;

    public override string URL => "/knightsbuild/";

    public override string positionURL => KnightsTabPage.Address;

    protected override string Lesson => "knights_architecture";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        ShowKind(0);
        CatchUp();
    }

    public override void CatchUp()
    {
        FollowGuild();
        StartRoutine("present", LoadPresent());
        StartRoutine("gift", FollowGift());
    }

    /// <param name="present">Units of the members who are online; they stand in the yard.</param>
    /// <param name="rest">The time until the next gift can be collected.</param>
    public void Setup(IReadOnlyList<KnightsGuildBuilding> all, IEnumerable<int> present, TimeSpan rest)
    {
        (buildings, figures, this.rest) = (all, [.. present], rest);
        ShowYard();
        ShowKind(0);
        Choose(buildings.FirstOrDefault(static building => building.lv > 0)?.building_id ?? 1);
    }

    private void ShowYard()
    {
        yard.Show(GuildYard.Plan(LevelOf), GuildYard.Place(figures));
        foreach (KnightsBuildingCard card in buildingCardList)
            card.Position = yard.PlaceOf(card.Place.x, card.Place.z, SignHeight) + new Vector2(0, SignLift);
    }

    private void FollowGuild()
    {
        if (!isOK || ClientData.instance.userData is not { } account || OwnGuild.Now is null)
            return;
        int[] before = [.. buildings.Select(static building => building.lv)];
        buildings = account.GuildBuildings;
        rest = LetterBox.Rest ?? TimeSpan.Zero;
        if (!before.SequenceEqual(buildings.Select(static building => building.lv)))
            ShowYard();
        ShowKind(tabs.Current);
        Choose(LevelOf(chosen) > 0 ? chosen : buildings.FirstOrDefault(static building => building.lv > 0)?.building_id ?? 0);
    }

    /// <summary>Counts the time until the next gift while the player looks.</summary>
    private IEnumerator FollowGift()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            if (LetterBox.Rest is not { } left)
                continue;
            bool hasCome = left == TimeSpan.Zero && rest > TimeSpan.Zero;
            rest = left;
            // The sign over the building changes as well.
            if (hasCome)
                Choose(chosen);
            else if (fetching.IsShown())
                ShowGift();
        }
    }

    private IEnumerator LoadPresent()
    {
        Reply<List<string>> reply = new();
        yield return Server.AskQuietly(new ListGuildMembers { limit = KnightsGroupPage.MostPeople }, reply);
        yield return OtherPlayers.Fetch(reply.Value ?? [], members =>
        {
            // Players are represented by the companions whom they lend, since a model of their own figure has no colours here.
            figures = [.. members.Where(static one => one.Seen == "").Select(static one => one.Profile.supportFriendUnit)
                .Where(static unit => !UnitDataObject.IsMyMainUnit(unit) && ClientData.GetUnitData(unit) is not null)];
            ShowYard();
        }, isQuiet: true);
    }

    public void Choose(int kind)
    {
        if (Of(kind) is not { } building || RowOf(building, building.lv) is not { } row)
            return;
        bool isSame = chosen == kind;
        chosen = kind;
        foreach (KnightsBuildingCard card in buildingCardList)
        {
            bool isUsed = ClientData.GetGuildBuilding(card.Building, 1)?.click_on == 1;
            card.Show(LevelOf(card.Building), card.Building == kind, isUsed && rest <= TimeSpan.Zero);
        }
        (nameLabel.Text, now.Text) = (Caption.Get(row.name), Caption.Get("Build_now", EffectOf(row)));
        (levels.Lit, levels.Limit) = (building.lv, HighestOf(kind));
        bool isGift = row.click_on == 1;
        giving.SetShown(!isGift);
        fetching.SetShown(isGift);
        // The level of buildings that give gifts makes no difference, so it is hidden.
        levels.SetShown(!isGift);
        nameLabel.Width = isGift ? Inside : Inside - levels.Width - 6;
        if (isGift)
            ShowGift();
        else
            ShowNext(building, RowOf(building, building.lv + 1), isSame);
    }

    /// <summary>Sets the amounts of materials, as the player does with the buttons.</summary>
    public void LayOut(params ReadOnlySpan<int> amounts)
    {
        for (int i = 0; i < amounts.Length; i++)
            materials[i].Amount = amounts[i];
    }

    private void ShowGift()
    {
        bool isThere = rest <= TimeSpan.Zero;
        parcel.SetShown(isThere);
        nothing.SetShown(!isThere);
        gift.Text = isThere ? Caption.Get("CanReceiveBuildingGift") : Caption.Get("Build_nextGift", MiscUtilities.FormatTimeSpanStr(rest));
        (commit.Caption, commit.Icon, commit.Enabled, hint.Text) = ("UseGuildBuild", "MailboxOpen", isThere, Caption.Get("Build_useHint"));
    }

    /// <param name="after">The next level; null when there is none.</param>
    /// <param name="isSame">Whether the same building was shown before; the amounts that the player has chosen then stay.</param>
    private void ShowNext(KnightsGuildBuilding building, GuildBuilding? after, bool isSame)
    {
        after = after is { available: 0 } ? null : after;
        next.Text = after is null ? Caption.Get("LevelUpMax") : Caption.Get("Build_next", EffectOf(after));
        bool isReached = after is not null && OwnGuild.Now is { } guild && after.IsOpenTo(guild, buildings);
        (condition.Met, condition.Text) = (isReached ? Met.Yes : Met.No, after is null ? "" : ConditionsOf(after));
        condition.SetShown(condition.Text != "");
        // Whoever knows what is needed later can put it by.
        (string Type, int Id, int Amount)[] wanted = [.. after?.GetMaterials() ?? []];
        materials.Fill(wanted, (row, one) => row.Show(
            one.Type, one.Id, one.Amount - building.Missing(one.Type, one.Id, one.Amount), one.Amount, isReached, isSame));
        (commit.Caption, commit.Icon) = ("Build_give", "HandHeart");
        CountGifts();
        if (!isReached)
            hint.Text = after is null ? "" : Caption.Get("Build_notYet");
    }

    private void CountGifts()
    {
        Goods[] given = [.. materials.Where(static row => row.Object.Active && row.Amount > 0).Select(static row => row.Gift.Goods)];
        int rest = ClientData.GetConstValue(ConstID.PersonMaxActivityPointID) - (ClientData.instance.userData?.guildActivityPoint ?? 0);
        int points = Math.Min(given.Sum(GuildBuildings.PointsFor), Math.Max(0, rest));
        (commit.Enabled, hint.Text) =
            (given.Length > 0, given.Length > 0 ? Caption.Get("Build_thanks", $"{points}") : Caption.Get("Build_hint"));
    }

    private void ShowKind(int place)
    {
        tabs.Current = place;
        BuildingType? type = ((BuildingType?[])[null, BuildingType.Skills, BuildingType.Element, BuildingType.Gifts])[place];
        foreach (KnightsBuildingCard card in buildingCardList)
            card.SetShown(LevelOf(card.Building) > 0 && (type is null || ClientData.GetGuildBuilding(card.Building, 1)?.type == type));
    }

    private void Commit()
    {
        if (Of(chosen) is { } building)
            StartOnce("order", RowOf(building, building.lv)?.click_on == 1 ? Use(building) : Give(building));
    }

    /// <summary>Gives what the player has laid out, and tells whether that was enough for the next level.</summary>
    private IEnumerator Give(KnightsGuildBuilding building)
    {
        (int kind, int level) = (building.building_id, building.lv);
        List<HelpGuildBuildResource> gifts =
            [.. materials.Where(static row => row.Object.Active && row.Amount > 0).Select(static row => row.Gift)];
        Reply<string> reply = new();
        yield return OwnGuild.Do(new HelpGuildBuild { building_id = kind, resource = gifts, level = level }, reply);
        if (!reply.IsGood)
            yield break;
        Array.ForEach(materials, static row => row.Amount = 0);
        Notice.Show(Caption.Get(LevelOf(kind) > level ? "KnightsBuildingLevelUpMsg" : "HelpGuildBuildSuccessMsg", nameLabel.Text));
    }

    private static IEnumerator Use(KnightsGuildBuilding building)
    {
        Reply<List<UseGuildBuildResult>> reply = new();
        yield return OwnGuild.Do(new UseGuildBuild { building_id = building.building_id }, reply);
        if (reply.Value is { } came)
            Reveal.Play(came.ConvertAll(static one => new RewardEntry(one.Goods)));
    }

    private static GuildBuilding? RowOf(KnightsGuildBuilding building, int level) =>
        ClientData.GetGuildBuilding(building.building_id, level);

    private static int HighestOf(int kind) => ClientData.Tables.World.Rows<GuildBuilding>()
        .Where(row => row.building_id == kind && row.available != 0).Select(static row => row.lv).DefaultIfEmpty().Max();

    private KnightsGuildBuilding? Of(int kind) => buildings.FirstOrDefault(building => building.building_id == kind);

    private int LevelOf(int kind) => Of(kind)?.lv ?? 0;

    private static string ConditionsOf(GuildBuilding row) => string.Join(", ", new[]
    {
        ConditionOf(row.Condition1_Type, row.Condition1_p1, row.Condition1_p2),
        ConditionOf(row.Condition2_Type, row.Condition2_p1, row.Condition2_p2),
    }.Where(static words => words != ""));

    private static string ConditionOf(int type, int which, int needed) => type switch
    {
        1 => Caption.Get("BuildingCondition_1", $"{needed}"),
        2 => Caption.Get("BuildingCondition_2", Caption.Get(ClientData.GetGuildAchievement(which)?.name)),
        3 => Caption.Get("BuildingCondition_3", Caption.Get(ClientData.GetGuildBuilding(which, needed)?.name), $"{needed}"),
        4 => Caption.Get("BuildingCondition_4", $"{needed}"),
        _ => "",
    };

    private static string EffectOf(GuildBuilding row)
    {
        // Skills grow by percent, elements per mille.
        float percent = row.type == BuildingType.Skills ? row.parameter1 : row.parameter1 / 10f;
        string share = percent.ToString("0.#", CultureInfo.InvariantCulture);
        return row.type switch
        {
            BuildingType.Skills => Caption.Get("BuildingTypeInfo_2", Caption.Get($"Skill_Type_{row.target1}"), share),
            BuildingType.Element => Caption.Get("BuildingTypeInfo_3", Caption.Get($"Elem_{row.target1}"), share),
            _ => Caption.Get("Build_gift", $"{row.parameter1 / 3600}"),
        };
    }
}
