using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Ui.Overlays;

/// <summary>
/// Explains a class or a passive skill in a few words. In battle it also tells which passive skill has just worked: such notices
/// come in from the left, stand below each other, and leave by themselves.
/// </summary>
public sealed class TipsHintBox : Panel
{
    private const float SlideTime = 0.15f, ShownFor = 4, Apart = 95, StaysAfterSlide = 0.3f, Stagger = 0.14f;

    private static readonly Vector2 FromLeft = new(-820, 0), FromBelow = new(0, -270);

    private readonly Label NameLabel, InfoLabel;
    private readonly Sprite side;
    private Vector2? home;
    private float lifeTime;
    private bool isLeaving;

    public TipsHintBox()
    {
        (Width, Height, Touchable) = (430, 86, true);
        Children.Add(new GlassPanel { Name = "glass", Width = Width, Height = Height });
        Children.Add(side = new Sprite { SpriteName = SpriteAtlas.Plain, Width = 4, Height = 58, Position = new Vector2(-200, 0) });
        Children.Add(NameLabel = new Label
        {
            Name = "name", Style = Lettering.Subheading, Width = 380, Align = new Vector2(0, 0.5f), Position = new Vector2(6, 19),
        });
        Children.Add(InfoLabel = new Label
        {
            Name = "info", Style = Lettering.Label, Width = 380, Height = 44, Wraps = true, Align = new Vector2(0, 0.5f),
            Position = new Vector2(6, -15),
        });
        Children.Add(new Button { Name = "close tip", Width = Width, Height = Height, Clicked = OnClick });
        Object.Active = false;
    }

    public enum DisplayType
    {
        Class = 1,
        PSkill = 2,
        None = 3,
    }

    /// <summary>Whether a press closes the box.</summary>
    public bool SelfDispear { get; set; } = true;

    /// <summary>Whether the battle waits while the box is shown.</summary>
    public bool blockCtrl { get; set; }

    /// <summary>The place of the box among the notices, from 1 on; 0 for boxes that stay until they are closed.</summary>
    public int seq_id { get; set; }

    /// <summary>The passive skill that the box explains.</summary>
    public int pSkillID { get; private set; } = -1;

    /// <param name="isEnemy">Whether the unit is an enemy, where that matters.</param>
    public void Setup(DisplayType title, int ID, bool isEnemy = false)
    {
        string id = $"{ID}";
        (NameLabel.Text, InfoLabel.Text) = title switch
        {
            DisplayType.Class => (Caption.Get("class_" + id), Caption.Get("class_info_" + id)),
            DisplayType.PSkill => (Caption.Get("P_Skill_" + id), Caption.Get("P_Skill_Info_" + id)),
            _ => (Caption.Get("None"), Caption.Get("None")),
        };
        pSkillID = title == DisplayType.PSkill ? ID : -1;
        bool isSided = pSkillID >= 0 && GlobalStates.currentMode == GlobalStates.Mode.StageMode;
        side.SetShown(isSided);
        side.Color = isEnemy ? Palette.Enemy : Palette.Player;
        NameLabel.Color = !isSided ? Palette.Gleam : isEnemy ? Palette.Enemy.Lighter(0.45f) : Palette.Player.Lighter(0.55f);
        InfoLabel.Color = Palette.Mist;
    }

    /// <summary>Slides the box to the place that its layout gives it.</summary>
    public void Open()
    {
        home ??= Position - new Vector2(0, seq_id > 1 ? (seq_id - 1) * Apart : 0);
        (lifeTime, isLeaving) = (0, false);
        this.Show();
        if (blockCtrl)
            StageHold.Take(this);
        ButtonSFX.Tip();
        Position = home.Value + (blockCtrl ? FromBelow : FromLeft);
        this.MoveTo(home.Value, SlideTime).With(Ease.OutCubic);
    }

    /// <summary>Closes the box. A notice slides out and is destroyed; any other box can be opened again.</summary>
    public void Close()
    {
        if (isLeaving || !this.IsShown())
            return;
        if (seq_id < 1)
        {
            this.Hide();
            return;
        }
        isLeaving = true;
        this.MoveTo(Position + FromLeft, SlideTime).With(Ease.InOutSine);
        Tween.After(this, "gone", StaysAfterSlide + seq_id * Stagger, Destroy);
    }

    public void OnClick()
    {
        if (!SelfDispear)
            return;
        ButtonSFX.Cancel();
        Close();
    }

    protected override void OnDisabled()
    {
        StageHold.Release(this);
        base.OnDisabled();
    }

    protected override void OnUpdate()
    {
        if (seq_id > 0 && (lifeTime += Clock.Delta) > ShownFor)
            Close();
    }
}
