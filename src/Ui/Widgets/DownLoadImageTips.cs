namespace Vellmarch.Ui.Widgets;

/// <summary>Is shown in place of a picture until that has been loaded.</summary>
[FixedName]
public sealed class DownLoadImageTips : Component
{
    protected override void OnUpdate()
    {
        if (Object.GetAbove<Picture>()?.Texture is not null)
            this.Hide();
    }
}
