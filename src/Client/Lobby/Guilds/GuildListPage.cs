namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>A list of guilds, with the details of the chosen one.</summary>
public abstract partial class GuildListPage : UIFramePage
{
    public override string positionURL => KnightsTabPage.Address;

    /// <summary>The caption of an empty list.</summary>
    protected abstract string EmptyCaption { get; }

    public void Setup(IReadOnlyList<KnightsGuildObject> all)
    {
        (guilds.Records, doors.Value) = (all, doors.Items[0]);
        guilds.Choose(all.Take(1));
    }

    /// <summary>Sets the buttons for the chosen guild.</summary>
    protected abstract void Offer(KnightsGuildObject guild);

    private void ShowChosen()
    {
        sheet.SetShown(guilds.Current is not null);
        if (guilds.Current is not { } guild)
            return;
        banner.Show(guild.iconID);
        (nameLabel.Text, about.Text) = (guild.name ?? "", guild.hireBoard ?? "");
        president.Text = ClientData.Players.GetAvatarWithUID(guild.leaderID)?.name ?? "";
        (level.Value, rank.Value) = ($"{guild.level}", $"{guild.rank}");
        (chairs.Value, policy.Value) = ($"{guild.memberAmount} / {guild.maxMemberAmount}", Caption.Get("Directions" + guild.direction));
        Offer(guild);
    }
}

/// <summary>The guilds that look for members.</summary>
public sealed class KnightsListViewPage : GuildListPage
{
    public override string URL => "/knightslistview/";

    protected override string EmptyCaption => "GuildList_none";

    protected override void Build()
    {
        base.Build();
        (Others.Caption, Others.Icon) = ("GuildList_others", "DiceMultiple");
        Refuse.Hide();
    }

    protected override void Offer(KnightsGuildObject guild)
    {
        bool isOpen = guild.joinMethod == "PUBLIC", hasRoom = guild.memberAmount < guild.maxMemberAmount;
        bool isClosed = guild.joinMethod == "CLOSED";
        Join.Enabled = guild.isHiring && hasRoom && !isClosed;
        Join.Caption = !guild.isHiring ? "knightStopEnlist" : !hasRoom ? "GuildList_full" : isClosed ? "JoinMethodsCLOSED"
            : isOpen ? "GuildList_walkIn" : "knightsApplyJoin";
        Message.Enabled = Join.Enabled && !isOpen;
        Message.Value = Message.Enabled ? Caption.Get("GuildList_hello") : "";
        Message.Hint = Caption.Get(Join.Enabled ? "GuildList_noWords" : "GuildList_words");
    }
}

/// <summary>The guilds that have invited the player.</summary>
public sealed class KnightsInviteViewPage : GuildListPage
{
    public override string URL => "/knightsinviteview/";

    protected override string EmptyCaption => "GuildList_noInvitations";

    protected override void Build()
    {
        base.Build();
        (Others.Caption, Others.Icon, Others.Enamel) = ("Social_rejectAll", "CloseThick", Enamel.Coral);
        Join.Caption = "GuildList_accept";
        Message.Hide();
    }

    protected override void Offer(KnightsGuildObject guild) => Others.Enabled = true;
}
