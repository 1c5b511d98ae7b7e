using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Audio;

namespace Vellmarch.Ui.Audio;

/// <summary>The background sound of an area: hens, frogs, hammers or surf, far below the music, while its object is shown.</summary>
public sealed class PlaceSound : Component
{
    private const float FadeIn = 3;

    private AudioSource? source;

    /// <summary>The name of the area's tiles, such as "Village". Areas without a sound of their own are silent.</summary>
    public string Theme { get; init; } = "";

    protected override void OnCreated()
    {
        string path = "SFX/Place/" + Theme;
        if (AssetStore.Exists<Sound>(path))
            source = Object.Add(new AudioSource { Clip = AssetStore.Load<Sound>(path), Loop = true, PlaysWhenShown = true });
    }

    protected override void OnEnabled()
    {
        if (source)
            Tween.Value(source, "volume", 0, 1, FadeIn, value => source.Volume = value);
    }
}
