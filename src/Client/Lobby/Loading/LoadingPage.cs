namespace Vellmarch.Client.Lobby.Loading;

/// <summary>Covers the lobby during long requests and shows a tip. Overlapping waits share it.</summary>
public sealed class LoadingPage : UIFramePage
{
    private Label tipLabel = null!;
    private int count;

    public override string URL => "/loading/";

    public override void OnOpen(string[] param)
    {
        if (ClientData.Tables.loadingTips is { Length: > 0 } tips)
        {
            string tip = tips[Random.Shared.Next(tips.Length)];
            tipLabel.Text = Caption.GetOr(tip, tip);
        }
        if (++count <= 1)
            base.OnOpen(param);
    }

    public override void OnClose()
    {
        if (--count > 0)
            this.Show();
        else
            base.OnClose();
    }

    /// <summary>Drops all waits, for example when the player leaves the lobby during one.</summary>
    public void Forget()
    {
        count = 0;
        this.Hide();
    }

    protected override void Build()
    {
        OnTop = true;
        Depth = 110;
        Children.Add(new LoadingScenery());
        Children.Add(new Widget
        {
            Name = "foot", Width = 820, Height = 200, Parts = { new Anchor { Bottom = new Edge(0) } },
            Children =
            {
                new LoadingAnimation { Scale = 0.6f, Position = new Vector2(0, 46) },
                (tipLabel = new Label
                {
                    Name = "tip", Style = Lettering.Strong.In(Palette.Paper), Width = 820, Height = 60, Wraps = true,
                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -32),
                }),
            },
        });
    }
}
