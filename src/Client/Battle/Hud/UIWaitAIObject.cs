using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>Shows moving dots while another side is deciding, so that the game does not seem to have stopped.</summary>
public sealed class UIWaitAIObject : GlassPanel
{
    private const float delayDisplayTime = 0.5f, waitAIAnimationLabelSpeed = 0.4f;
    private const int MostDots = 3;

    private readonly Sprite sign;
    private readonly Label words;
    private float waitingTime;

    public UIWaitAIObject()
    {
        (Width, Height, Pivot) = (200, 40, Pivot.BottomRight);
        Children.Add(sign = new Sprite { Name = "side", Width = 22, Height = 22, Position = new Vector2(-178, 20) });
        Children.Add(words = new Label
        {
            Name = "words", Style = Lettering.Strong.At(16).In(Palette.Paper), Pivot = Pivot.Left, Position = new Vector2(-160, 20),
        });
        this.Hide();
    }

    /// <summary>Called in every frame. The panel appears only after a short delay, and disappears at once.</summary>
    public void Watch(bool isWaiting, GameState.Turn side)
    {
        waitingTime = isWaiting ? waitingTime + Clock.RealDelta : 0;
        this.SetShown(waitingTime > delayDisplayTime);
        if (waitingTime <= delayDisplayTime)
            return;
        (sign.SpriteName, sign.Color) = ("icon." + side.Icon(), side.Color().Lighter(0.3f));
        words.Text = Caption.Get("Battle_waiting") + new string('.', (int)(waitingTime / waitAIAnimationLabelSpeed) % (MostDots + 1));
    }
}
