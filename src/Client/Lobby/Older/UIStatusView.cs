using Vellmarch.Battle.Rules;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>A unit chosen in <see cref="UISelectorChar"/>, with the ways to all pages that improve it, for the older lobby.</summary>
public sealed class UIStatusView : OlderUnitPanel
{
    private EnamelButton promoteButton = null!;

    public override string URL => "/unitstatusview/";

    public static void Open(ShownUnit who, IReadOnlyList<int> neighbours) => Open<UIStatusView>(who, neighbours);

    protected override void Show(ShownUnit who)
    {
        base.Show(who);
        promoteButton.SetShown(ClientData.GetPromotionObject(who.Id) is not null);
    }

    protected override EnamelButton[] MakeKeys() =>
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
        new PaperButton
        {
            Name = "voice", Caption = "Older_voice", Icon = "VolumeHigh",
            Clicked = () => CVManager.PlayVoiceOvershadow(Who?.Id ?? -1, SpeakEvent.stage, 0),
        },
    ];

    private T MakeKey<T>(string name, string caption, string icon, Action<ShownUnit> open) where T : EnamelButton, new() => new()
    {
        Name = name, Caption = caption, Icon = icon, Clicked = () =>
        {
            if (Who is { } who)
                open(who);
        },
    };
}
