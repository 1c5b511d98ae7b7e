using System.Text.Json;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The details and achievements of a guild. Only the player's own one can be changed.</summary>
/// <param name="isVisit">Whether the page shows other guilds, which are handed over.</param>
public sealed partial class KnightsInfoPage(bool isVisit) : UIFramePage
{
    private KnightsGuildObject guildObject = new();

    public override string URL => isVisit ? "/knightsvisit/" : "/knightsinfo/";

    public override string positionURL => KnightsTabPage.Address;

    protected override string Lesson => isVisit ? "" : "knights_basic";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (!isVisit && OwnGuild.Now is { } guild)
            Setup(guild);
    }

    public override void CatchUp() => FollowGuild();

    /// <summary>Shows a guild, and then its president.</summary>
    public void Setup(KnightsGuildObject guild)
    {
        // The president stays while the server is asked again.
        if (guild.leaderID != guildObject.leaderID)
            ShowPresident(null);
        Show(guild);
        StartRoutine(
            "president", OtherPlayers.Fetch([guild.leaderID ?? ""], found => ShowPresident(found.FirstOrDefault()), isQuiet: true));
    }

    /// <param name="leader">The guild's president, whose greeting is shown.</param>
    public void Setup(KnightsGuildObject guild, PlayerInfo leader)
    {
        Show(guild);
        ShowPresident(leader);
    }

    private void FollowGuild()
    {
        if (isVisit || !isOK || OwnGuild.Now is not { } guild)
            return;
        if (guild == guildObject)
            Show(guild);
        else
            Setup(guild);
    }

    private void ShowPresident(PlayerInfo? leader)
    {
        presidentLabel.Text = leader?.Name ?? "";
        president.SetShown(leader is not null);
        if (leader is null)
            return;
        president.SetupPortraits(leader.Leader.id, leader.Profile);
        president.SetupCharacterGossip(leader.Member?.Words ?? leader.Profile.profileIntro ?? "");
    }

    private IEnumerator WriteNotice(string words)
    {
        Reply<string> reply = new();
        yield return OwnGuild.Do(
            new SetGuildInfo { key = "noticeBoard", val = JsonSerializer.SerializeToElement(words), was = notice.Read }, reply);
        if (reply.IsGood)
            notice.Keep();
        else if (reply.IsAnswered)
            notice.NoteRead();
    }

    private void ChangeSign() => KnightsSelectIconPage.Open(guildObject.name ?? "", guildObject.iconID, isCreating: false);

    private void Show(KnightsGuildObject guild)
    {
        guildObject = guild;
        banner.Show(guild.iconID);
        name.Text = guild.name ?? "";
        KnightsGuildLevelUp[] levels = ClientData.GetGuildLevelUp() ?? [];
        (int start, int next) = KnightsGuildLevelUp.GetSpan(levels, guild.contribution);
        bool isTop = levels.All(level => level.guild_lv <= guild.level);
        if (isTop)
            (LvProg.Value, LvProg.Text) = (1, Written(guild.contribution));
        else
            Fill(LvProg, guild.contribution - start, next - start);
        levelLabel.Text = Caption.Get(isTop ? "Guild_levelTop" : "Guild_level", $"{guild.level}", Written(next - guild.contribution));
        (rankingLabel.Value, memberLabel.Value) = ($"{guild.rank}", $"{guild.memberAmount} / {guild.maxMemberAmount}");
        policy.Text = Caption.Get("Directions" + guild.direction);
        (door.Text, door.Icon) = KnightsInfoCard.DoorOf(guild);
        bool isOwn = guild.guildID == ClientData.instance.userData?.guildID;
        own.SetShown(isOwn);
        changeIconButton.SetShown(Office.Allows("iconID"));
        int ownPoints = ClientData.instance.userData?.guildActivityPoint ?? 0;
        ShowActivity(guildActivity, guild.activityPoint, ConstDesignTable.ConstID.GuildMaxActivityPointID);
        ShowActivity(personActivity, ownPoints, ConstDesignTable.ConstID.PersonMaxActivityPointID);
        notice.CharacterLimit = ClientData.GetGuildSetting()?.NoticeBoardTextLimit ?? 0;
        notice.Show(guild.noticeBoard ?? "", isOwn && Office.Allows("noticeBoard"));
        UpdateAchievement();
    }

    /// <summary>Lists the achievements of the chosen theme.</summary>
    private void UpdateAchievement()
    {
        int theme = achievementThemes.ElementAtOrDefault(themeSelection.Current);
        achievementGrid.Records =
            [.. (ClientData.GetGuildAchievement() ?? Enumerable.Empty<GuildAchievement>()).Where(row => row.type1 == theme)];
    }

    private static void ShowActivity(GlassBar bar, int points, ConstDesignTable.ConstID limit) =>
        Fill(bar, points, ClientData.GetConstValue(limit));

    private static void Fill(GlassBar bar, int points, int most) =>
        (bar.Value, bar.Text) = (points / (float)Math.Max(1, most), $"{Written(points)} / {Written(most)}");
}
