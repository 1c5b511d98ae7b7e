using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Ui.Models;

/// <summary>Makes the effects of the content folder known as templates, under the paths by which skills name them.</summary>
public static class EffectTemplates
{
    private const string Folder = "FX", Ending = ".json";

    /// <summary>Replaces a broken effect, in a colour that cannot be overlooked.</summary>
    private static readonly EffectData StandIn = new()
    {
        Emitters = [new Emitter { Picture = "burst", Count = 1, Life = 1, Size = 1.2f, Colors = [Color.Hex("FF40C8")] }],
    };

    public static void Register(ContentFolder content)
    {
        foreach (string file in content.Below(Folder).Where(file => file.EndsWith(Ending, StringComparison.Ordinal)))
        {
            Lazy<EffectData> data = new(() => Read(content, file));
            Templates.Register(file[..^Ending.Length], () => Make(data.Value));
        }
    }

    private static Effect Make(EffectData data)
    {
        Effect effect = new() { Data = data, Parts = { new FXCallback() } };
        if (data.Model != "" && FileManager.LoadAsset<Model>(data.Model) is { } model)
            model.Build().Parent = effect.Object;
        return effect;
    }

    private static EffectData Read(ContentFolder content, string file)
    {
        try
        {
            return EffectReader.Read(content.Read(file) ?? "") ?? StandIn;
        }
        catch (Exception error)
        {
            Log.Error($"The effect '{file}' cannot be read: {error.Message}");
            return StandIn;
        }
    }
}
