using System.Globalization;
using Vellmarch.Client.Lobby.Market;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The guild's buildings: their levels, their effects, and the materials for the next level.</summary>
public sealed partial class KnightsBuildPage : UIFramePage
{
    private const int ForSkills = 2, ForElements = 3, Gives = 10;

    /// <summary>The height of the signs over the buildings.</summary>
    private const float SignHeight = 1.3f, SignLift = 32;

    private IReadOnlyList<KnightsGuildBuilding> buildings = [];
    private TimeSpan rest;

    public override string URL => "/knightsbuild/";

    public override string positionURL => KnightsTabPage.Address;

    protected override string Lesson => "knights_architecture";

    /// <param name="present">Units of the members who are online; they stand in the yard.</param>
    /// <param name="rest">The time until the next gift can be collected.</param>
    public void Setup(IReadOnlyList<KnightsGuildBuilding> all, IEnumerable<int> present, TimeSpan rest)
    {
        (buildings, this.rest) = (all, rest);
        yard.Show(GuildYard.Plan(LevelOf), GuildYard.Place(present));
        foreach (KnightsBuildingCard card in buildingCardList)
        {
            (int x, int z) = GuildYard.PlaceOf(card.Building);
            card.Position = yard.PlaceOf(x, z, SignHeight) + new Vector2(0, SignLift);
        }
        ShowKind(0);
        Choose(buildings.FirstOrDefault(static building => building.lv > 0)?.building_id ?? 1);
    }

    public void Choose(int kind)
    {
        if (Of(kind) is not { } building || ClientData.GetGuildBuilding(kind, building.lv) is not { } row)
            return;
        foreach (KnightsBuildingCard card in buildingCardList)
        {
            bool isUsed = ClientData.GetGuildBuilding(card.Building, 1)?.click_on == 1;
            card.Show(LevelOf(card.Building), card.Building == kind, isUsed && rest <= TimeSpan.Zero);
        }
        (nameLabel.Text, levels.Lit, now.Text) = (Caption.Get(row.name), building.lv, Caption.Get("Build_now", EffectOf(row)));
        bool isGift = row.click_on == 1;
        giving.SetShown(!isGift);
        fetching.SetShown(isGift);
        // The level of buildings that give gifts makes no difference, so it is hidden.
        levels.SetShown(!isGift);
        if (isGift)
            ShowGift();
        else
            ShowNext(building, ClientData.GetGuildBuilding(kind, building.lv + 1));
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
        gift.Text = isThere ? Caption.Get("CanReceiveBuildingGift") : Caption.Get("Build_nextGift", TimeLeft.Written(rest));
        (commit.Caption, commit.Icon, commit.Enabled, hint.Text) = ("UseGuildBuild", "MailboxOpen", isThere, Caption.Get("Build_useHint"));
    }

    /// <param name="after">The next level; null when there is none.</param>
    private void ShowNext(KnightsGuildBuilding building, GuildBuilding? after)
    {
        next.Text = after is null ? Caption.Get("LevelUpMax") : Caption.Get("Build_next", EffectOf(after));
        bool isReached = after is not null && ClientData.instance.userData?.KnightsGuild?.level >= after.Condition1_p2;
        (condition.Met, condition.Text) = (isReached ? Met.Yes : Met.No, Caption.Get("BuildingCondition_1", $"{after?.Condition1_p2}"));
        condition.SetShown(after is { Condition1_Type: 1 });
        (string Type, int Id, int Amount)[] wanted = isReached ? [.. after!.GetMaterials()] : [];
        for (int i = 0; i < MostMaterials; i++)
        {
            materials[i].SetShown(i < wanted.Length);
            if (i >= wanted.Length)
                continue;
            (string type, int id, int amount) = wanted[i];
            materials[i].Show(type, id, building.resource?.FindLast(entry => entry.type == type && entry.id == id)?.num ?? 0, amount);
        }
        (commit.Caption, commit.Icon) = ("Build_give", "HandHeart");
        CountGifts();
    }

    private void CountGifts()
    {
        bool isGiving = Array.Exists(materials, static row => row.Object.Active && row.Amount > 0);
        (commit.Enabled, hint.Text) = (isGiving, Caption.Get(isGiving ? "Build_thanks" : "Build_hint"));
    }

    private void ShowKind(int place)
    {
        tabs.Current = place;
        int kind = ((int[])[0, ForSkills, ForElements, Gives])[place];
        foreach (KnightsBuildingCard card in buildingCardList)
            card.SetShown(LevelOf(card.Building) > 0 && (kind == 0 || ClientData.GetGuildBuilding(card.Building, 1)?.type == kind));
    }

    private KnightsGuildBuilding? Of(int kind) => buildings.FirstOrDefault(building => building.building_id == kind);

    private int LevelOf(int kind) => Of(kind)?.lv ?? 0;

    private static string EffectOf(GuildBuilding row)
    {
        string share = (row.parameter1 / 10f).ToString("0.0", CultureInfo.InvariantCulture);
        return row.type switch
        {
            ForSkills => Caption.Get("BuildingTypeInfo_2", Caption.Get($"Skill_Type_{row.target1}"), share),
            ForElements => Caption.Get("BuildingTypeInfo_3", Caption.Get($"Elem_{row.target1}"), share),
            _ => Caption.Get("Build_gift", $"{row.parameter1 / 3600}"),
        };
    }
}
