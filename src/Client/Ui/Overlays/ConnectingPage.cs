using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Overlays;

/// <summary>Covers the lobby while the server is asked. Short waits only dim the picture a little.</summary>
public sealed class ConnectingPage : UIFramePage
{
    public override string URL => "/connecting/";

    protected internal override float FadeOut => 0.3f;

    protected override void Build()
    {
        OnTop = true;
        Depth = 100;
        Children.Add(new Shade { Darkness = 0.4f });
        Children.Add(new LoadingAnimation { Position = new Vector2(0, 14) });
        Children.Add(new Label { Caption = "Connecting", Text = "連線中", Style = Lettering.Subheading.In(Palette.Paper).Outlined(), Position = new Vector2(0, -66) });
    }
}
