namespace Vellmarch.Client.Tools.Trials;

/// <summary>Shows what follows its name in the address, such as "/testpage/Hello".</summary>
public sealed class TestPage : UIFramePage
{
    private Label label = null!;

    public override string URL => "/testpage/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        Log.Info($"Test Page Opened!{param[1]}");
        if (param.Length > 2)
            label.Text = param[2];
    }

    public override void OnClose()
    {
        base.OnClose();
        Log.Info("Test Page Closed!");
    }

    protected override void Build() => Children.Add(new GlassPanel
    {
        Name = "slip", Width = 400, Height = 80,
        Children = { (label = new Label { Name = "words", Style = Lettering.Strong.In(Palette.Paper), ReadsMarks = false }) },
    });
}
