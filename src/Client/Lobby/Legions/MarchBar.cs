using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The marching legion: its leader, the health of its troops, and the button to choose another one.</summary>
public sealed class MarchBar : GlassPanel
{
    private const float Words = 96, KeyWidth = 128;

    private readonly GoodsFrame legionLeaderIcon;
    private readonly Label legionNameLabel;
    private readonly TroopFaces faces;
    private readonly GlassBar health;

    public MarchBar(float width, float height)
    {
        (Width, Height) = (width, height);
        float left = Words - width / 2;
        Children.Add(legionLeaderIcon = new GoodsFrame
        {
            Name = "leader", Width = 74, Height = 74, Touchable = false, Position = new Vector2(48 - width / 2, 0),
        });
        Children.Add(legionNameLabel = new Label
        {
            Name = "legion", Style = Lettering.Button.At(22).In(Palette.Gleam), Pivot = Pivot.Left, Position = new Vector2(left, 31),
        });
        Children.Add(faces = new TroopFaces(32) { Name = "troops", Position = new Vector2(left, 1) });
        Children.Add(health = new GlassBar
        {
            Name = "health", Width = width - Words - KeyWidth - 28, Height = 18, Pivot = Pivot.Left, Position = new Vector2(left, -31),
        });
        Children.Add(new TealButton
        {
            Name = "change", Caption = "Legion_change", Width = KeyWidth, Height = 56,
            Position = new Vector2(width / 2 - KeyWidth / 2 - 14, 0), Clicked = () => Changing?.Invoke(),
        });
    }

    /// <summary>Called when the player wants to choose another legion.</summary>
    public Action? Changing { get; init; }

    public void Show(int legion)
    {
        if (ClientData.instance.userData is not { } account)
            return;
        (int now, int most) = (account.GetHPOfCorpsOfLegion(legion, isMaxHP: false), account.GetHPOfCorpsOfLegion(legion, isMaxHP: true));
        legionNameLabel.Text = Caption.Get($"Legion_TeamName_{legion}");
        TroopFaces.ShowLeader(legionLeaderIcon, legion);
        (health.Value, health.Text) = (now / (float)Math.Max(1, most), Caption.Get("Legion_inAll", Written(now), Written(most)));
        CorpsOfLegionData? troops = account.GetCorpsOfLegion(legion);
        faces.Show(troops, isRested: false);
        // Many troops get smaller, so that none stands behind the button.
        faces.Scale = Math.Min(1, health.Width * TroopFaces.Most / Math.Max(1, troops?.corps?.Count ?? 1) / faces.Width);
    }
}
