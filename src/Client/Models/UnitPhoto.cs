using System.Collections;
using System.Numerics;
using System.Runtime.CompilerServices;
using Vellmarch.Client.Data;
using Vellmarch.Client.Storage;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Models;

/// <summary>
/// Takes pictures of units from the waist up, once for each, in a studio that nobody else sees. A picture can be shown at once; it
/// fills a few frames later.
/// </summary>
public static class UnitPhoto
{
    private const int Width = 384, Height = 480, StudioLayer = 30;
    private const float Distance = 6, Aside = -1.1f;

    /// <summary>How much of the height is seen, and where the middle of the picture lies.</summary>
    private const float Seen = 0.86f, Middle = 0.64f;

    private static readonly Vector3 Studio = new(0, -900, 0);
    private static readonly Dictionary<int, Texture> Units = [];
    private static readonly ConditionalWeakTable<AvatarObject, Texture> Figures = [];
    private static int asked, taken;

    static UnitPhoto() => Loop.AddReset(static () =>
    {
        Units.Clear();
        asked = taken = 0;
    });

    /// <summary>The player's own figure for a main unit, everybody else as they are.</summary>
    public static Texture Of(int unitID)
    {
        if (UnitDataObject.IsMyMainUnit(unitID) && ClientData.instance.AvatarData is { } look)
            return Of(look);
        if (FileOf(unitID) is { } portrait && FileManager.LoadAsset<Texture>(portrait) is { } made)
            return made;
        if (!Units.TryGetValue(unitID, out Texture? picture))
            Units[unitID] = picture = Take(ClientData.instance.StaticUnitData?.Find(unitID)?.GetModelPath(-1) ?? UnitDataObject.GetUnitPathByID(unitID), null);
        return picture;
    }

    /// <summary>The portrait that was made beforehand, for whoever reads it without hurry; null for those who are photographed.</summary>
    public static string? FileOf(int unitID) =>
        !(UnitDataObject.IsMyMainUnit(unitID) && ClientData.instance.AvatarData != null) && AssetStore.Exists<Texture>(PortraitOf(unitID)) ? PortraitOf(unitID) : null;

    /// <summary>Whether anybody has that number; stories also give numbers to those who are only heard.</summary>
    public static bool Exists(int unitID) =>
        UnitDataObject.IsMyMainUnit(unitID) || ClientData.instance.StaticUnitData?.Find(unitID) != null || AssetStore.Exists<Texture>(PortraitOf(unitID));

    /// <summary>Stories also name pictures that belong to no unit.</summary>
    private static string PortraitOf(int unitID) => $"Unit/Image/{ClientData.instance.StaticUnitData?.Find(unitID)?.image ?? unitID}";

    /// <summary>A figure has one picture for as long as its record lives; another look comes with another record.</summary>
    public static Texture Of(AvatarObject look) =>
        Figures.GetValue(look, static look => Take(UnitDataObject.GetUnitPathByID(look.gender == 0 ? 0 : 1000), look));

    private static Texture Take(string path, AvatarObject? look)
    {
        Texture picture = new(path, Width, Height);
        if (FileManager.LoadAsset<Model>(path) is { } model)
            CoroutineHub.GetInstance().StartRoutine(Take(model, look, picture));
        return picture;
    }

    private static IEnumerator Take(Model model, AvatarObject? look, Texture picture)
    {
        // One after the other: many studios at once would slow down what the player sees.
        int number = ++asked;
        while (number > taken + 1)
            yield return null;
        SceneObject studio = SceneObject.Spawn("studio");
        studio.Position = Studio;
        SceneObject figure = model.Build();
        if (look != null)
            figure.Add(new AvatarConfig { Gender = look.gender == 0 ? "g" : "b" });
        figure.Parent = studio;
        figure.ResetPlace();
        figure.LocalEulerAngles = new Vector3(0, 180, 0);
        if (look != null)
        {
            CharactorGen generator = new();
            generator.Setup(look);
            CharactorGen.MyUnitRefresh(figure, generator);
        }
        if (figure.Get<Animator>() is { } animator && FileManager.LoadAsset<Clip>($"Unit/Animation/{model.Clips}/Idle") is { } idle)
        {
            animator.Add("Idle", idle);
            animator.ShowStill("Idle");
        }

        Camera camera = new()
        {
            Layers = 1 << StudioLayer, Target = picture, Aspect = (float)Width / Height, Far = 20, Background = Color.Clear with { R = 0, G = 0, B = 0 },
            Angle = 2 * MathF.Atan(model.Height * Seen / 2 / Distance) * 180 / MathF.PI,
        };
        camera.Object.Parent = studio;
        camera.Object.LocalPosition = new Vector3(Aside, model.Height * Middle + 0.2f, -Distance);
        camera.Object.LookAt(studio.ToWorld(new Vector3(0, model.Height * Middle, 0)));
        studio.SetLayer(StudioLayer);
        foreach (ModelRenderer part in figure.GetAllBelow<ModelRenderer>())
            part.CastsShadow = false;
        // The first picture may still lack what is loaded by the graphics.
        for (int i = 0; i < 4; i++)
            yield return null;
        studio.DestroyNow();
        taken = number;
    }
}
