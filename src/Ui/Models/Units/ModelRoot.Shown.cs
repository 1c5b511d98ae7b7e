using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Ui.Models.Units;

/// <summary>
/// A unit in a viewer, with its mount, its weapons and all its clips, for those who make the world. A clip that does not repeat leads
/// back to the idle one.
/// </summary>
public sealed partial class ModelRoot(ModelViewer viewer)
{
    private const string Idle = "Idle", Strike = "Atk_0", Saddle = "Saddle", Hips = "Hips";
    private const float FadeTime = 0.3f;

    private WeaponDesignData? weapon;
    private bool isArmed = true, isMountShown = true;

    public SceneObject? UnitModel { get; private set; }

    /// <summary>The mount of the unit; null without one.</summary>
    public SceneObject? HorseModel { get; private set; }

    public IReadOnlyList<WeaponSlot> WeaponModel { get; private set; } = [];

    /// <summary>The look of the player's own figure; null for everybody else.</summary>
    public CharactorGen? CharGen { get; private set; }

    public int UnitID { get; private set; } = -1;

    /// <summary>The clip that is played.</summary>
    public string nowMovement { get; private set; } = "";

    /// <summary>Called when a clip begins, also the idle one after another has ended.</summary>
    public Action? Moved { get; init; }

    private Animator? Body => UnitModel?.Get<Animator>();

    private int ClassID => ClientData.GetUnitData(UnitID)?._class ?? 0;

    /// <returns>Whether the unit has a model; without one, the former stays.</returns>
    public bool ChangeModel(int ID)
    {
        if (FileManager.LoadAsset<Model>(ClientData.GetUnitData(ID)?.GetModelPath(-1) ?? "") is not { } model)
        {
            Log.Warning($" Error ID [{ID}] No this unit.");
            return false;
        }
        ChangeModel(ID, model);
        return true;
    }

    /// <summary>Shows a model with the clips of a unit.</summary>
    public void ChangeModel(int ID, Model model)
    {
        (UnitID, weapon) = (ID, null);
        UnitModel = model.BuildUnit();
        UnitModel.Add(new FakeUnit { UnitID = ID });
        viewer.Show(UnitModel, ExtentOf(model));
        HorseModel = UnitModel.Children.FirstOrDefault(static child => child.Get<Horse>());
        SetHorseState(isMountShown);
        WeaponModel = [.. UnitModel.GetAllBelow<WeaponSlot>(hiddenToo: true)];
        SetMiscAnimate(Body!, LoadClassAnimConfig(UnitModel, ClassID, ID, showWeapon: true));
        CharGen = UnitDataObject.IsMyMainUnit(ID) ? new CharactorGen { Gender = ClientData.GetUnitData(ID)?.gender ?? 0 } : null;
        refreshLeadAvatar();
        if (!isArmed)
            Arm();
        SetIdle();
    }

    /// <summary>Puts a weapon into the hands, with the clips for it.</summary>
    public void ChangeModelEquip(WeaponDesignData weapon)
    {
        this.weapon = weapon;
        Arm();
        Body?.AddClips(ClipsOf(ClassID, UnitID, (int)weapon.type));
    }

    public void SetWeaponState(bool active)
    {
        isArmed = active;
        Arm();
    }

    public void SetHorseState(bool active)
    {
        isMountShown = active;
        HorseModel?.Active = active;
    }

    /// <summary>Starts a clip; a name that the unit lacks changes nothing.</summary>
    /// <param name="loop">Whether it repeats; otherwise the unit goes back to its idle clip.</param>
    public void PlayAnimation(string animName, bool loop, float crossFadeTime = FadeTime)
    {
        if (Body?[animName] is not { } state)
            return;
        nowMovement = animName;
        state.Loops = loop || state.Clip.Loops;
        if (HorseModel?.Get<Animator>()?[animName] is { } mount)
            mount.Loops = state.Loops;
        Body.Play(animName, crossFadeTime);
        Moved?.Invoke();
    }

    public void SetIdle() => PlayAnimation(Idle, loop: true);

    /// <summary>Plays the clip of a skill once.</summary>
    public void SetSkillAnim(Skill sk) => PlayAnimation(Body?.Has(sk.animName) == true ? sk.animName : Strike, loop: false);

    /// <summary>Gives the player's figure the next style of a part, and after the last one the first.</summary>
    public void ChangeStyle(AvatarPart part)
    {
        if (CharGen is null || CharactorGen.GetAvatarStyleList(CharGen.Gender, part) is not { Count: > 0 } styles)
            return;
        CharGen.Take(styles[(PlaceOf(part) + 1) % styles.Count]);
        refreshLeadAvatar();
    }

    /// <summary>The place of the worn style among those of its part; -1 for none.</summary>
    public int PlaceOf(AvatarPart part) => CharGen is null ? -1
        : CharactorGen.GetAvatarStyleList(CharGen.Gender, part)
            .FindIndex(style => style.index == CharGen.GetCurrectStyleInAvatarStyleIndexByParts(part));

    protected override void OnUpdate()
    {
        if (Body?.State is { Ended: true })
            SetIdle();
    }

    private void refreshLeadAvatar()
    {
        if (CharGen is not null && UnitModel)
            CharactorGen.MyUnitRefresh(UnitModel, CharGen);
    }

    private void Arm()
    {
        foreach (WeaponSlot hand in WeaponModel)
        {
            if (!isArmed)
                hand.EquipWeapon(WeaponSlot.Nothing);
            else if (weapon is null)
                hand.EquipOwn();
            else
                hand.EquipWeapon(weapon.model_main, weapon.model_sub);
        }
    }

    /// <summary>The room that a unit takes, in the saddle if it rides.</summary>
    private static Extent ExtentOf(Model model)
    {
        if (model.Carrier == "" || FileManager.LoadAsset<Model>(model.Carrier) is not { Skeleton: { } mount } carrier)
            return model.Extent;
        Vector3 lift = new(0, mount.PlaceOf(mount.Find(Saddle)).Y - model.Skeleton!.PlaceOf(model.Skeleton.Find(Hips)).Y, 0);
        return carrier.Extent.With(new Extent(model.Extent.Low + lift, model.Extent.High + 1.2f * lift));
    }
}
