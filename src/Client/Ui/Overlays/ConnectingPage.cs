using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Overlays;

/// <summary>Covers the lobby while the server is asked. It keeps touches away at once, but is only seen when the answer takes a moment.</summary>
public sealed class ConnectingPage : UIFramePage
{
    private const float Patience = 0.25f, FadeIn = 0.2f;

    public override string URL => "/connecting/";

    /// <summary>How often anybody has asked for it: whoever wants to close it can see whether somebody else needs it by now.</summary>
    public static int Openings { get; private set; }

    protected internal override float FadeOut => 0.3f;

    public override void OnOpen(string[] param)
    {
        Openings++;
        base.OnOpen(param);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Alpha = 0;
        this.FadeTo(1, FadeIn).With(Ease.OutCubic, delay: Patience);
    }

    protected override void Build()
    {
        OnTop = true;
        Depth = 100;
        Children.Add(new Shade { Darkness = 0.4f });
        Children.Add(new LoadingAnimation { Position = new Vector2(0, 14) });
        Children.Add(new Label
        {
            Caption = "Connecting", Text = "連線中", Style = Lettering.Subheading.In(Palette.Paper).Outlined(), Position = new Vector2(0, -66),
        });
    }
}
