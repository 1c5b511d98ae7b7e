using Vellmarch.Battle.Rules;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>A unit chosen in <see cref="UISelectorChar"/>, with keys to all pages that improve it, for the older lobby.</summary>
public sealed class UIStatusView : OlderUnitPanel
{
    private EnamelButton promoteButton = null!;

    public override string URL => "/unitstatusview/";

    public static void Open(ShownUnit who, IReadOnlyList<int> neighbours) => Open<UIStatusView>(who, neighbours);

    protected override void Show(ShownUnit who)
    {
        base.Show(who);
        promoteButton.Enabled = ClientData.GetPromotionObject(who.Id) is not null;
    }

    protected override Widget[] MakeKeys() =>
    [
        Key<TealButton>("teams", "Teams", -130, UISelectTeam.Open),
        promoteButton = Key<TealButton>("promote", "Growth_promotion", 0, static who => UnitDetailPage.OpenGrowth(who, "/transferpage/")),
        Key<PaperButton>("scenes", "Stories_scenes", 130, static who =>
        {
            if (UnitDetailPage.Open(who, [who.Id]))
                UIFrameManager.GetPage<UnitDetailPage>()!.OpenTab(UnitDetailPage.Stories);
        }),
        new RoundButton
        {
            Name = "voice", Icon = "VolumeHigh", Position = new Vector2(251, -196),
            Clicked = () => CVManager.PlayVoiceOvershadow(Who?.Id ?? -1, SpeakEvent.stage, 0),
        },
    ];

    private T Key<T>(string name, string caption, float x, Action<ShownUnit> open) where T : EnamelButton, new() => new()
    {
        Name = name, Caption = caption, Width = 126, Height = 48, Position = new Vector2(x, -184),
        Clicked = () =>
        {
            ButtonSFX.Open();
            if (Who is { } who)
                open(who);
        },
    };
}
