using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Legions;
using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>An effect on a unit, or a skill that it can use.</summary>
/// <param name="Sign">Its icon, such as "Creation" for the unit's passive skill; null for buffs, which have pictures.</param>
/// <param name="Picture">A sprite in the place of that icon; null for none.</param>
/// <param name="IsGood">Whether it helps the unit.</param>
/// <param name="Count">How many of it there are, or how often it still works; 0 for no number.</param>
/// <param name="Turns">The turns left; 0 for permanent. For a skill: the turns until it is ready.</param>
/// <param name="From">The name of the unit that gave it.</param>
/// <param name="Facts">Only for a skill: an icon and a few words for each of strength, range and rest.</param>
public readonly record struct Effect(
    int ID, string Name, string Text, bool IsGood = true, int Count = 0, int Turns = 0, string From = "", string? Sign = null,
    (SpriteAtlas Atlas, string Name)? Picture = null, IReadOnlyList<(string Icon, string Text)>? Facts = null)
{
    public bool IsSkill => Facts is not null;

    /// <summary>For a skill that rests: when it is ready.</summary>
    public string Rest => IsSkill && Turns > 0 ? Caption.Get("Battle_resting", Written(Turns)) : "";
}

/// <summary>
/// The card of the unit that is selected or under the pointer. Its effects are at the foot; a press on them opens the full list.
/// </summary>
public sealed class BattlePanel : GlassPanel
{
    private const int MostSigns = 6;
    private const float SignSize = 32, FaceComes = 0.2f, FaceWay = 40, Low = 0.2f;

    private static readonly Vector2 FacePlace = new(56, 68);

    private readonly PortraitCard face;
    private readonly Label name, kind, level;
    private readonly GlassBar health;
    private readonly Widget signs;
    private readonly Sprite family;

    private int shown = -1;

    public BattlePanel()
    {
        (Width, Height, Pivot) = (336, 124, Pivot.BottomLeft);
        Children.Add(face = new PortraitCard { Name = "face", Width = 88, Height = 88, Position = FacePlace });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Button.At(21).In(Palette.Paper), Width = 148, Pivot = Pivot.Left,
            Position = new Vector2(112, 104),
        });
        Children.Add(level = new Label
        {
            Name = "level", Style = Lettering.Strong.At(16).In(Palette.Brass), Pivot = Pivot.Right, Position = new Vector2(322, 104),
        });
        Children.Add(kind = new Label
        {
            Name = "class", Style = Lettering.Small.In(Palette.Mist), Width = 184, Pivot = Pivot.Left, Position = new Vector2(136, 83),
        });
        Children.Add(family = new Sprite { Name = "family", Width = 22, Height = 22, Position = new Vector2(122, 83) });
        Children.Add(health = new GlassBar { Name = "health", Width = 210, Height = 19, Position = new Vector2(217, 62) });
        Children.Add(new Button
        {
            Name = "all effects", Width = 216, Height = 44, Position = new Vector2(216, 28), TakesBack = true,
            Clicked = () => EffectsPressed?.Invoke(),
        });
        // Before the button, since each explains itself.
        Children.Add(signs = new Widget { Name = "effects", Size = Vector2.Zero, Position = new Vector2(112, 28) });
    }

    /// <summary>Called to open the list of the unit's effects.</summary>
    public Action? EffectsPressed { get; set; }

    /// <param name="called">The unit's name in this battle.</param>
    /// <param name="lender">The player who has lent it; "" for none.</param>
    /// <param name="look">For the figure of a player: how that player looks.</param>
    public void Show(
        int unitID, string called, string lender, int lv, int hp, int maxHP, GameState.Turn side, IReadOnlyList<Effect> effects,
        AvatarObject? look = null)
    {
        name.Text = called;
        string races = string.Join(", ", (ClientData.GetUnitData(unitID)?.race ?? []).Select(Caption.GetRace));
        kind.Text = string.Join("   ", new[]
        {
            Caption.Get($"class_{ClientData.GetUnitData(unitID)?._class}"), races, lender == "" ? "" : Caption.Get("Battle_lentBy", lender),
        }.Where(static part => part != ""));
        int cluster = ClientData.Tables.StaticClassData?.Find(ClientData.GetUnitData(unitID)?._class ?? -1)?.cluster ?? 1;
        bool isTroop = TroopSigns.Clusters.Contains(cluster);
        family.SpriteName = isTroop ? "icon." + TroopSigns.Of(cluster) : $"class.{cluster}";
        level.Text = Caption.Get("Level_short", Written(lv));
        (health.Value, health.Text, health.Liquid) = (hp / (float)Math.Max(1, maxHP), $"{Written(hp)} / {Written(maxHP)}", side.Liquid());
        if (unitID != shown)
            ComeIn();
        shown = unitID;
        face.ShowFace(unitID, look);
        (face.Element, face.Stars) = (ClientData.GetUnitData(unitID)?.element ?? 0, ClientData.GetUnitData(unitID)?.rare ?? 1);
        signs.Object.DestroyChildren();
        Func<int, string> nameOf = isTroop ? Caption.GetCorpsClusterName : Caption.GetClusterName;
        signs.Children.Add(new Widget
        {
            Name = "about class", Width = 210, Height = 52, Position = new Vector2(104, 70), Touchable = true,
            Parts = { new Tooltip { Title = nameOf(cluster), Text = Caption.Get("Relation_prey", nameOf(RelationPanel.PreyOf(cluster))) } },
        });
        // Equal effects share one sign here; the list shows each of them.
        Effect[] shownEffects = effects.DistinctBy(static effect => (effect.Sign, effect.IsSkill, effect.ID)).ToArray();
        for (int i = 0; i < Math.Min(shownEffects.Length, MostSigns); i++)
            signs.Children.Add(new EffectSign(shownEffects[i])
            {
                Width = SignSize, Height = SignSize, Position = new Vector2(SignSize / 2 + i * (SignSize + 4), 0),
                TakesBack = true, Clicked = () => EffectsPressed?.Invoke(),
            });
        if (shownEffects.Length > MostSigns)
            signs.Children.Add(new Label
            {
                Text = $"+{shownEffects.Length - MostSigns}", Style = Lettering.Small.In(Palette.Mist), Pivot = Pivot.Right,
                Position = new Vector2(212, 24),
            });
    }

    /// <summary>Highlights low health.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        health.Alpha = health.Value <= Low ? 0.55f + 0.45f * MathF.Abs((float)Math.Sin(5 * Clock.RealTime)) : 1;
    }

    private void ComeIn()
    {
        (face.Position, face.Alpha) = (FacePlace - new Vector2(FaceWay, 0), 0);
        face.MoveTo(FacePlace, FaceComes).With(Ease.OutCubic);
        face.FadeTo(1, FaceComes);
    }
}

/// <summary>
/// The icon of an effect, with an arrow that tells whether it helps, and its number; or that of a skill, with the turns until it is ready.
/// </summary>
public sealed class EffectSign : Button
{
    private readonly Effect effect;

    public EffectSign(Effect effect)
    {
        this.effect = effect;
        (Name, Reacts) = ($"effect {effect.ID}", false);
        Parts.Add(new Tooltip { Title = effect.Name, Text = effect.Text, Facts = effect.Facts ?? [], WhyNot = effect.Rest });
        if (effect.IsSkill)
            this.ShowGoods(Goods.Skill(effect.ID));
        else if (effect.Picture is { } picture)
            (Atlas, SpriteName) = picture;
        else if (effect.Sign is null)
            this.ShowGoods("buff", Shared.Tables.Battle.Buff.GetBuff(effect.ID) is { iconID: >= 0 and var icon } ? icon : effect.ID);
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        if (effect is { Sign: { } sign, Picture: null })
        {
            pen.Sprite("tile.off", Box);
            pen.Icon(sign, Box.Center, Box.Width * 0.6f, new Tint(Palette.Gleam, Palette.Marigold));
        }
        else if (effect.IsSkill)
        {
            if (effect.Turns > 0)
                pen.Text($"{effect.Turns}", Box, Lettering.PageTitle.At(20).In(Palette.Paper).Outlined(), 0.5f);
        }
        else if (effect.Sign is null)
        {
            pen.Icon(
                effect.IsGood ? "ArrowUpBold" : "ArrowDownBold", new Vector2(Box.Left + 5, Box.Top - 5), 15,
                effect.IsGood ? Palette.Jade.Lighter(0.45f) : Palette.Coral.Lighter(0.2f));
        }
        if (effect.Count > 0)
            pen.Text(
                $"{effect.Count}", Box.TakeBottom(14),
                Lettering.Strong.At(14).In(Palette.Paper).Outlined(1.6f), 1);
    }
}
