using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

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

    /// <summary>The player's message as the guild knows it.</summary>
    private string keptWords = "";

    /// <param name="chosen">Called when another player was chosen.</param>
    public KnightsMemberListPage(SheetFrame frame, Action chosen)
    {
        (Name, Size) = ("member list", Vector2.Zero);
        Children.Add(members = new PlayerChooser(frame, LineOf, canSearch: false)
        {
            Changed = () =>
            {
                ShowKeys();
                chosen();
            },
        });
        members.Head.Offer(order: false, filter: false);
        members.AddFoot(
            FootHeight,
            manage = new Widget
            {
                Name = "manage", Size = Vector2.Zero,
                Children =
                {
                    (rank = new TealButton
                    {
                        Name = "change office", Width = 196, Height = KeyHeight, Position = new Vector2(98 - End, 0), Clicked = AskRank,
                    }),
                    (president = new TealButton
                    {
                        Name = "hand over", Caption = "Member_handOver", Icon = "Crown", Width = 260, Height = KeyHeight,
                        Position = new Vector2(-10, 0), Clicked = () => AskToAppoint(GuildOffices.President, "Member_askHandOver"),
                    }),
                    (kick = new CoralButton
                    {
                        Name = "send away", Caption = "Member_sendAway", Icon = "DoorOpen", Width = 212, Height = KeyHeight,
                        Position = new Vector2(End - 106, 0), Clicked = AskToSendAway,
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
                        Position = new Vector2(-(KeepWidth + 8) / 2, 0), Submitted = _ => KeepWords(),
                    }),
                    new InputTextNum
                    {
                        Name = "count", Input = msgLabelInput, Pivot = Pivot.Right, Position = new Vector2(End - KeepWidth - 22, 0),
                    },
                    new GoldButton
                    {
                        Name = "keep words", Caption = "Member_keepWords", Width = KeepWidth, Height = Measures.Touch,
                        Position = new Vector2(End - KeepWidth / 2, -1), Clicked = KeepWords,
                    },
                },
            });
        members.Records = [];
        ShowKeys();
    }

    /// <summary>Called after an order that may have changed what the list shows.</summary>
    public required Action Ordered { get; init; }

    public PlayerInfo? Current => members.Current;

    public void Setup(KnightsGuildObject guild, IReadOnlyList<PlayerInfo> all)
    {
        msgLabelInput.CharacterLimit = ClientData.GetGuildSetting()?.MessageTextLimit ?? 0;
        string words = all.FirstOrDefault(static one => one.Relation == Relation.Self)?.Member?.Words ?? "";
        // Words that the player is writing stay.
        if (msgLabelInput.Value == keptWords)
            msgLabelInput.Value = words;
        keptWords = words;
        members.Renew([.. all.Select(static one => one with { Worth = Caption.Get("Member_earned", Written(one.Member?.Points ?? 0)) })]);
        members.Head.ShowCount(guild.memberAmount, guild.maxMemberAmount);
    }

    private static string LineOf(PlayerInfo player) =>
        player.Member is { } member && (member.Job != GuildOffices.Member || player.Title == "") ? member.Office : player.Title;

    private void ShowKeys()
    {
        string theirs = Current?.Member?.Job ?? "";
        bool isPlain = theirs == GuildOffices.Member, isOther = Current is { Relation: not Relation.Self };
        rank.SetShown(Office.MayAppoint(theirs, isPlain ? GuildOffices.VicePresident : GuildOffices.Member));
        (rank.Caption, rank.Icon) = isPlain ? ("Member_promote", "KettleSteam") : ("Member_demote", "ArrowDownBold");
        president.SetShown(Office.MayAppoint(theirs, GuildOffices.President));
        kick.SetShown(Office.MayDismiss(theirs));
        bool isManaged = isOther && (rank.Object.Active || president.Object.Active || kick.Object.Active);
        manage.SetShown(isManaged);
        introduce.SetShown(!isManaged);
    }

    // ---- Offices

    private void AskRank()
    {
        bool isPlain = Current?.Member?.Job == GuildOffices.Member;
        AskToAppoint(
            isPlain ? GuildOffices.VicePresident : GuildOffices.Member, isPlain ? "Member_askPromote" : "Member_askDemote", !isPlain);
    }

    private void AskToAppoint(string job, string question, bool isLoss = true) =>
        Ask(question, who => OwnGuild.Do(new SetGuildJob { targetUID = who.UID, job = job }, new Reply<string>()), isLoss);

    private void AskToSendAway() =>
        Ask("Member_askSendAway", static who => OwnGuild.Do(new KickFromGuild { targetUID = who.UID }, new Reply<string>()));

    /// <summary>Asks before something is done with the chosen member.</summary>
    /// <param name="isLoss">Whether somebody loses an office or a place by it.</param>
    private void Ask(string question, Func<PlayerInfo, IEnumerator> act, bool isLoss = true)
    {
        if (Current is not { } who)
            return;
        Action<string, string, Action, Action?> ask = isLoss ? Message.AskLoss : Message.Ask;
        ask(who.Name, Caption.Get(question, who.Name), () => StartOnce("order", CarryOut(act(who))), null);
    }

    private IEnumerator CarryOut(IEnumerator order)
    {
        yield return order;
        Ordered();
    }

    private void KeepWords()
    {
        ButtonSFX.Ok();
        if (msgLabelInput.Value != keptWords)
            StartOnce("order", SendWords(msgLabelInput.Value));
    }

    private IEnumerator SendWords(string words)
    {
        Reply<string> reply = new();
        yield return OwnGuild.Do(new SetGuildSelfIntro { msg = words }, reply);
        if (!reply.IsGood)
            yield break;
        keptWords = words;
        Notice.Show(Caption.Get("Member_wordsKept"));
        Ordered();
    }
}
