using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The banner that announces a turn: a band in the colour of the side, over the far end of the field.</summary>
public sealed class TurnBanner : Widget
{
    private const float Comes = 0.28f, Stays = 1.38f, Goes = 0.25f, Way = 90, WordsX = 24;

    private readonly Sprite band, sign;
    private readonly Label title, note;

    public TurnBanner()
    {
        (Width, Height, Pivot) = (610, 84, Pivot.Top);
        Vector2 middle = new(0, -Height / 2);
        Children.Add(new Sprite
        {
            SpriteName = "band", Width = Width, Height = Height, Color = Palette.Night.Fade(0.74f), Position = middle,
        });
        Children.Add(band = new Sprite
        {
            Name = "side", SpriteName = "band", Width = Width, Height = Height, Alpha = 0.62f, Position = middle,
        });
        Children.Add(new Sprite { SpriteName = "band.lines", Width = Width, Height = Height, Position = middle });
        Children.Add(sign = new Sprite { Name = "sign", Width = 54, Height = 54, Color = Palette.Gleam });
        Children.Add(title = new Label { Name = "title", Style = Lettering.PageTitle.At(40), Position = middle + new Vector2(WordsX, 10) });
        Children.Add(note = new Label
        {
            Name = "note", Style = Lettering.Strong.In(Palette.Paper).Outlined(1.5f), Position = middle + new Vector2(WordsX, -25),
        });
    }

    public void Set(GameState.Turn side, string words, string below)
    {
        (band.Color, sign.SpriteName, title.Text, note.Text) = (side.Color(), "icon." + side.Icon(), words, below);
        sign.Position = new Vector2(WordsX - title.Width / 2 - 44, -Height / 2);
    }

    /// <summary>Shows the banner for a moment. A press ends it.</summary>
    public IEnumerator Play()
    {
        // From the right, so that the words do not cross the sign.
        (Alpha, title.Position) = (0, title.Position with { X = WordsX + Way });
        this.FadeTo(1, Comes).With(Ease.OutCubic);
        title.MoveTo(title.Position with { X = WordsX }, Comes).With(Ease.OutCubic);
        yield return AnyPress.OrAfter(Stays);
        Tween end = this.FadeTo(0, Goes).Then(this.Hide);
        if (!AnyPress.IsThere)
            yield return end;
    }
}
