namespace Vellmarch.Ui.Widgets;

/// <summary>The frame around something that is selected.</summary>
public sealed class SelectBorder : Component
{
    private const string Frame = "card.chosen";

    private Sprite sprite = null!;

    public bool isSelect { get; set; }

    [FixedName]
    public void SetSelect(bool needSelect) => isSelect = needSelect;

    protected override void OnCreated() => sprite = Object.Get<Sprite>() ?? Object.Add(new Sprite { SpriteName = Frame });

    protected override void OnUpdate() => sprite.Alpha = isSelect ? 1 : 0;
}
