using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.App;

/// <summary>The country at dusk, and the travellers who look at it. They wait until the country is painted.</summary>
public sealed class TitleScenery : Backdrop
{
    public TitleScenery() => SpriteName = "scene.dusk";

    protected override void PaintInFront(Pen pen) => pen.Sprite("scene.travellers", Box.TakeRight(600).TakeBottom(380));
}
