using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>An ability of a unit, with a short description. Traits and classes have a plain icon.</summary>
public sealed class SkillSlip : Slip
{
    /// <summary>The brightness of a skill that can't be used any more.</summary>
    internal const float UsedUp = 0.55f;

    private const float TitleWidth = 200, Gap = 8;

    private readonly GoodsFrame picture;
    private readonly Sprite sign, element;
    private readonly Label title, info, kind;

    private Func<GoodsDetails?>? about;

    public SkillSlip()
    {
        Parts.Add(new Explains(() => about?.Invoke()));
        (Width, Height) = (354, 68);
        Children.Add(picture = new GoodsFrame
        {
            Name = "picture", Width = 50, Height = 50, Touchable = false, Position = new Vector2(-146, 1),
        });
        Children.Add(sign = new Sprite { Name = "sign", Width = 34, Height = 34, Color = Palette.Bronze, Position = new Vector2(-146, 1) });
        Children.Add(element = new Sprite { Name = "element", Width = 22, Height = 22, Position = new Vector2(154, 22) });
        Children.Add(title = new Label
        {
            Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Width = TitleWidth, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f),
            Position = new Vector2(-112, 22),
        });
        Children.Add(info = new Label
        {
            Name = "info", Style = Lettering.Small with { LineHeight = 1.04f }, Width = 280, Height = 36, Wraps = true, MaxLines = 2,
            Fit = TextFit.Cut, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(-112, -12),
        });
        Children.Add(kind = new Label
        {
            Name = "kind", Style = Lettering.Small.In(Palette.Rust), Pivot = Pivot.Right, Position = new Vector2(164, 22),
        });
    }

    /// <param name="note">The source of the skill, if that is not the unit itself.</param>
    /// <param name="details">The explanation, if it is more than that of the skill.</param>
    /// <param name="knows">The unit whose owner has learned the skill; null for the player.</param>
    public void ShowSkill(int id, string note = "", Func<GoodsDetails?>? details = null, ShownUnit? knows = null)
    {
        picture.ShowGoods(Goods.Skill(id));
        sign.SpriteName = "";
        about = details ?? (() => Skill.GetSkill(id) is { } skill ? SkillDetails.Of(skill, knows) : GoodsDetails.Of(Goods.Skill(id)));
        int magic = (int)(Skill.GetSkill(id)?.Element ?? 0);
        element.SpriteName = magic > 0 ? $"element.{magic}" : "";
        Show(SkillDetails.NameOf(id, knows), Caption.Get($"Skill_Info_{id}"), note);
        kind.Position = kind.Position with { X = magic > 0 ? 136 : 164 };
        title.Width = Math.Min(TitleWidth, kind.Position.X - kind.TextSize.X - Gap - title.Position.X);
        picture.Brightness = knows?.HasUsedUp(id) == true ? UsedUp : 1;
    }

    /// <summary>Shows one of a unit's skill slots: its own skill, which cannot be changed, a learned one, or none yet.</summary>
    public void ShowPlace(ShownUnit who, int place)
    {
        (UnitObject unit, bool isOwn) = (who.Unit ?? new UnitObject(), who.IsOwn);
        ReadOnlySpan<int> learned = unit.SkillIds;
        bool isFixed = unit.GetDefaultSkill(place) >= 0;
        int skill = isFixed ? unit.GetDefaultSkill(place) : learned[place];
        // Battles use up copies of learned skills.
        string left = Written(ClientData.instance.GetSkillNum(skill));
        if (skill > 0)
            ShowSkill(skill, isFixed ? Caption.Get("Arms_fixed") : isOwn ? Caption.Get("Arms_left", left) : "", knows: who);
        else
            ShowEmpty(Caption.Get("Arms_free"), isOwn ? Caption.Get("Arms_freeHint") : "");
        Enabled = isOwn && !isFixed;
    }

    /// <summary>Shows the skill of units that lead a legion; hidden for those without one.</summary>
    public void ShowOrder(UnitDataObject kind)
    {
        this.SetShown(kind.legionSkill >= 0);
        ShowTrait(
            "BullhornVariant", Caption.GetLegionSkillName(kind.legionSkill), Caption.GetLegionSkillInfo(kind.legionSkill),
            Caption.Get("Arms_legion"), () => SkillDetails.OfOrder(kind));
    }

    /// <summary>Shows the natural skill; hidden for units without one, and while it is secret.</summary>
    public void ShowNature(UnitDataObject kind)
    {
        this.SetShown(kind.naturalSkill is { invisible: false });
        if (kind.naturalSkill is { } own)
            ShowSkill(own.skillID, Caption.Get("Arms_nature"), () => SkillDetails.OfNature(kind));
    }

    /// <param name="icon">A name of the icon set.</param>
    /// <param name="details">A longer explanation.</param>
    public void ShowTrait(string icon, string name, string words, string note, Func<GoodsDetails>? details = null)
    {
        about = details;
        (sign.SpriteName, element.SpriteName) = ("icon." + icon, "");
        Show(name, words, note);
    }

    /// <summary>Shows an empty slot.</summary>
    private void ShowEmpty(string name, string words)
    {
        about = null;
        (picture.Rarity, picture.SpriteName, picture.Brightness, element.SpriteName) = (0, "", 1, "");
        sign.SpriteName = "icon.PlusThick";
        Show(name, words, "");
    }

    private void Show(string name, string words, string note)
    {
        picture.SetShown(picture.SpriteName.Length > 0 || picture.Rarity == 0 || sign.SpriteName.Length == 0);
        (title.Text, info.Text, kind.Text) = (name, words, note);
    }
}
