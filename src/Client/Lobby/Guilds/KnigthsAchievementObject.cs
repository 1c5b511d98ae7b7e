using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>An achievement of a guild: a medal when reached, a progress bar before that.</summary>
public sealed class KnigthsAchievementObject : Widget
{
    public const float Full = 410, High = 72;
    private const float Medal = 56, Beside = 74, Room = Full - Beside;

    private readonly Sprite ground, iconSprite;
    private readonly Label name, infoLabel;
    private readonly GlassBar progressBar;

    public KnigthsAchievementObject()
    {
        (Width, Height) = (Full, High);
        Vector2 medal = new((Medal - Full) / 2, 0);
        Children.Add(ground = new Sprite { Name = "medal", Width = Medal, Height = Medal, Position = medal });
        Children.Add(iconSprite = new Sprite { Name = "sign", Width = 34, Height = 34, Position = medal });
        Children.Add(name = Line("name", Lettering.Subheading.At(20).In(Palette.Paper), 18));
        Children.Add(infoLabel = Line("about", Lettering.Label.In(Palette.Mist), -5));
        Children.Add(progressBar = new GlassBar
        {
            Name = "progress", Liquid = Liquid.Gold, Width = Room, Height = 22, Pivot = Pivot.Left,
            Position = new Vector2(Beside - Full / 2, -29),
        });
    }

    public void Show(GuildAchievement row, AchievementActive? state)
    {
        bool isDone = state?.active == true;
        Name = $"achievement {row.id}";
        (name.Text, infoLabel.Text) = (Caption.Get(row.name), Caption.Get(row.desc));
        ground.SpriteName = isDone ? "token.gold.cap" : "token.off.cap";
        iconSprite.SpriteName = "icon." + row.icon;
        iconSprite.Color = isDone ? Palette.Rust : Palette.Night.Fade(0.55f);
        progressBar.SetShown(!isDone);
        progressBar.Value = state is { max: > 0 } ? state.num / (float)state.max : 0;
        progressBar.Text = $"{state?.num ?? 0} / {state?.max ?? 1}";
    }

    private static Label Line(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, Width = Room, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(Beside - Full / 2, y),
    };
}
