using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Units;

/// <summary>Builds the models of units: with hands that can take weapons, a look that can change, and their mounts.</summary>
public static class UnitModels
{
    private const string Hair = "Hair", Head = "Head", Body = "Body", HandR = "HandR", HandL = "HandL", WeaponR = "WeaponR",
        WeaponL = "WeaponL";
    private const string GripR = "GripR", GripL = "GripL", Cloth = "lead_";

    public static SceneObject BuildUnit(this Model model)
    {
        SceneObject unit = model.Build();
        string? gender = GenderOf(model);
        AddSlots(unit, gender);
        AddHand(unit, GripR, WeaponR, isMainHand: true);
        AddHand(unit, GripL, WeaponL, isMainHand: false);
        unit.Get<Rig>()?.Anchor(GripR)?.Add<SwingTrail>();
        if (gender != null)
            unit.Add(new AvatarConfig { Gender = gender, AvatarBody = unit.Child(Body)?.Get<AvatarBody>(), DoNotChangeBodyColor = false });
        if (model.Carrier != "" && FileManager.LoadAsset<Model>(model.Carrier) is { } carrier)
        {
            SceneObject mount = carrier.Build();
            AddSlots(mount, null);
            mount.Add(new Horse { type = carrier.Row });
            mount.Parent = unit;
        }
        return unit;
    }

    /// <summary>Builds a unit that only stands or walks, outside of any battle; null for units without a model.</summary>
    /// <param name="clips">The names of its clips, such as "Idle" or "Walk".</param>
    public static SceneObject? BuildFigure(int unitID, params ReadOnlySpan<string> clips)
    {
        if (unitID < 0)
            return null;
        string path = ClientData.GetUnitData(unitID)?.GetModelPath(-1) ?? UnitDataObject.GetUnitPathByID(unitID);
        if (FileManager.LoadAsset<Model>(path) is not { } model)
            return null;
        SceneObject figure = model.BuildUnit();
        figure.Add(new FakeUnit { UnitID = unitID });
        foreach (string clip in clips)
        {
            if (AssetStore.Load<Clip>($"Unit/Animation/{model.Clips}/{clip}") is { } found)
                figure.Get<Animator>()?.Add(clip, found);
        }
        return figure;
    }

    /// <summary>Places a waiting unit in the world; null when it has no model.</summary>
    public static SceneObject? Place(int unitID, Vector3 place)
    {
        if (BuildFigure(unitID, "Idle") is not { } figure)
            return null;
        figure.Spawn();
        (figure.Position, figure.EulerAngles) = (place, new Vector3(0, 180, 0));
        figure.Get<Animator>()?.Play("Idle");
        return figure;
    }

    /// <summary>Sets how bright and how vivid a unit is, with its weapons and its mount.</summary>
    public static void SetColorAndGA(this SceneObject unit, Color color, float ga)
    {
        unit.Paint(material => material.Color = color);
        unit.Get<AvatarConfig>()?.SetGlobalLighting(ga);
        foreach (AvatarSlot part in unit.GetAllBelow<AvatarSlot>(hiddenToo: true))
            part.SetGA(ga);
        foreach (WeaponSlot hand in unit.GetAllBelow<WeaponSlot>(hiddenToo: true))
            hand.SetGA(ga);
    }

    /// <summary>Gives a unit empty, open hands, for use outside of battle.</summary>
    public static void LayWeaponsAside(this SceneObject unit)
    {
        foreach (WeaponSlot hand in unit.GetAllBelow<WeaponSlot>(hiddenToo: true))
            hand.EquipWeapon(WeaponSlot.Nothing);
        unit.Get<AvatarConfig>()?.ChangeRightHand(AvatarBody.OpenRight);
        unit.Get<AvatarConfig>()?.ChangeLeftHand(AvatarBody.OpenLeft);
    }

    /// <summary>Gives an animator clips by the names of its states. Missing ones are logged and left out.</summary>
    public static void AddClips(this Animator animator, Dictionary<string, string>? clips)
    {
        if (clips is null)
            return;
        // Reading them in parallel takes a fraction of the time.
        Parallel.ForEach(clips.Values.Distinct(), static path => AssetStore.Load<Clip>(path));
        foreach ((string state, string path) in clips)
        {
            if (FileManager.LoadAsset<Clip>(path) is { } clip)
                animator.Add(state, clip);
            else
                Log.Error($"AnimClip \"{path}\" not found!!");
        }
    }

    /// <summary>The gender in the name of a model's cloth; null without cloth to dye, which only the player's own figure wears.</summary>
    private static string? GenderOf(Model model) =>
        model.Parts.SelectMany(static part => part.Surfaces).Select(static surface => surface.Material)
        .FirstOrDefault(static material => material.StartsWith(Cloth, StringComparison.Ordinal))?.Split('_')[1];

    private static void AddSlots(SceneObject model, string? gender)
    {
        foreach (SceneObject part in model.Children)
        {
            switch (part.Name)
            {
                case Hair:
                    part.Add<HairSlot>();
                    break;
                case Head:
                    part.Add(new HeadSlot { DoNotModify = gender is null });
                    break;
                case HandR:
                    part.Add(new AvatarBody { ObjectID = AvatarBody.RightHand });
                    break;
                case HandL:
                    part.Add(new AvatarBody { ObjectID = AvatarBody.LeftHand });
                    break;
                case not (WeaponR or WeaponL):
                    part.Add<AvatarBody>();
                    break;
            }
        }
    }

    private static void AddHand(SceneObject unit, string joint, string weapon, bool isMainHand) =>
        unit.Get<Rig>()?.Anchor(joint)?.Add(new WeaponSlot
        {
            isMainHand = isMainHand, defWeapon = unit.Child(weapon)?.Get<ModelRenderer>(),
        });
}
