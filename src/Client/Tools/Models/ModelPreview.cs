using System.Globalization;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Tools.Models;

/// <summary>
/// Shows the model of any unit with all its clips, weapons, skills and looks. The pointer turns it. "/modelpreview/2001" shows
/// the unit 2001.
/// </summary>
public sealed partial class ModelPreview : ToolPage
{
    private const int FirstUnit = 2000;

    private static readonly string[] Styles =
        ["AvatarHairStyle", "AvatarFace", "AvatarSkinStyle", "AvatarHairColor", "AvatarEyeColor", "Avatar_SkinColor"];

    private static readonly string[] MixedParts = ["Tools_head", "Tools_hair", "Tools_body"];

    private ModelViewer? viewer;
    private UnitDataObject? shown;
    private string clip = "Idle";
    private int weapon;

    /// <summary>Something that the model can wear, hold or use.</summary>
    /// <param name="Type">The type of goods; "" for a part of its figure.</param>
    /// <param name="Part">The caption of that part.</param>
    private readonly record struct Entry(string Type, int Id, string Part = "");

    public override string URL => "/modelpreview/";

    protected override string TitleCaption => "Tools_model";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        units.Records = [.. (ClientData.GetUnitDataList() ?? Enumerable.Empty<UnitDataObject>())
            .Where(static row => AssetStore.Exists<Model>(row.GetModelPath(-1) ?? ""))];
        int wanted = param.Length > 2 && int.TryParse(param[2], out int id) ? id : FirstUnit;
        if (units.Records.FirstOrDefault(row => row.id == wanted) is { } unit)
            Show(unit);
    }

    public void Show(UnitDataObject unit)
    {
        (shown, weapon, number.Value) = (unit, unit.weapon, unit.id.ToString(CultureInfo.InvariantCulture));
        Head.Note = unit.GetModelPath(-1) ?? "";
        (unitName.Text, kind.Text) = (Caption.GetUnitName(unit.id), Caption.Get($"class_{unit._class}"));
        units.Refresh();
        units.ScrollTo(units.Records.ToList().IndexOf(unit));
        if (viewer is null)
        {
            viewer = new ModelViewer { Parent = Object };
            viewer.SetupCamera(stand);
        }
        viewer.Setup(unit.id, bUnit: true, showWeapon: true, cleanOld: true);
        viewer.SetVisibility(true);
        clips.Records = [.. (viewer.charModel?.Get<Animator>()?.Names ?? []).Order(StringComparer.Ordinal)];
        ShowKind(kinds.Current);
    }

    public void PlayAnimation(string name)
    {
        if (viewer?.charModel?.Get<Animator>() is not { } animator || !animator.Has(name))
            return;
        // An enabled viewer would go back to the idle clip.
        (clip, viewer.Enabled) = (name, false);
        animator.Play(name);
        clips.Refresh();
    }

    private void ShowKind(int place) => goods.Records = place switch
    {
        Weapons => [.. (shown?.weapon_type ?? [])
            .SelectMany(static type => ClientData.Tables.weaponDesignTable?.getWenponsByType(type) ?? [])
            .Select(static design => new Entry("weapon", design.id))],
        Skills => [.. ClientData.Tables.battleTables.Skills.Select(static skill => new Entry("skill", skill.id))],
        Looks => [.. Styles.Select(static style => new Entry("", 1, style))],
        _ => [.. MixedParts.Select(part => new Entry("", shown?.id ?? 0, part))],
    };

    private void ShowEntry(ToolRow row, Entry entry)
    {
        if (entry.Type != "")
            row.ShowGoods(entry.Type, entry.Id, $"{entry.Id}", entry == new Entry("weapon", weapon));
        else
            row.Show(Caption.Get(entry.Part), entry.Id < FirstUnit ? $"{entry.Id}" : Caption.GetUnitName(entry.Id), icon: "ChevronRight");
    }

    private void ShowClip(ToolRow row, string name)
    {
        float length = viewer?.charModel?.Get<Animator>()?[name]?.Clip.Length ?? 0;
        row.Show(name, string.Create(CultureInfo.InvariantCulture, $"{length:0.0} s"), name == clip, name == clip ? "Play" : "Filmstrip");
    }
}
