using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Units;

/// <summary>Gives models the clips of their class, and their weapons.</summary>
public sealed partial class ModelRoot : Component
{
    /// <summary>The weapon type of a unit without a weapon, or with the one of its model.</summary>
    private const int OwnWeapon = -1;

    /// <param name="showWeapon">Whether the unit holds its equipped weapon; otherwise it keeps the one of its model.</param>
    /// <returns>The clips by the names of their states; null for a class that has none.</returns>
    public static Dictionary<string, string>? LoadClassAnimConfig(SceneObject target, int classID, int unitID, bool showWeapon) =>
        LoadClassAnimConfig(target, classID, unitID, showWeapon ? WeaponOf(unitID) : null);

    /// <param name="weapon">The weapon that the unit holds; null for the one of its model.</param>
    /// <returns>The clips by the names of their states; null for a class that has none.</returns>
    public static Dictionary<string, string>? LoadClassAnimConfig(SceneObject target, int classID, int unitID, WeaponObject? weapon)
    {
        ClientData.Tables.RefreshAnimations();
        Dictionary<string, string>? clips = ClipsOf(classID, unitID, Equip(target, unitID, weapon));
        Animator animator = target.GetOrAdd<Animator>();
        animator.AddClips(clips);
        animator.StartClip = null;
        return clips;
    }

    /// <summary>The clips of a unit by the names of its states.</summary>
    /// <param name="weapon">The type of the weapon in its hands; -1 for the one that its model was made with.</param>
    public static Dictionary<string, string>? ClipsOf(int classID, int unitID, int weapon = OwnWeapon) =>
        AdvAnimMap.OverrideMapping(
            ClientData.Tables.StaticAnimSetting, unitID, weapon, ClientData.Tables.BakeClassConfig(classID)?.animation);

    /// <summary>Puts the weapon of the player's own unit into the hands of its model, and returns the weapon's type.</summary>
    [FixedName]
    public static int GetWeaponTypeAndEquip(SceneObject obj, int UnitID) => Equip(obj, UnitID, WeaponOf(UnitID));

    private static WeaponObject? WeaponOf(int unitID) =>
        ClientData.instance.weaponSystem.GetEquipment(ClientData.instance.GetUnit(unitID)?.weapon, unitID);

    private static int Equip(SceneObject obj, int unitID, WeaponObject? weapon)
    {
        IEnumerable<WeaponSlot> hands = obj.GetAllBelow<WeaponSlot>(hiddenToo: true);
        if (weapon is null || weapon.id == ClientData.GetUnitData(unitID)?.weapon)
        {
            foreach (WeaponSlot hand in hands)
                hand.EquipOwn();
            return OwnWeapon;
        }
        WeapenModelName names = ClientData.instance.weaponSystem.GetWeaponModelName(weapon);
        foreach (WeaponSlot hand in hands)
        {
            // Instruments belong to their singers' models.
            if (names.mainMoedl == WeapenModelName.SPName)
                hand.EquipOwn();
            else
                hand.EquipWeapon(names.mainMoedl, names.subModel);
        }
        return (int?)ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(weapon.id)?.type ?? OwnWeapon;
    }

    /// <summary>Adds two clips for waiting units: one to look around, one to sit down.</summary>
    public static void SetMiscAnimate(Animator anim, Dictionary<string, string>? animMap)
    {
        Add("Idle1", "BaseIdle1");
        Add("Sit", "BaseSit");

        void Add(string state, string key)
        {
            Clip? clip = animMap?.GetValueOrDefault(key) is { Length: > 0 } path ? FileManager.LoadAsset<Clip>(path)
                : FileManager.LoadBuiltInAsset<Clip>("Unit/Animation/Base/" + state);
            if (clip != null)
                anim.Add(state, clip);
        }
    }
}
