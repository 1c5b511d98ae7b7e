using Vellmarch.Battle.Rules;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>
/// A unit chosen in <see cref="UISelectorChar"/>, for the yard: one of the player's, with the ways to what can be done with it, or
/// one of the library, with its scenes and its voice.
/// </summary>
public sealed class UIStatusView : YardUnitPanel
{
    /// <summary>The events with a line that the player can listen to, and how many lines there are for each.</summary>
    private static readonly (SpeakEvent Event, int Lines)[] voices =
        [(SpeakEvent.beforeAttack, 3), (SpeakEvent.CVAttack, 1), (SpeakEvent.beenAttacked, 1), (SpeakEvent.receiveBuff, 1)];

    /// <summary>Seconds in which the one who speaks is not interrupted.</summary>
    private const double Patience = 2;

    private EnamelButton promoteButton = null!, teamEditButton = null!, dismissButton = null!, gachaEventButton = null!;
    private Widget cvDialogButton = null!;
    private double lastTime = double.NegativeInfinity;

    public override string URL => "/unitstatusview/";

    public static void Open(ShownUnit who, IReadOnlyList<int> neighbours) => Open<UIStatusView>(who, neighbours);

    protected override void ShowKeys(ShownUnit who)
    {
        promoteButton.SetShown(who is { IsOwn: true, Unit.limit: >= LimitMarks.Most } && ClientData.GetPromotionObject(who.Id) is not null);
        teamEditButton.SetShown(who.IsOwn);
        dismissButton.SetShown(who.IsOwn && !who.IsFigure);
        dismissButton.Enabled = Purposes.Dismissal.IsListed(who);
        gachaEventButton.SetShown(!who.IsOwn);
        cvDialogButton.SetShown(!who.IsOwn);
    }

    protected override Widget[] MakeKeys() =>
    [
        promoteButton = MakeKey<TealButton>(
            "promote", "Growth_promotion", "ChevronDoubleUp", static who => UnitDetailPage.OpenGrowth(who, "/transferpage/")),
        teamEditButton = MakeKey<TealButton>("teams", "Yard_place", "AccountGroup", UISelectTeam.Open),
        dismissButton = MakeDismissKey(),
        gachaEventButton = MakeKey<PaperButton>(
            "scenes", "Stories_scenes", "BookOpenPageVariant", static who => UnitDetailPage.Open(who, tab: UnitDetailPage.Stories)),
        cvDialogButton = new Widget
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

    private void Speak(int voice)
    {
        if (Clock.RealTime - lastTime <= Patience)
            return;
        lastTime = Clock.RealTime;
        CVManager.PlayVoice(Who?.Id ?? -1, voices[voice].Event, Random.Shared.Next(voices[voice].Lines));
    }

    private T MakeKey<T>(string name, string caption, string icon, Action<ShownUnit> open) where T : EnamelButton, new() => new()
    {
        Name = name, Caption = caption, Icon = icon, Clicked = () =>
        {
            if (Who is { } who)
                open(who);
        },
    };
}
