using Vellmarch.Client.Lobby.People;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The details and achievements of a guild. Only the player's own one can be changed.</summary>
public sealed partial class KnightsInfoPage : UIFramePage
{
    private KnightsGuildObject guildObject = new();

    public override string URL => "/knightsinfo/";

    public override string positionURL => KnightsTabPage.Address;

    protected override string Lesson => "knights_basic";

    /// <param name="leader">The guild's president, whose greeting is shown.</param>
    public void Setup(KnightsGuildObject guild, PlayerInfo leader)
    {
        guildObject = guild;
        banner.Show(guild.iconID);
        (name.Text, presidentLabel.Text) = (guild.name ?? "", leader.Name);
        (int next, LvProg.Value) = KnightsGuildLevelUp.GetProgress(ClientData.GetGuildLevelUp() ?? [], guild.contribution);
        LvProg.Text = $"{Written(guild.contribution)} / {Written(next)}";
        levelLabel.Text = Caption.Get("Guild_level", $"{guild.level}", Written(Math.Max(0, next - guild.contribution)));
        (rankingLabel.Value, memberLabel.Value) = ($"{guild.rank}", $"{guild.memberAmount} / {guild.maxMemberAmount}");
        (policy.Text, door.Text) = (Caption.Get("Directions" + guild.direction), Caption.Get("JoinMethods" + guild.joinMethod));
        bool isOwn = guild.guildID == ClientData.instance.userData?.guildID;
        own.SetShown(isOwn);
        changeIconButton.SetShown(Office.Allows("iconID"));
        int ownPoints = ClientData.instance.userData?.guildActivityPoint ?? 0;
        ShowActivity(guildActivity, guild.activityPoint, ConstDesignTable.ConstID.GuildMaxActivityPointID);
        ShowActivity(personActivity, ownPoints, ConstDesignTable.ConstID.PersonMaxActivityPointID);
        notice.CharacterLimit = ClientData.GetGuildSetting()?.NoticeBoardTextLimit ?? 0;
        notice.Show(guild.noticeBoard ?? "", isOwn && Office.Allows("noticeBoard"));
        president.SetupPortraits(leader.Leader.id, leader.UID);
        president.SetupCharacterGossip(leader.Member?.Words ?? "");
        achievementGrid.Records = [.. ClientData.GetGuildAchievement() ?? Enumerable.Empty<GuildAchievement>()];
    }

    private static void ShowActivity(Skin.Widgets.GlassBar bar, int points, ConstDesignTable.ConstID limit)
    {
        int most = Math.Max(1, ClientData.GetConstValue(limit));
        (bar.Value, bar.Text) = (points / (float)most, $"{points} / {most}");
    }
}
