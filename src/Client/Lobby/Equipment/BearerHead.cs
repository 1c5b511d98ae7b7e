namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The unit that is being equipped, at the top of a sheet.</summary>
public sealed class BearerHead : Widget
{
    private readonly PortraitCard face;
    private readonly Label name, kind;

    public BearerHead()
    {
        (Width, Height) = (ListAndSheet.TextWidth, 84);
        Children.Add(face = new PortraitCard
        {
            Name = "face", Width = 80, Height = 84, Touchable = false, Position = new Vector2(40 - Width / 2, 0),
        });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Heading, Width = 316, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(98 - Width / 2, 22),
        });
        Children.Add(kind = new Label
        {
            Name = "kind", Style = Lettering.Label, Width = 316, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(98 - Width / 2, -6),
        });
    }

    /// <param name="unit">Null while no unit is chosen.</param>
    public void Show(UnitObject? unit)
    {
        face.IsEmpty = unit is null;
        name.Text = unit?.GetLocalName() ?? Caption.Get("Bearer_none");
        kind.Text = unit?.Kind is { } row
            ? Caption.Get("Weapon_kind", Caption.Get($"class_{row._class}"), $"{unit.GetLv()}")
            : Caption.Get("Bearer_choose");
        if (unit?.Kind is not { } known)
            return;
        face.ShowFace(unit.id, owner: null);
        (face.Element, face.Stars) = (unit.GetElement(), known.rare);
    }
}
