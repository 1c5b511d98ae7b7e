using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>What players see of the guilds before they may join one: a yard at night behind its gate, and the way there.</summary>
public sealed class ClosedGate : LacquerPanel
{
    private const float GateWidth = 440, GateHeight = 176;

    /// <summary>Companions who need no introduction.</summary>
    private static readonly int[] Guests = [2000, 2002, 2016, 2008];

    private readonly LandModel yard;
    private readonly Label opensAt;
    private readonly GlassBar level;

    public ClosedGate()
    {
        (Name, Width) = ("too early", 1232);
        Parts.Add(SectionPage.Frame.Fill());
        Children.Add(
        [
            yard = new LandModel { Name = "land", Width = 800, Height = 430, Pitch = 32, Headroom = 0.6f, Position = new Vector2(-196, 0) },
            new SpeechBubble
            {
                Name = "behind the gate", Caption = "Guild_behindGate", Width = 170, Pivot = Pivot.BottomLeft,
                Position = new Vector2(-262, 86),
            },
            SectionPage.AtFoot(new PaperPanel
            {
                Name = "gate", Width = GateWidth, Height = GateHeight, Position = new Vector2(364, GateHeight / 2 - 196),
                Children =
                {
                    (opensAt = new Label
                    {
                        Name = "words", Style = Lettering.Heading, Width = GateWidth - 48, Position = new Vector2(0, 56),
                    }),
                    (level = new GlassBar
                    {
                        Name = "level", Liquid = Liquid.Gold, Width = GateWidth - 72, Height = 20, Position = new Vector2(0, 20),
                    }),
                    new GoldButton
                    {
                        Name = "march on", Caption = "MarchOn", Icon = "FlagVariant", Width = GateWidth - 72, Height = 62,
                        Position = new Vector2(0, -38), Clicked = NewNextStage.GoToNext,
                    },
                },
            }),
        ]);
    }

    /// <param name="now">The player's level.</param>
    /// <param name="needed">The level from which on players may join guilds.</param>
    public void Show(int now, int needed)
    {
        opensAt.Text = Caption.Get("Guild_opensAt", $"{needed}");
        (level.Value, level.Text) = ((float)now / needed, Caption.Get("Guild_levelNow", $"{now}", $"{needed}"));
        yard.Show(GuildYard.Plan(static _ => int.MaxValue, "VillageNight"), GuildYard.Place(Guests));
        this.Show();
    }
}
