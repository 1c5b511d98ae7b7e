namespace Vellmarch.Client.Lobby.Home;

/// <summary>Shows the server's warning of a boss to all players. The music stops for it.</summary>
public sealed class BossMsgPanel : LobbyPanel
{
    private const float SheetWidth = 820, SheetHeight = 560, ViewHeight = 300, Border = 14;

    private Label caption = null!, message = null!;

    public override string URL => BaseLobbyMode.bossMsgURL;

    /// <summary>The caller puts a picture here before it opens the panel.</summary>
    public Picture BossTexture { get; private set; } = null!;

    public void Open(string caption, string msg)
    {
        (this.caption.Text, message.Text) = (caption, msg);
        UIFrameManager.GoURL(URL);
        SystemSFX.Play("SFX/fx_smash");
        MusicManager.stop(2);
    }

    public override void OnClose()
    {
        base.OnClose();
        BossTexture.Texture = null;
        BaseLobbyMode.instance?.TriggerEventEnd();
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "boss", Width = SheetWidth, Height = SheetHeight,
        Children =
        {
            new Panel
            {
                Clips = true, Width = SheetWidth - 2 * Border, Height = ViewHeight,
                Position = new Vector2(0, (SheetHeight - ViewHeight) / 2 - Border),
                Children =
                {
                    new Backdrop { SpriteName = "scene.dusk" },
                    // Stays visible if the picture can't be loaded.
                    new RoundButton { Name = "sign", Icon = "SkullCrossbones", Enamel = Enamel.Coral, Diameter = 150, Touchable = false },
                    (BossTexture = new Picture
                    {
                        Name = "view", Width = SheetWidth - 2 * Border, Height = ViewHeight, Fit = PictureFit.Cover,
                    }),
                },
            },
            (caption = new Label { Name = "title", Style = Lettering.Heading, Width = 700, Position = new Vector2(0, -66) }),
            (message = new Label
            {
                Name = "text", Style = Lettering.Body, Width = 680, Height = 84, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(0, -130),
            }),
            new GoldButton { Name = "ok", Caption = "Confirm", Width = 200, Position = new Vector2(0, -222), Clicked = Close },
        },
    };
}
