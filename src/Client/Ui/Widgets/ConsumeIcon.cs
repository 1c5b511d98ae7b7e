using Vellmarch.Engine.Interface;

namespace Vellmarch.Client.Ui.Widgets;

/// <summary>Shows in what something is paid: an item, a skill or a currency.</summary>
public sealed class ConsumeIcon : Sprite
{
    public ConsumeIcon() => (Width, Height) = (30, 30);

    /// <summary>"item", "skill", or the name of a currency.</summary>
    public string type { get; set; } = "gold";

    public int id { get; set; }

    /// <summary>Call it after another cost has been set.</summary>
    public void Setup() => this.ShowGoods(type, id);

    protected override void OnStarted() => Setup();
}
