using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>A member of the room, shown by the unit that they bring.</summary>
/// <param name="Helpers">The helpers that they have paid, by the names in <see cref="RaidHelpers"/>.</param>
public sealed record RaidMember(PlayerInfo Player, bool IsHost, IReadOnlyCollection<string> Helpers)
{
    public bool IsMe => Player.Relation == Relation.Self;
}

/// <summary>A seat of the waiting room: the player there, their unit, and the helpers that they have paid.</summary>
public sealed class RaidAllyCard : Widget
{
    private const float CardWidth = 164, CardHeight = 218, SignStep = 40;

    /// <summary>How much is seen of a helper who leaves within a minute.</summary>
    private const float Leaving = 0.76f;

    /// <summary>A free seat invites by its slow glow, and a newcomer drops in.</summary>
    private const float Faint = 0.62f, GlowPace = 1.8f, DropsIn = 0.35f, From = 1.25f;

    private readonly PortraitCard Head;
    private readonly Ribbon tagSelf;
    private readonly Label name;
    private readonly Sprite[] Buffs = new Sprite[RaidHelpers.All.Length];
    private readonly Sprite host;

    public RaidAllyCard()
    {
        (Width, Height) = (CardWidth, 330);
        Children.Add(Head = new PortraitCard
        {
            Name = "unit", Width = CardWidth, Height = CardHeight, EmptyText = Label.TextOf("Raid_free") ?? "",
            EmptyIcon = "AccountOutline",
            Clicked = () => Clicked?.Invoke(this),
        });
        Children.Add(tagSelf = new Ribbon
        {
            Name = "me", Caption = "Raid_me", IsGold = true, Height = 28, Position = new Vector2(0, CardHeight / 2 - 2),
        });
        Children.Add(host = new Sprite
        {
            Name = "host", SpriteName = "icon.Crown", Width = 30, Height = 30, Color = Palette.Marigold.Darker(0.1f),
            Position = new Vector2(0, CardHeight / 2 + 28),
        });
        Children.Add(name = new Label
        {
            Name = "player", Style = Lettering.Strong, ReadsMarks = false, Width = CardWidth, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, -CardHeight / 2 - 18),
        });
        for (int i = 0; i < Buffs.Length; i++)
        {
            string helper = RaidHelpers.All[i];
            Buffs[i] = new Sprite
            {
                Name = helper, SpriteName = "icon." + RaidHelpers.SignOf(helper), Color = Palette.Bronze, Width = 26, Height = 26,
                Position = new Vector2((i - 1) * SignStep, -CardHeight / 2 - 46), Touchable = true,
                Parts = { new Explains(() => Member is null ? null : RaidHelpers.DetailsOf(Member.Player.UID, helper)) },
            };
        }
        Children.Add(Buffs);
    }

    /// <summary>Called when the card is pressed: the player's own card opens the choice of a unit, any other is selected.</summary>
    public Action<RaidAllyCard>? Clicked { get; init; }

    /// <summary>The member on this seat; null for a free one.</summary>
    public RaidMember? Member { get; private set; }

    /// <summary>Whether this member is selected for "ask to leave".</summary>
    public bool IsChosen
    {
        set => Head.IsChosen = value;
    }

    public void Setup(RaidMember? member)
    {
        if (member is not null && Member?.Player.UID != member.Player.UID)
        {
            (Head.Alpha, Head.Scale) = (0, From);
            Head.FadeTo(1, DropsIn / 2);
            Head.ScaleTo(1, DropsIn).With(Ease.OutBack);
        }
        Member = member;
        Head.Touchable = member is not null;
        if (member is null)
            Head.IsEmpty = true;
        else
            Head.ShowLeader(member.Player);
        tagSelf.SetShown(member?.IsMe == true);
        host.SetShown(member?.IsHost == true);
        name.Text = member?.Player.Name ?? "";
        for (int i = 0; i < Buffs.Length; i++)
            Buffs[i].SetShown(member?.Helpers.Contains(RaidHelpers.All[i]) == true);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Member is null)
            Head.Alpha = Faint + (1 - Faint) * (0.5f + 0.5f * (float)Math.Sin(GlowPace * Clock.RealTime));
        if (Member is not { Helpers.Count: > 0 } member)
            return;
        for (int i = 0; i < Buffs.Length; i++)
            Buffs[i].Alpha = RaidHelpers.Left(member.Player.UID, RaidHelpers.All[i]).TotalMinutes < 1 ? Leaving : 1;
    }
}
