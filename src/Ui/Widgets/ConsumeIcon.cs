namespace Vellmarch.Ui.Widgets;

/// <summary>Shows the means of payment: an item, a skill or a currency.</summary>
public sealed class ConsumeIcon : Sprite
{
    public ConsumeIcon() => (Width, Height) = (30, 30);

    /// <summary>The type: "item", "skill", or the name of a currency.</summary>
    public string type { get; set; } = "gold";

    public int id { get; set; }

    /// <summary>Shows the icon. Call it after another cost has been set.</summary>
    public void Setup() => this.ShowGoods(type, id);

    protected override void OnStarted() => Setup();
}
