using Vellmarch.Battle.Rules;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>A unit chosen in <see cref="UISelectorChar"/>, with the ways to all pages that improve it, for the older lobby.</summary>
public sealed class UIStatusView : OlderUnitPanel
{
    /// <summary>The events with a line that the player can listen to, and how many lines there are for each.</summary>
    private static readonly (SpeakEvent Event, int Lines)[] voices =
        [(SpeakEvent.beforeAttack, 3), (SpeakEvent.CVAttack, 1), (SpeakEvent.beenAttacked, 1), (SpeakEvent.receiveBuff, 1)];

    private EnamelButton promoteButton = null!;

    public override string URL => "/unitstatusview/";

    public static void Open(ShownUnit who, IReadOnlyList<int> neighbours) => Open<UIStatusView>(who, neighbours);

    protected override void Show(ShownUnit who)
    {
        base.Show(who);
        promoteButton.SetShown(ClientData.GetPromotionObject(who.Id) is not null);
    }

    protected override Widget[] MakeKeys() =>
    [
        // The first key, so that those who cannot be promoted have no gap between the others.
        promoteButton = MakeKey<TealButton>(
            "promote", "Growth_promotion", "ChevronDoubleUp", static who => UnitDetailPage.OpenGrowth(who, "/transferpage/")),
        MakeKey<TealButton>("teams", "Older_place", "AccountGroup", UISelectTeam.Open),
        MakeKey<PaperButton>("scenes", "Stories_scenes", "BookOpenPageVariant", static who =>
        {
            if (UnitDetailPage.Open(who, [who.Id]))
                UIFrameManager.GetPage<UnitDetailPage>()!.OpenTab(UnitDetailPage.Stories);
        }),
        new Widget
        {
            Name = "voices",
            Children =
            {
                new Label { Name = "heading", Caption = "CVDialog_Title", Style = Lettering.Label, Position = new Vector2(0, 20) },
                new ChoiceRow<Chip>(84, 36, [.. voices.Select(static voice => $"CVDialog_{voice.Event}")])
                {
                    Gap = 6, Pivot = Pivot.Center, Position = new Vector2(0, -10), Chosen = Speak,
                },
            },
        },
    ];

    private void Speak(int voice) =>
        CVManager.PlayVoiceOvershadow(Who?.Id ?? -1, voices[voice].Event, Random.Shared.Next(voices[voice].Lines));

    private T MakeKey<T>(string name, string caption, string icon, Action<ShownUnit> open) where T : EnamelButton, new() => new()
    {
        Name = name, Caption = caption, Icon = icon, Clicked = () =>
        {
            if (Who is { } who)
                open(who);
        },
    };
}
