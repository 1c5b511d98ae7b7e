using Vellmarch.Battle.Rules;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The turn, the morale of both sides beside it, and the goal of the stage.</summary>
public sealed class MoralePanel : GlassPanel
{
    public const int Most = 100;

    private const float TubeWidth = 86, TubeHeight = 12, MiddleRoom = 128;

    private readonly Label turn, goal;

    public MoralePanel()
    {
        (Width, Height, Pivot, Touchable) = (428, 64, Pivot.Top, true);
        Parts.Add(new Tooltip { Title = Caption.Get("Battle_spirit"), Text = Caption.Get("Battle_spiritNote") });
        Children.Add(turn = new Label
        {
            Name = "turn", Style = Lettering.Button.At(20).In(Palette.Gleam), Width = MiddleRoom - 8, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, -21),
        });
        Children.Add(goal = new Label
        {
            Name = "goal", Style = Lettering.Small.At(14).In(Palette.Mist), Width = 396, Align = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, -46),
        });
    }

    public int Ours { get; set => Change(ref field, value); }

    public int Theirs { get; set => Change(ref field, value); }

    public string TurnText
    {
        get => turn.Text;
        set => turn.Text = value;
    }

    /// <summary>The goal in one line; the quest menu shows all details.</summary>
    public string Goal
    {
        get => goal.Text;
        set => goal.Text = value;
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        Draw(pen, GameState.Turn.Player, Ours, -1);
        Draw(pen, GameState.Turn.Enemy, Theirs, 1);
    }

    private void Draw(Pen pen, GameState.Turn side, int morale, int way)
    {
        Vector2 middle = new(Box.Center.X + way * (MiddleRoom + TubeWidth) / 2, Box.Top - 21);
        float share = Math.Clamp(morale / (float)Most, 0, 1);
        GlassBar.Draw(pen, Box.At(middle, TubeWidth, TubeHeight), share, way < 0 ? Liquid.Sky : Liquid.Coral, fromRight: way < 0);
        Vector2 number = middle + new Vector2(way * (TubeWidth / 2 + 17), 0);
        pen.Text($"{morale}", Box.At(number, 30, 18), Lettering.Number.At(17).In(Palette.Paper), 0.5f);
        pen.Icon(side.Icon(), number + new Vector2(way * 25, 0), 19, side.Color().Lighter(0.3f));
    }
}
