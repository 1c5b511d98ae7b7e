namespace Vellmarch.Client.Battle.Hud;

/// <summary>Names the skill in use, in the place of the action keys.</summary>
public sealed class SkillBoard : Widget
{
    private const float Comes = 0.3f, Way = 370;

    private readonly Label SkillName;
    private readonly GoodsFrame icon;
    private bool isClosing;

    public SkillBoard()
    {
        (Width, Height, Pivot) = (560, 60, Pivot.Bottom);
        Children.Add(new Sprite
        {
            SpriteName = "band", Width = Width, Height = Height, Color = Palette.Night.Fade(0.8f), Position = new Vector2(0, Height / 2),
        });
        Children.Add(new Sprite { SpriteName = "band.lines", Width = Width, Height = Height, Position = new Vector2(0, Height / 2) });
        Children.Add(icon = new GoodsFrame { Name = "icon", Width = 48, Height = 48 });
        Children.Add(SkillName = new Label { Name = "skill", Style = Lettering.PageTitle.At(30), Position = new Vector2(28, Height / 2) });
    }

    /// <summary>Shows a skill. If the board is already visible, only its words change.</summary>
    public void Show(int skill)
    {
        icon.ShowGoods(Goods.Skill(skill));
        SkillName.Text = Caption.Get($"Skill_{skill}");
        icon.Position = new Vector2(-SkillName.Width / 2 - 8, Height / 2);
        if (this.IsShown() && !isClosing)
            return;
        isClosing = false;
        this.Show();
        (Alpha, Position) = (0, new Vector2(-Way, 0));
        this.FadeTo(1, Comes);
        this.MoveTo(0, 0, Comes).With(Ease.OutExpo);
    }

    public void Close()
    {
        if (!this.IsShown() || isClosing)
            return;
        isClosing = true;
        this.FadeTo(0, Comes).Then(this.Hide);
    }
}
