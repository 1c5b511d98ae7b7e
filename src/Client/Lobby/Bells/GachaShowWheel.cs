using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>Shows what a bell is known for in turn: units with their values and skills beside their model, or weapons.</summary>
public sealed class GachaShowWheel : Panel
{
    private const float Stay = 2.5f, FaceAt = -40, InfoWidth = 226, Rim = 5;
    private const int MostSkills = 3;

    private readonly Picture view = new() { Name = "view", Fit = PictureFit.Cover },
        face = new() { Name = "portrait", Fit = PictureFit.Inside };
    private readonly ModelFrame model = new() { Name = "model" };
    private readonly Sprite frame = new() { SpriteName = "frame" };
    private readonly Sprite light = new() { SpriteName = "glow" };
    private readonly Sprite shade = new() { SpriteName = "fade.up", Color = Palette.Night };
    private readonly Widget who = new() { Name = "who" };
    private readonly Panel info = new GlassPanel { Name = "info", Width = InfoWidth, Height = 128 };
    private readonly Label name, title, kind, level;
    private readonly Stars stars;
    private readonly Sprite element;
    private readonly ValueLine[] values = [.. Enumerable.Range(0, MostSkills).Select(static i => new ValueLine
    {
        Position = new Vector2(0, 38 - i * 38),
    })];
    private readonly PageDots dots = new() { Name = "who is shown" };
    private readonly RoundButton before, next;
    private IReadOnlyList<Goods> famous = [];
    private int shown = -1;

    public GachaShowWheel()
    {
        Clips = true;
        Children.Add([view, light, face, model, shade]);
        who.Children.Add(name = new Label { Name = "name", Style = Lettering.PageTitle.At(40).Outlined(), Pivot = Pivot.Left });
        who.Children.Add(title = new Label
        {
            Name = "title", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Pivot = Pivot.Left, Position = new Vector2(0, -30),
        });
        who.Children.Add(kind = new Label
        {
            Name = "kind", Style = Lettering.Label.In(Palette.Mist).Outlined(), Pivot = Pivot.Left, Position = new Vector2(36, -56),
        });
        who.Children.Add(element = new Sprite { Width = 28, Height = 28, Position = new Vector2(14, -56) });
        who.Children.Add(stars = new Stars { StarSize = 28, Pivot = Pivot.Left, Position = new Vector2(-3, 36) });
        info.Children.Add(values);
        info.Children.Add(level = new Label
        {
            Name = "level", Style = Lettering.Label.In(Palette.Mist).Outlined(), Position = new Vector2(0, 78),
        });
        Children.Add([who, info, frame, dots]);
        Children.Add(before = new RoundButton { Name = "before", Icon = "ChevronLeft", Clicked = () => GoOn(-1) });
        Children.Add(next = new RoundButton { Name = "next", Icon = "ChevronRight", Clicked = () => GoOn(1) });
        view.Texture = FileManager.LoadAsset<Texture>("UI/BG/lamps");
        (Width, Height) = (540, 450);
    }

    /// <param name="featured">Units or weapons, in the order in which they are shown.</param>
    public void Initialize(IReadOnlyList<Goods> featured)
    {
        // Prices and rests are fetched again after each ring, and whoever is shown goes on.
        if (famous.SequenceEqual(featured))
            return;
        (famous, shown) = (featured, -1);
        this.SetShown(featured.Count > 0);
        (dots.Count, dots.Alpha) = (featured.Count, featured.Count > 1 ? 1 : 0);
        before.SetShown(featured.Count > 1);
        next.SetShown(featured.Count > 1);
        GoOn(1);
    }

    /// <summary>What was in turn when the page was left begins anew.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (shown >= 0)
            GoOn(0);
    }

    private static IEnumerator After(float seconds, Action then)
    {
        yield return Wait.Seconds(seconds);
        then();
    }

    /// <summary>Moves to another unit, by timer or by the player's arrows.</summary>
    private void GoOn(int by)
    {
        if (famous.Count == 0)
            return;
        shown = MiscUtilities.WrapInt(shown + by, famous.Count);
        Goods now = famous[shown];
        dots.Current = shown;
        (light.Color, stars.Lit) = (Palette.OfRarity(now.Stars).Fade(0.75f), now.Stars);
        bool isUnit = now.Kind == GoodsKind.Unit;
        face.SetShown(isUnit);
        info.SetShown(isUnit);
        element.SetShown(isUnit);
        if (isUnit)
            ShowUnit(now.Id);
        else
            ShowWeapon(now.Id);
        Arrange();
    }

    private void ShowWeapon(int id)
    {
        model.ShowWeapon(id);
        (name.Text, title.Text, kind.Text) = (Goods.Weapon(id).Name, "", "");
        StartRoutine("turn", After(2 * Stay, () => GoOn(1)));
    }

    private void ShowUnit(int id)
    {
        face.Texture = UnitPhoto.Of(id);
        ShownUnit? grown = ShownUnit.AtBest(id, UnitObject.MostLimitBreaks);
        UnitObject best = grown?.Unit ?? new() { id = id };
        if (grown is not null)
            model.ShowUnit(grown);
        element.SpriteName = $"element.{best.GetElement()}";
        (name.Text, title.Text) = (Caption.GetUnitName(id), Caption.GetUnitTitle(id));
        kind.Text = Caption.Get($"class_{ClientData.GetUnitData(id)?._class}");
        face.Alpha = 0;
        face.FadeTo(1, 0.8f).With(Ease.OutCubic);
        face.Position = new Vector2(-100, face.Position.Y);
        face.MoveTo(FaceAt, face.Position.Y, 0.9f).With(Ease.OutExpo);
        ShowValues(best);
        StartRoutine("turn", After(Stay, () => ShowSkills(id, best)));
    }

    private void ShowValues(UnitObject best)
    {
        level.Text = Caption.Get("Bell_level", Written(best.GetLv()));
        values[0].Show("Sword", Caption.GetUnitProp((int)Property.Attack), Written(best.GetAttack(null)));
        values[1].Show("Heart", Caption.GetUnitProp((int)Property.MaxHP), Written(best.GetHp(null)));
        values[2].Show("AutoFix", Caption.GetUnitProp((int)Property.MagicPower), Written(best.GetMagicPower(null)));
    }

    private void ShowSkills(int id, UnitObject best)
    {
        level.Text = "";
        for (int i = 0; i < MostSkills; i++)
        {
            int skill = best.GetDefaultSkill(i);
            values[i].SetShown(skill >= 0);
            if (skill >= 0)
                values[i].ShowSkill(skill);
        }
        StartRoutine("turn", After(Stay, () => GoOn(1)));
    }

    protected override void Arrange()
    {
        if (next is null)
            return;
        // The frame has round corners, and covers the edges of what lies inside.
        (frame.Size, view.Size) = (Size, Size - new Vector2(2 * Rim));
        (shade.Width, shade.Height, shade.Position) = (view.Width, 190, new Vector2(0, 95 + Rim - Height / 2));
        face.Size = new Vector2(Height * 0.98f);
        face.Position = new Vector2(FaceAt, -Height * 0.01f);
        light.Size = new Vector2(Height * 1.25f);
        light.Position = face.Position;
        // The model stands beside the portrait of a unit; a weapon has the whole picture to itself.
        bool isBeside = face.IsShown();
        model.Size = isBeside ? new Vector2(170, 250) : new Vector2(Width * 0.8f, Height * 0.6f);
        model.Position = isBeside ? new Vector2(Width / 2 - 120, 60) : new Vector2(0, 40);
        who.Position = new Vector2(28 - Width / 2, 92 - Height / 2);
        info.Position = new Vector2(Width / 2 - InfoWidth / 2 - 20, 84 - Height / 2);
        // Long names end before the values beside them.
        name.Width = title.Width = info.IsShown() ? Width - InfoWidth - 60 : Width - 56;
        dots.Position = new Vector2(24 + dots.Count * PageDots.Step / 2 - Width / 2, Height / 2 - 30);
        before.Position = new Vector2(38 - Width / 2, 30);
        next.Position = new Vector2(Width / 2 - 38, 30);
    }

    /// <summary>A value or a skill with its icon and name.</summary>
    private sealed class ValueLine : Widget
    {
        private readonly ConsumeIcon skill = new() { Width = 32, Height = 32, Position = new Vector2(-90, 0) };
        private readonly IconLabel what = new()
        {
            Style = Lettering.Strong.In(Palette.Paper), Pivot = Pivot.Left, IconColor = Palette.Brass,
        };
        private readonly Label value = new()
        {
            Style = Lettering.Number.In(Palette.Gleam), Pivot = Pivot.Right, Position = new Vector2(100, 0),
        };

        public ValueLine() => Children.Add([skill, what, value]);

        public void Show(string icon, string name, string number)
        {
            skill.Hide();
            (what.Icon, what.Text, value.Text) = (icon, name, number);
            (what.Position, what.Width) = (new Vector2(-100, 0), 130);
            this.Show();
        }

        public void ShowSkill(int id)
        {
            (skill.type, skill.id) = ("skill", id);
            skill.Show();
            skill.Setup();
            (what.Icon, what.Text, value.Text) = ("", Goods.Skill(id).Name, "");
            (what.Position, what.Width) = (new Vector2(-66, 0), 168);
        }
    }
}
