using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Scenes;

/// <summary>A small scene whose camera draws into a picture that pages can show.</summary>
public sealed class RenderTextureSceneObject : Component
{
    private Texture? renderTexture;

    public int RenderTextureWidth { get; init; } = 1024;

    public int RenderTextureHeight { get; init; } = 512;

    public Texture GetRenderTexture() => renderTexture ??= new Texture(Name, RenderTextureWidth, RenderTextureHeight);

    protected override void OnStarted()
    {
        if (Object.GetBelow<Camera>() is not { } camera)
        {
            Log.Error("Render Texture Scene : Missing Camera");
            return;
        }
        camera.Target = GetRenderTexture();
        camera.Aspect = (float)RenderTextureWidth / RenderTextureHeight;
    }
}
