namespace Vellmarch.Client.Battle.Hud;

/// <summary>Briefly shows the passive skills that took effect in the current action.</summary>
public sealed class UIPSkillPanel : Widget
{
    private const float RowHeight = 62, Gap = 6, Slide = 0.2f, Stays = 3;

    public UIPSkillPanel() => (Width, Height, Pivot) = (326, 4 * (RowHeight + Gap), Pivot.TopLeft);

    /// <summary>The rows that are in use, where they stay once they have arrived.</summary>
    public IEnumerable<Box> Rows => Object.Children.Select(static child => child.Get<Notice>()).OfType<Notice>()
        .Select(notice => WorldBox.SkipTop(notice.Row * (RowHeight + Gap)).TakeTop(RowHeight));

    /// <summary>Shows a passive skill, unless it is already shown.</summary>
    /// <param name="look">For the figure of a player: how that player looks.</param>
    public void Show(int unitID, AvatarObject? look, int passiveID, bool isEnemy)
    {
        if (Object.Child($"passive {passiveID}") is not null)
            return;
        // Takes the first free row, since earlier notices may have disappeared.
        int place = Enumerable.Range(0, int.MaxValue).First(row => !Object.Children.Any(child => child.Get<Notice>()?.Row == row));
        Notice notice = new(unitID, look, passiveID, isEnemy)
        {
            Row = place, Name = $"passive {passiveID}", Width = Width, Height = RowHeight, Alpha = 0,
            Parts = { new DestroyThisTimed { destroyTime = Stays } },
        };
        notice.Position = new Vector2(-Width, -place * (RowHeight + Gap));
        Children.Add(notice);
        notice.FadeTo(1, Slide);
        notice.MoveTo(0, notice.Position.Y, Slide).With(Ease.OutCubic);
    }

    /// <summary>Removes all notices before a new action.</summary>
    public void Reset() => Object.DestroyChildren();

    private sealed class Notice : GlassPanel
    {
        private const float Face = 38;

        /// <summary>The row, counted from the top.</summary>
        public int Row { get; init; }

        public Notice(int unitID, AvatarObject? look, int passiveID, bool isEnemy)
        {
            Pivot = Pivot.TopLeft;
            GoodsFrame face = new() { Name = "face", Width = Face, Height = Face, Position = new Vector2(25, -RowHeight / 2) };
            face.ShowUnit(unitID, look);
            Children.Add(face);
            SkiaSharp.SKColor side = isEnemy ? Palette.Enemy.Lighter(0.45f) : Palette.Player.Lighter(0.55f);
            Children.Add(new Label
            {
                Caption = $"P_Skill_{passiveID}", Style = Lettering.Button.At(17).In(side), Width = 264, Pivot = Pivot.Left,
                Position = new Vector2(52, -15),
            });
            Children.Add(new Label
            {
                Caption = $"P_Skill_Info_{passiveID}", Style = Lettering.Small.In(Palette.Mist), Width = 264, Height = 34, Wraps = true,
                Align = new Vector2(0, 0.5f), Pivot = Pivot.Left, Position = new Vector2(52, -41),
            });
        }
    }
}
