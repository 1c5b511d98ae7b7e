using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>
/// The members of the guild. Below them are the actions that the player's rank allows for the chosen one, or the player's own message.
/// </summary>
public sealed class KnightsMemberListPage : Widget
{
    private const float FootHeight = 76, KeyHeight = 50, End = 344, KeepWidth = 150;

    private readonly PlayerChooser members;
    private readonly Widget manage, introduce;
    private readonly EnamelButton rank, president, kick;
    private readonly InputField msgLabelInput;

    /// <param name="chosen">Called with the player to show; null for none.</param>
    public KnightsMemberListPage(SheetFrame frame, Action<PlayerInfo?> chosen)
    {
        (Name, Size) = ("member list", Vector2.Zero);
        Children.Add(members = new PlayerChooser(frame, LineOf, canSearch: false)
        {
            Changed = () =>
            {
                ShowKeys();
                chosen(Current);
            },
        });
        members.Head.Offer(order: true, filter: false);
        members.AddFoot(
            FootHeight,
            manage = new Widget
            {
                Name = "manage", Size = Vector2.Zero,
                Children =
                {
                    (rank = new TealButton
                    {
                        Name = "change office", Width = 196, Height = KeyHeight, Position = new Vector2(98 - End, 0),
                    }),
                    (president = new TealButton
                    {
                        Name = "hand over", Caption = "Member_handOver", Icon = "Crown", Width = 260, Height = KeyHeight,
                        Position = new Vector2(-10, 0),
                    }),
                    (kick = new CoralButton
                    {
                        Name = "send away", Caption = "Member_sendAway", Icon = "DoorOpen", Width = 212, Height = KeyHeight,
                        Position = new Vector2(End - 106, 0),
                    }),
                },
            },
            introduce = new Widget
            {
                Name = "introduce", Size = Vector2.Zero,
                Children =
                {
                    (msgLabelInput = new InputField
                    {
                        Name = "own words", Hint = Label.TextOf("Member_wordsHint") ?? "", Width = 2 * End - KeepWidth - 8,
                        Height = Measures.Touch,
                        Position = new Vector2(-(KeepWidth + 8) / 2, 0),
                    }),
                    new GoldButton
                    {
                        Name = "keep words", Caption = "Member_keepWords", Width = KeepWidth, Height = Measures.Touch,
                        Position = new Vector2(End - KeepWidth / 2, -1),
                    },
                },
            });
    }

    public PlayerInfo? Current => members.Current;

    public void Setup(KnightsGuildObject guild, IReadOnlyList<PlayerInfo> all)
    {
        msgLabelInput.CharacterLimit = ClientData.GetGuildSetting()?.MessageTextLimit ?? 0;
        msgLabelInput.Value = all.FirstOrDefault(static one => one.Relation == Relation.Self)?.Member?.Words ?? "";
        members.Records = all;
        members.Head.ShowCount(guild.memberAmount, guild.maxMemberAmount);
        members.Head.ShowOrder(Caption.Get("Member_byOffice"), isAscending: false);
        members.Choose(all.Where(static one => one.Relation != Relation.Self).Take(1));
    }

    private static string LineOf(PlayerInfo player) => player.Member is { Job: not "member" } officer ? officer.Office : player.Title;

    private void ShowKeys()
    {
        bool isOfficer = Office.Allows("KickFromGuild") || Office.Allows("SetPresident") || Office.Allows("SetVicePresident");
        bool isManaged = isOfficer && Current?.Relation != Relation.Self, isPlain = Current?.Member?.Job == "member";
        manage.SetShown(isManaged);
        introduce.SetShown(!isManaged);
        (rank.Caption, rank.Icon) = isPlain ? ("Member_promote", "KettleSteam") : ("Member_demote", "ArrowDownBold");
        rank.SetShown(Office.Allows(isPlain ? "SetVicePresident" : "SetMember"));
        president.SetShown(Office.Allows("SetPresident"));
        kick.SetShown(Office.Allows("KickFromGuild"));
        kick.Enabled = Current?.Member?.Job != "president";
    }
}
