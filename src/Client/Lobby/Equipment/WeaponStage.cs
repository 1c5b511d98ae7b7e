using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>A model of a weapon that can be turned, with its level, its lock and its bearer.</summary>
public sealed class WeaponStage : LacquerPanel
{
    private const float Border = 26, HandWidth = 128;

    private readonly ModelFrame model;
    private readonly Sprite light;
    private readonly Stars stars;
    private readonly Label level, experience;
    private readonly GlassBar progress;
    private readonly GoodsFrame bearerFace;
    private readonly Label bearer;
    private readonly RoundButton turn;

    private Thing? shown;
    private bool isAlone;

    public WeaponStage(float width)
    {
        Width = width;
        float left = Border - width / 2;
        Children.Add(SectionPage.AtTop(
            light = new Sprite
            {
                Name = "light", SpriteName = "glow", Width = width - 30, Height = 300, Alpha = 0.5f, Position = new Vector2(0, 70),
            },
            model = new ModelFrame { Name = "model frame", Width = width - 60, Height = 262, Position = new Vector2(0, 66) },
            turn = new RoundButton
            {
                Name = "in hand", Icon = "Rotate3dVariant", TakesBack = true, Clicked = SwitchView,
                Position = new Vector2(-left - 18, 182),
            },
            Lock = new RoundButton { Name = "lock", Icon = "LockOpenVariant", Position = new Vector2(-left - 18, 182) }));
        Children.Add(SectionPage.AtFoot(
            stars = new Stars { Pivot = Pivot.Left, StarSize = 28, Position = new Vector2(left - 2, -70) },
            level = new Label
            {
                Name = "level", Style = Lettering.Heading.At(22).In(Palette.Gleam), Pivot = Pivot.Left, Position = new Vector2(left, -102),
            },
            experience = new Label
            {
                Name = "experience", Style = Lettering.Label.In(Palette.Mist), Pivot = Pivot.Right, Position = new Vector2(-left, -103),
            },
            progress = new GlassBar
            {
                Name = "progress", Liquid = Liquid.Gold, Width = width - 2 * Border, Position = new Vector2(0, -125),
            },
            bearerFace = new GoodsFrame
            {
                Name = "bearer", Width = 52, Height = 52, Touchable = false, Position = new Vector2(left + 26, -174),
            },
            bearer = new Label
            {
                Name = "bearer name", Style = Lettering.Strong.In(Palette.Paper), Width = width - 2 * Border - 64, Pivot = Pivot.Left,
                Align = new Vector2(0, 0.5f), Position = new Vector2(left + 64, -174),
            },
            Hand = new TealButton
            {
                Name = "hand out", Caption = "Weapon_hand", Width = HandWidth, Height = Measures.SmallButton,
                Position = new Vector2(-left - HandWidth / 2, -174),
            }));
    }

    /// <summary>Keeps the weapon from being sold.</summary>
    public RoundButton Lock { get; }

    /// <summary>Leads to the units that could carry the weapon; shown while it is stored.</summary>
    public EnamelButton Hand { get; }

    public void Show(Thing thing, int needed)
    {
        WeaponObject weapon = thing.Weapon!;
        isAlone &= thing.IsSame(shown);
        shown = thing;
        stars.Rate(thing.Stars);
        light.Color = Palette.OfRarity(thing.Stars);
        level.Text = Caption.Get("Weapon_level", Written(weapon.lv));
        (experience.Text, progress.Value) = needed > 0 ? ($"{Written(weapon.exp)} / {Written(needed)}", weapon.exp / (float)needed)
            : (Caption.Get("Weapon_grown"), 1);
        (Lock.Icon, Lock.Enamel) = weapon.locked ? ("Lock", Enamel.Gold) : ("LockOpenVariant", Enamel.Teal);
        bool isCarried = thing.Bearer >= 0;
        Lock.SetShown(!isCarried);
        Hand.SetShown(!isCarried);
        Hand.Enabled = !isCarried && EquipWeaponPage.BearersOf(thing).Any();
        bearer.Width = Width - 2 * Border - 64 - (isCarried ? 0 : HandWidth + 8);
        bearer.Text = !isCarried ? Caption.Get("Weapon_free")
            : ClientData.instance.GetUnit(thing.Bearer)?.GetLocalName() ?? Caption.GetUnitName(thing.Bearer);
        bearerFace.Rarity = 0;
        if (isCarried)
            bearerFace.ShowGoods(Goods.Unit(thing.Bearer));
        turn.SetShown(Holder is not null);
        ShowModel();
    }

    /// <summary>Whoever carries the weapon, with it in their hands; null for one that is stored.</summary>
    private ShownUnit? Holder
    {
        get
        {
            ShownUnit? bearer = ShownUnit.Own(shown?.Bearer ?? -1);
            UnitObject? holder = bearer?.Unit?.Copy();
            holder?.weapon = shown!.Weapon!.uuid;
            return bearer is null ? null : bearer with { Unit = holder };
        }
    }

    /// <summary>Switches between the weapon in the hands of its bearer and the weapon alone.</summary>
    private void SwitchView()
    {
        isAlone = !isAlone;
        ShowModel();
    }

    private void ShowModel()
    {
        if (!isAlone && Holder is { } unit)
            model.ShowUnit(unit);
        else
            model.ShowWeapon(shown!.Id);
    }
}
