using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>Counts the hits of a combo and adds up their damage.</summary>
public sealed class TotalComboPanel : Widget
{
    private const float Jump = 1.7f, Settles = 0.25f, Stays = 1.8f;

    private readonly Label count, what, total;
    private readonly RandomShake shake = new() { duration = 0.3f, magnitude = 7 };
    private int comboCount, damage;

    /// <summary>Seconds left to show the panel.</summary>
    private float CD;

    public TotalComboPanel()
    {
        (Width, Height, Pivot) = (230, 110, Pivot.Right);
        Children.Add(new Widget
        {
            Name = "all", Size = Vector2.Zero, Parts = { shake },
            Children =
            {
                new Sprite
                {
                    SpriteName = "band", Width = 300, Height = 104, Color = Palette.Night.Fade(0.6f), Position = new Vector2(-100, 0),
                },
                (count = new Label
                {
                    Name = "hits", Style = Lettering.PageTitle.At(56).Outlined(3), Pivot = Pivot.Right, Position = new Vector2(-92, 14),
                }),
                (what = new Label
                {
                    Name = "of what", Style = Lettering.Button.At(25).In(Palette.Gleam).Outlined(),
                    Pivot = Pivot.Left, Position = new Vector2(-84, 8),
                }),
                (total = new Label
                {
                    Name = "damage", Style = Lettering.Strong.At(19).In(Palette.Paper).Outlined(2), Width = 190,
                    Position = new Vector2(-100, -32),
                }),
            },
        });
    }

    /// <summary>Adds a hit. The combo lasts as long as hits follow each other quickly.</summary>
    public void UpdateCount(int dag)
    {
        comboCount++;
        damage += dag;
        (count.Text, what.Text) = ($"{comboCount}", Caption.Get(comboCount == 1 ? "Battle_hit" : "Battle_hits"));
        total.Text = Caption.Get("Battle_allHits", Written(damage));
        CD = Stays;
        this.Show();
        shake.PlayShake();
        count.Scale = Jump;
        count.ScaleTo(1, Settles).With(Ease.OutBack);
    }

    /// <summary>Waits longer for the next hit.</summary>
    public void AddCD(float time) => CD += time;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        CD -= Clock.Delta;
        Alpha = Math.Clamp(CD / Settles, 0, 1);
        if (CD > 0)
            return;
        (comboCount, damage, CD) = (0, 0, 0);
        this.Hide();
    }
}
