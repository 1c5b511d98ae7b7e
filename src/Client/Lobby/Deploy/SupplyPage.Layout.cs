namespace Vellmarch.Client.Lobby.Deploy;

public sealed partial class SupplyPage
{
    private const float WindowWidth = 700, WindowHeight = 590, Inside = 620, SlipHeight = 62, Step = 68;
    private const int MostSeen = 4;

    private RecordList<Need, SupplySlip> skillList = null!;
    private Label Message = null!, together = null!;
    private CoinCounter CostLabel = null!, CostLabel_karma = null!;
    private TickRow AskOpenCheckBox = null!;
    private EnamelButton YesButton = null!, NoButton = null!;
    private Blocker ground = null!;

    protected override Widget MakeGround() => ground = (Blocker)base.MakeGround();

    protected override Panel BuildWindow()
    {
        return new PaperPanel
        {
            Name = "window", Width = WindowWidth, Height = WindowHeight,
            Children =
            {
                new Label
                {
                    Name = "title", Caption = "SupplySkill_Title", Style = Lettering.Heading.At(30), Position = new Vector2(0, 248),
                },
                new RoundButton
                {
                    Name = "close", Icon = "CloseThick", Diameter = 48, Position = new Vector2(WindowWidth / 2 - 44, 248), Clicked = Cancel,
                },
                (Message = new Label
                {
                    Name = "message", Style = Lettering.Body, Width = Inside, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, 206),
                }),
                (skillList = new(new(Inside + 2, Step), MakeSlip, Fill)
                {
                    Name = "skills", Width = Inside + 22, Height = MostSeen * Step, Ground = Palette.Cream, Position = new Vector2(8, 30),
                }),
                (together = new Label
                {
                    Name = "together", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, -142),
                }),
                (CostLabel = new CoinCounter { Name = "gold", Coin = "gold", Position = new Vector2(234, -142) }),
                (CostLabel_karma = new CoinCounter { Name = "karma", Coin = "karma", Position = new Vector2(64, -142) }),
                new Rule { Width = Inside, Position = new Vector2(0, -172) },
                (AskOpenCheckBox = new TickRow
                {
                    Name = "do not ask", Caption = "Supply_dontAsk", Width = 190, Pivot = Pivot.Left,
                    Position = new Vector2(-Inside / 2, -222),
                }),
                (NoButton = new EnamelButton
                {
                    Name = "no", Clicked = GoOn, Caption = "Supply_no", Width = 190, Height = 62, Position = new Vector2(-8, -222),
                }),
                (YesButton = new EnamelButton
                {
                    Name = "yes", Clicked = Buy, Caption = "Supply_yes", Icon = "BagPersonal", Width = 208, Height = 62,
                    Position = new Vector2(206, -222),
                }),
            },
        };
    }

    private SupplySlip MakeSlip()
    {
        SupplySlip slip = new() { Width = Inside, Height = SlipHeight, TakesBack = true };
        slip.Clicked = () => Mark(skillList.RecordOf(slip));
        return slip;
    }
}
