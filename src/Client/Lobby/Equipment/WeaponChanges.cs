namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>What another weapon would change for its bearer: its values, and the skill that it lends.</summary>
public sealed class WeaponChanges : Widget
{
    private const float ValueHeight = 29, TitleRoom = 25, SkillRoom = 34, BarRoom = 18;

    private readonly Label title, lent;
    private readonly RecordList<Difference, ChangeRow> values;

    public WeaponChanges(float width)
    {
        Children.Add(title = new Label
        {
            Name = "compared", Style = Lettering.Subheading, Width = width, Align = new Vector2(0, 0.5f),
        });
        Children.Add(values = new(new(width, ValueHeight), () => new ChangeRow { Width = width, Height = ValueHeight }, Fill)
        {
            Name = "changes", Width = width + BarRoom, Ground = Palette.Cream,
        });
        Children.Add(lent = new Label { Name = "lent", Style = Lettering.Strong, Width = width, Align = new Vector2(0, 0.5f) });
        Width = width;
    }

    /// <param name="replaced">The weapon that counts now; null for none.</param>
    /// <param name="chosen">The one that would take its place; null while none is chosen.</param>
    public void Compare(Thing? replaced, Thing? chosen)
    {
        title.Text = chosen is null ? Caption.Get("Equip_choose")
            : ClientData.instance.GetUnit(chosen.Bearer) is { } other ? Caption.Get("Equip_from", chosen.Title, other.GetLocalName())
            : replaced is null ? chosen.Title
            : Caption.Get("Equip_instead", NameBeside(chosen, replaced), NameBeside(replaced, chosen));
        lent.Text = SkillsOf(chosen ?? replaced, replaced);
        Dictionary<int, int> before = ValuesOf(replaced), after = ValuesOf(chosen);
        values.Records =
        [
            .. before.Keys.Union(after.Keys).Order().Select((property, place) => new Difference(
                property, before.GetValueOrDefault(property), chosen is null ? null : after.GetValueOrDefault(property), place % 2 == 0)),
        ];
    }

    /// <summary>Names a weapon, with its level if the other one is of the same kind.</summary>
    private static string NameBeside(Thing weapon, Thing other) =>
        weapon.Title == other.Title ? Losses.Grown(weapon.Title, weapon.Weapon?.lv ?? 1) : weapon.Title;

    /// <summary>What a weapon adds to its bearer's values.</summary>
    public static Dictionary<int, int> ValuesOf(Thing? thing) =>
        thing?.Weapon is { } weapon ? WeaponAttributes.GetTotal(weapon, thing.Design, ClientData.GetJewelryData) : [];

    /// <summary>Names the skill that a weapon lends, and the one that goes with the other weapon; "" if neither lends any.</summary>
    private static string SkillsOf(Thing? weapon, Thing? replaced)
    {
        (string now, string before) = (weapon?.Lent ?? "", replaced?.Lent ?? "");
        if (before == "" || before == now)
            return now == "" ? "" : Caption.Get("Arms_lends", now);
        return Caption.Get("Arms_lends", Caption.Get("Equip_instead", now == "" ? Caption.Get("Equip_noSkill") : now, before));
    }

    protected override void Arrange()
    {
        title.Position = new Vector2(0, Box.Top - 12);
        values.Height = Math.Max(1, Height - TitleRoom - SkillRoom);
        values.Position = new Vector2(BarRoom / 2, (SkillRoom - TitleRoom) / 2);
        lent.Position = new Vector2(0, Box.Bottom + 14);
    }

    private static void Fill(ChangeRow row, Difference value)
    {
        (row.Icon, row.Text) = (Abilities.SignOf(value.Property), Caption.GetUnitProp(value.Property));
        (row.Now, row.Then, row.IsStriped) = (value.Now, value.Then, value.IsStriped);
    }

    /// <param name="Then">The value with the chosen weapon; null while none is chosen.</param>
    private sealed record Difference(int Property, int Now, int? Then, bool IsStriped);
}
