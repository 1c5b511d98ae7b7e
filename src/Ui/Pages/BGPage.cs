namespace Vellmarch.Ui.Pages;

/// <summary>The background of all other pages: the light in which the place beyond them is seen. It changes with each visit.</summary>
public sealed class BGPage : UIFramePage
{
    private static readonly string[] allbg = ["light.morning", "light.noon", "light.evening"];

    private Sprite BGTexture = null!;

    public override string URL => "/bgpage/";

    protected internal override bool IsFrame => true;

    public override void OnOpen(string[] param)
    {
        if (param.Length < 3)
            return;
        BGTexture.SpriteName = allbg[Random.Shared.Next(allbg.Length)];
        base.OnOpen(param);
    }

    protected override void Build()
    {
        Depth = -10;
        Children.Add(BGTexture = new Sprite { Name = "light", Parts = { Anchor.Fill() } });
    }
}
