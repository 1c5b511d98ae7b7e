namespace Vellmarch.Client.Lobby.Loading;

/// <summary>Covers the lobby during long requests and shows a tip; <see cref="Waiting"/> opens it.</summary>
public sealed class LoadingPage : UIFramePage
{
    private Label tipLabel = null!;

    public override string URL => "/loading/";

    public override void OnOpen(string[] param)
    {
        if (ClientData.Tables.loadingTips is { Length: > 0 } tips)
        {
            string tip = tips[Random.Shared.Next(tips.Length)];
            tipLabel.Text = Caption.GetOr(tip, tip);
        }
        base.OnOpen(param);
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
                new LoadingAnimation { Scale = 0.6f },
                (tipLabel = new Label
                {
                    Name = "tip", Style = Lettering.Strong.In(Palette.Paper), Width = 820, Height = 60, Wraps = true,
                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -62),
                }),
            },
        });
    }
}
