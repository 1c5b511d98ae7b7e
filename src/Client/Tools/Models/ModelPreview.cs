using System.Globalization;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Tools.Models;

/// <summary>
/// Shows the model of any unit with all its clips, weapons, skills and looks. The pointer turns it. "/modelpreview/2001" shows
/// the unit 2001.
/// </summary>
public sealed partial class ModelPreview : ToolPage
{
    private const int FirstUnit = 2000;

    private static readonly (string Caption, AvatarPart Part)[] Styles =
    [
        ("AvatarHairStyle", AvatarPart.hair), ("AvatarFace", AvatarPart.face), ("AvatarSkinStyle", AvatarPart.clothes),
        ("AvatarHairColor", AvatarPart.hairColor), ("AvatarEyeColor", AvatarPart.eyesColor), ("Avatar_SkinColor", AvatarPart.skinColor),
    ];

    private static readonly (string Caption, int Kind)[] MixedParts =
    [
        ("Tools_head", DynamicSkinnedMesh.Head), ("Tools_hair", DynamicSkinnedMesh.Hair), ("Tools_body", DynamicSkinnedMesh.Clothes),
    ];

    private List<UnitDataObject> all = [];
    private Dictionary<Model, UnitDataObject> people = [];
    private DynamicSkinnedMesh? mixed;
    private int weapon, ground;

    /// <summary>Whether skills that show nothing but a clip are left out.</summary>
    private bool isFilterSkill;

    /// <summary>Whether the skills of all others are listed, too.</summary>
    private bool listsAllSkills;

    /// <summary>Something that the model can wear, hold or do, or a change of the list.</summary>
    private readonly record struct Entry(string Type, int Id, string Text, string About, Action Use, string Icon = "ChevronRight");

    public override string URL => "/modelpreview/";

    protected override string TitleCaption => "Tools_model";

    protected override IEnumerable<Shortcut> Shortcuts =>
        [new(Key.Down, "", "", () => Step(1)), new(Key.Up, "", "", () => Step(-1)), new(Key.G, "", "", ChangeGround)];

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (all.Count == 0)
            viewer.SetupCamera(stand);
        ListUnits();
        Find(param.ElementAtOrDefault(2) ?? "");
    }

    public void Show(UnitDataObject unit)
    {
        skills.CloseSong();
        if (!root.ChangeModel(unit.id))
            return;
        (weapon, Head.Note) = (unit.weapon, unit.GetModelPath(-1) ?? "");
        (unitName.Text, kind.Text) = (Caption.GetUnitName(unit.id), Caption.Get($"class_{unit._class}"));
        number.Value = $"{unit.id}";
        units.Records = all;
        units.ScrollTo(all.IndexOf(unit));
        FaceViewer();
        viewer.SetVisibility(true);
        MixLike(unit);
        ShowParts();
    }

    /// <summary>Turns the model to the front; a rider a little to the side, since the mount would hide them.</summary>
    private void FaceViewer() => viewer.Maker.LocalEulerAngles = new Vector3(0, root.HorseModel ? ToTheSide : Ahead, 0);

    public void PlayAnimation(string name) => root.PlayAnimation(name, loops.IsOn);

    private void ListUnits() => units.Records = all = [.. (ClientData.GetUnitDataList() ?? Enumerable.Empty<UnitDataObject>())
        .Where(static row => AssetStore.Exists<Model>(row.GetModelPath(-1) ?? ""))];

    /// <summary>Lists what belongs to the model after it has changed.</summary>
    private void ShowParts()
    {
        bool rides = root.HorseModel is not null;
        (mount.Enabled, mount.Alpha) = (rides, rides ? 1 : 0.4f);
        clips.Records = [.. (root.UnitModel?.Get<Animator>()?.Names ?? []).Order(StringComparer.Ordinal)];
        kinds.SetState(Looks, isOpen: true, isShown: root.CharGen is not null);
        if (kinds.Current == Looks && root.CharGen is null)
            kinds.Current = Weapons;
        ShowKind(kinds.Current);
    }

    /// <summary>Lists those whose name or number holds what is typed.</summary>
    private void Search(string text) => units.Records = text == $"{root.UnitID}" ? all
        : all.FindAll(unit => $"{unit.id}".StartsWith(text, StringComparison.Ordinal)
            || Caption.GetUnitName(unit.id).Contains(text, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// Shows the unit with a number, or else the first one that is listed; when the page opens, <see cref="FirstUnit"/>. The leader has all
    /// numbers below 2000.
    /// </summary>
    private void Find(string text)
    {
        int id = !int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int typed) ? -1
            : UnitDataObject.IsMyMainUnit(typed) ? UnitDataObject.FigureOf(UnitDataObject.GenderOf(typed))
            : typed;
        UnitDataObject? usual = root.UnitID < 0 ? all.Find(static unit => unit.id == FirstUnit) : null;
        if ((all.Find(unit => unit.id == id) ?? usual ?? units.Records.FirstOrDefault()) is { } found)
            Show(found);
    }

    private void Step(int by)
    {
        if (all.Count > 0)
            Show(all[MiscUtilities.WrapInt(all.FindIndex(unit => unit.id == root.UnitID) + by, all.Count)]);
    }

    /// <summary>Reads the tables and captions again, and shows the same unit with them.</summary>
    private void ReloadFile()
    {
        ClientData.Tables.SetupMasterData();
        LanguageLoader.GetInstance().InitLanguageFile();
        ListUnits();
        Find($"{root.UnitID}");
        ButtonSFX.Ok();
    }

    private void ChangeGround()
    {
        ground = (ground + 1) % Grounds.Length;
        plain.Color = Grounds[ground];
        foreach (Widget side in sides)
            side.Object.Active = ground == 0;
        floor.Object.Active = ground == 0;
    }

    private void Leave()
    {
        if (ground == 0)
        {
            Loop.Quit();
            return;
        }
        ground = Grounds.Length - 1;
        ChangeGround();
    }

    private void ShowKind(int place) => goods.Records = place switch
    {
        Weapons => [.. WeaponsOf(ClientData.GetUnitData(root.UnitID))],
        Skills => [.. SkillsOf(ClientData.GetUnitData(root.UnitID))],
        Looks => [.. Styles.Select(style => new Entry(
            "", root.PlaceOf(style.Part), Caption.Get(style.Caption), $"{root.PlaceOf(style.Part) + 1}",
                () => root.ChangeStyle(style.Part)))],
        _ => [.. ListMixed()],
    };

    private void Use(Entry entry)
    {
        entry.Use();
        goods.InPlace(() => ShowKind(kinds.Current));
    }

    /// <summary>The weapon that the unit was made with, and one of each look among those that it can carry.</summary>
    private IEnumerable<Entry> WeaponsOf(UnitDataObject? unit)
    {
        WeaponDesignTable? designs = ClientData.Tables.weaponDesignTable;
        return (unit?.weapon_type ?? []).SelectMany(type => designs?.getWenponsByType(type) ?? [])
            .OrderByDescending(design => design.id == unit!.weapon).DistinctBy(static design => design.icon)
            .Select(design => new Entry("weapon", design.id, "", $"{design.id}", () =>
            {
                weapon = design.id;
                root.ChangeModelEquip(design);
            }));
    }

    /// <summary>The unit's own skills, and then all that its class can learn, or that there are.</summary>
    private IEnumerable<Entry> SkillsOf(UnitDataObject? unit)
    {
        yield return Tick("Tools_withLight", isFilterSkill, () => isFilterSkill = !isFilterSkill);
        yield return Tick("Tools_allSkills", listsAllSkills, () => listsAllSkills = !listsAllSkills);
        int[] learned = ClientData.instance.GetClassData(unit?._class ?? 0)?.skill ?? [], own = unit?.fixedSkill ?? [];
        foreach (Skill skill in ClientData.Tables.battleTables.Skills.Where(
            skill => skill.id > 0 && (listsAllSkills || own.Contains(skill.id) || learned.Contains((int)skill.skillType)))
            .OrderByDescending(skill => own.Contains(skill.id)))
        {
            if (!isFilterSkill || SkillTrial.HasLight(skill))
                yield return new Entry("skill", skill.id, "", $"{skill.id}", () => skills.UseSkill(skill));
        }

        static Entry Tick(string caption, bool isOn, Action turn) =>
            new("", 0, Caption.Get(caption), "", turn, isOn ? "CheckboxMarked" : "CheckboxBlankOutline");
    }

    private IEnumerable<Entry> ListMixed()
    {
        if (mixed is null)
        {
            people = all.Where(static unit => !UnitDataObject.IsMyMainUnit(unit.id))
                .Select(static unit => (Unit: unit, Model: FileManager.LoadAsset<Model>(unit.GetModelPath(-1) ?? "")))
                .Where(static one => one.Model is not null).DistinctBy(static one => one.Model)
                .ToDictionary(static one => one.Model!, static one => one.Unit);
            mixed = new DynamicSkinnedMesh(people.Keys);
            MixLike(ClientData.GetUnitData(root.UnitID));
        }
        return MixedParts.Select(part => new Entry("", 0, Caption.Get(part.Caption), NameOf(mixed.VariantOf(part.Kind)), () =>
        {
            mixed.ChooseNext(part.Kind);
            ShowMixed();
        })).Append(new Entry("", 0, Caption.Get("Tools_dice"), "", () =>
        {
            mixed.GenerateConfig();
            ShowMixed();
        }, "Dice5"));

        string NameOf(Model? model) => model is null ? "" : Caption.GetUnitName(people[model].id);
    }

    private void MixLike(UnitDataObject? unit)
    {
        if (mixed is null || people.FirstOrDefault(one => one.Value == unit).Key is not { } model)
            return;
        foreach ((_, int part) in MixedParts)
            mixed.Choose(part, model);
    }

    private void ShowMixed()
    {
        Model clothes = mixed!.VariantOf(DynamicSkinnedMesh.Clothes)!;
        root.ChangeModel(people[clothes].id, mixed.GenerateWithConfig(mixed.config));
        ShowParts();
    }

    private void ShowEntry(ToolRow row, Entry entry)
    {
        if (entry.Type != "")
            row.ShowGoods(entry.Type, entry.Id, entry.About, entry.Type == "weapon" ? entry.Id == weapon : entry.Id == skills.Song?.id);
        else
            row.Show(entry.Text, entry.About, icon: entry.Icon);
    }

    private void ShowClip(ToolRow row, string name)
    {
        float length = root.UnitModel?.Get<Animator>()?[name]?.Clip.Length ?? 0;
        bool isPlayed = name == root.nowMovement;
        row.Show(name, $"{length:0.0} s", isPlayed, isPlayed ? "Play" : "Filmstrip");
    }
}
