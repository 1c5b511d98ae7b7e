using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Units;

/// <summary>
/// Shows one unit or weapon at a time in a frame of a page. It stands in a room of its own, far from everything else, and can be turned
/// with the pointer. Models that will be shown soon can be loaded beforehand.
/// </summary>
public sealed partial class ModelViewer : Component
{
    private const string Idle = "Idle2", DemoIdle = "BuiltIn/Unit/Animation/DemoIdle", RiderIdle = "Unit/Animation/Rider/Idle";
    private const int Nobody = -1, NothingYet = -999;
    private const float RoomStep = 40;

    private static readonly Vector3 FirstRoom = new(0, -700, 0);
    private static int rooms;

    private readonly Dictionary<int, SceneObject> preloadUnitModelList = [], preloadWeaponModelList = [];
    private int unitID = NothingYet, weaponID = NothingYet, unitClass = Nobody;
    private bool bUnitMode = true, showWeapon = true;
    private ShownUnit? shown;

    static ModelViewer() => Loop.AddReset(static () => rooms = 0);

    public ModelViewer()
    {
        Object.Position = FirstRoom + new Vector3(rooms++ * RoomStep, 0, 0);
        camera = new Camera
        {
            Angle = 14, Far = 30, Background = Color.Clear with { R = 0, G = 0, B = 0 }, Light = Light.Room, IsCalm = true,
            Enabled = false, Parent = Object,
        };
        Maker = new MyUnitNoAnim { Name = "maker", Parent = Object }.Object;
        Maker.LocalEulerAngles = new Vector3(0, 180, 0);
    }

    public Camera camera { get; }

    /// <summary>The parent of all models.</summary>
    public SceneObject Maker { get; }

    /// <summary>The model that is shown now.</summary>
    public SceneObject? charModel { get; private set; }

    /// <summary>The look of a player's own figure.</summary>
    private AvatarObject? Look => shown is null ? ClientData.instance.AvatarData : shown.Figure;

    /// <param name="uid">A unit, or the design of a weapon.</param>
    /// <param name="showWeapon">Whether a unit holds its equipped weapon.</param>
    /// <param name="cleanOld">Whether to destroy the former model; otherwise it is only hidden.</param>
    /// <param name="shown">The unit, with look and weapon as in its record; null for the player's, as the account has it.</param>
    public void Setup(int uid, bool bUnit, bool showWeapon, bool cleanOld, ShownUnit? shown = null)
    {
        (bUnitMode, this.showWeapon, this.shown) = (bUnit, showWeapon, shown);
        if (uid < 0 || (!bUnit && uid == weaponID && charModel))
            return;
        if (bUnit && uid == unitID && charModel)
        {
            RefreshUnitAnimAndWeapon(charModel, unitClass, Nobody);
            Dress(charModel, uid);
            return;
        }
        DebugUI.SendMsg($"[ModelViewer] SetupModel ({uid})");
        PutAside(cleanOld);
        (unitID, weaponID, unitClass) = bUnit ? (uid, Nobody, Nobody) : (Nobody, uid, Nobody);
        if (ModelOf(uid, bUnit, out int kind) is not { } path)
            return;
        unitClass = kind;
        if (FileManager.LoadAsset<Model>(path) is not { } asset)
            return;
        bool isReady = CacheOf(bUnit).TryGetValue(uid, out SceneObject? model) && model;
        if (!isReady)
            model = asset.BuildUnit();
        model!.Parent = Maker;
        model.ResetPlace();
        if (bUnit)
            Equip(model, uid, isReady);
        model.Show();
        (charModel, Extent) = (model, asset.Extent);
        LookAtModel();
    }

    /// <summary>Shows a model that the caller has built, and moves by itself.</summary>
    /// <param name="extent">The room that the camera should see.</param>
    public void Show(SceneObject model, Extent extent)
    {
        PutAside(cleanOld: true);
        (unitID, weaponID, bUnitMode) = (Nobody, Nobody, false);
        model.Parent = Maker;
        model.ResetPlace();
        (charModel, Extent) = (model, extent);
        LookAtModel();
    }

    /// <summary>Loads a model that will be shown later.</summary>
    [FixedName]
    public void PreloadModel(int uid, bool bUnit)
    {
        Dictionary<int, SceneObject> preloaded = CacheOf(bUnit);
        if (uid < 0 || (preloaded.TryGetValue(uid, out SceneObject? known) && known) || ModelOf(uid, bUnit, out int kind) is not { } path
            || FileManager.LoadAsset<Model>(path)?.BuildUnit() is not { } model)
            return;
        model.Hide();
        model.Parent = Maker;
        preloaded[uid] = model;
        if (bUnit)
            RefreshUnitAnimAndWeapon(model, kind, uid);
    }

    /// <summary>Updates clips and weapon of the shown unit, after its equipment has changed.</summary>
    public void Refresh()
    {
        if (unitID != Nobody)
            RefreshUnitAnimAndWeapon(charModel, unitClass, Nobody);
    }

    /// <param name="modelUnitID">The unit whose clips and weapon to use; below 0 for the unit that is shown.</param>
    public void RefreshUnitAnimAndWeapon(SceneObject? unitModel, int classID, int modelUnitID)
    {
        if (modelUnitID < 0)
            modelUnitID = unitID;
        if (modelUnitID == Nobody)
            return;
        if (!unitModel)
        {
            Log.Error("Missing unit model!");
            return;
        }
        foreach (Horse mount in unitModel.Children.Select(static child => child.Get<Horse>()).OfType<Horse>().ToArray())
            mount.Object.DestroyNow();
        Dictionary<string, string>? clips = shown is null ? ModelRoot.LoadClassAnimConfig(unitModel, classID, modelUnitID, showWeapon)
            : ModelRoot.LoadClassAnimConfig(unitModel, classID, modelUnitID, showWeapon ? shown.Weapon : null);
        if (FileManager.LoadAsset<Clip>(OnFoot(clips?.GetValueOrDefault("ViewerIdle") ?? DemoIdle)) is { } clip)
            unitModel.Get<Animator>()?.Add(Idle, clip);
    }

    /// <summary>The idle clip of a unit without its mount.</summary>
    public static string OnFoot(string idle) => idle == RiderIdle ? DemoIdle : idle;

    /// <summary>Destroys all models that were shown or loaded.</summary>
    [FixedName]
    public void DestroyModel()
    {
        Maker.DestroyChildren();
        preloadUnitModelList.Clear();
        preloadWeaponModelList.Clear();
        (charModel, unitID) = (null, 0);
    }

    protected override void OnUpdate()
    {
        if (bUnitMode && charModel && charModel.Get<Animator>() is { } animator && !animator.Plays(Idle))
            animator.Play(Idle);
    }

    private UnitDataObject? RowOf(int uid) =>
        ClientData.GetUnitData(!UnitDataObject.IsMyMainUnit(uid) ? uid : UnitDataObject.FigureOf(Look?.gender ?? AvatarObject.Female));

    private string? ModelOf(int uid, bool bUnit, out int kind)
    {
        kind = Nobody;
        if (!bUnit)
            return ClientData.Tables.weaponDesignTable?.GetModelViewName(uid);
        if (RowOf(uid) is not { } row || ClientData.instance.GetClassConfig(row._class) is null)
        {
            Log.Warning($"Unit {uid} has no class that tells how it moves.");
            return null;
        }
        kind = row._class;
        return row.GetModelPath(-1);
    }

    private void Equip(SceneObject model, int uid, bool isReady)
    {
        if (!model.Get<FakeUnit>())
            model.Add(new FakeUnit { UnitID = uid });
        if (!isReady)
            RefreshUnitAnimAndWeapon(model, unitClass, Nobody);
        Dress(model, uid);
    }

    private void Dress(SceneObject model, int uid)
    {
        if (UnitDataObject.IsMyMainUnit(uid) && Look is { } look)
            CharactorGen.Dress(model, look);
    }

    private void PutAside(bool cleanOld)
    {
        if (cleanOld)
            Maker.DestroyChildren();
        else if (charModel)
            charModel.Hide();
        charModel = null;
    }

    private Dictionary<int, SceneObject> CacheOf(bool bUnit) => bUnit ? preloadUnitModelList : preloadWeaponModelList;
}
