namespace Vellmarch.Ui.Lists;

/// <summary>
/// Chooses which rarities and kinds a list shows. The address tells what is listed: "/filterpage/skill", "/filterpage/unit" or
/// "/filterpage/weapon". Each press changes the caller's lists, and tells the caller.
/// </summary>
public sealed class UIFilterPage : LobbyPanel
{
    private const int MostStars = 5;
    private const float GroupWidth = 740, ChipWidth = 140, Gap = 20;

    /// <summary>The captions and the numbers of the kinds, by the type of the list.</summary>
    private static readonly Dictionary<string, (string Title, string Caption, int[] Values)> Kinds = new()
    {
        ["skill"] = ("SkillType", "Skill_Type_", [.. Enum.GetValues<Shared.Tables.Battle.Skill.Type>().Cast<int>()
            .Where(static type => type >= 0)]),
        ["unit"] = ("UnitElem", "Elem_", [0, 1, 2, 3, 4, 5, 6]),
        ["weapon"] = ("WeaponType", "WeaponType_", [.. Enum.GetValues<WeaponType>().Cast<int>()]),
    };

    private readonly List<Chip> rareButtons = [], typeButtons = [];
    private AllChip allRares = null!, allTypes = null!;
    private ChipGroup rareGroup = null!, typeGroup = null!;
    private Widget levelRow = null!, ownRow = null!;
    private Switch notShowLvButton = null!, notShowNotHaveButton = null!;
    private Label title = null!, hint = null!;
    private EnamelButton done = null!;
    private List<int> rares = [], values = [], showValues = [];
    private NeedUpdate? nUpdate;
    private bool hasAll;

    public override string URL => "/filterpage/";

    public delegate void NeedUpdate(List<int> newRares, List<int> newValues, bool newNoShowLv, bool newNoShowNotHave);

    /// <summary>Prepares the page; the caller opens it afterwards.</summary>
    /// <param name="setRares">The rarities that are shown; the page changes this list.</param>
    /// <param name="setValues">The kinds that are shown; the page changes this list.</param>
    /// <param name="showValues">The kinds to choose from; without any, all of them.</param>
    /// <param name="hasAll">Whether the player has all that could be listed.</param>
    public void SetUp(
        List<int> setRares, List<int> setValues, bool setNoShowLv, bool setNoShowNotHave, NeedUpdate? setCb, List<int>? showValues = null,
        bool hasAll = false)
    {
        (rares, values, nUpdate, this.showValues, this.hasAll) = (setRares, setValues, setCb, showValues ?? [], hasAll);
        (notShowLvButton.IsOn, notShowNotHaveButton.IsOn) = (setNoShowLv, setNoShowNotHave);
    }

    public override void OnOpen(string[] param)
    {
        string kind = param.ElementAtOrDefault(2) ?? "";
        (string caption, string prefix, int[] all) = Kinds.GetValueOrDefault(kind, ("", "", []));
        foreach (Chip old in typeButtons)
            old.Destroy();
        typeButtons.Clear();
        typeButtons.AddRange(all.Where(value => showValues.Count == 0 || showValues.Contains(value))
            .Select(value => MakeChip(prefix, value, () => values)));
        typeGroup.Text = Caption.Get(caption);
        ownRow.SetShown(kind == "skill" && !hasAll);
        foreach (Chip chip in rareButtons)
            chip.IsOn = rares.Contains(chip.Value);
        LayOut();
        base.OnOpen(param);
    }

    protected override Panel BuildWindow()
    {
        for (int stars = 1; stars <= MostStars; stars++)
            rareButtons.Add(MakeChip("Rare_", stars, () => rares));
        allRares = new AllChip(rareButtons, () => Take(rareButtons, rares));
        allTypes = new AllChip(typeButtons, () => Take(typeButtons, values));
        return new LacquerPanel
        {
            Name = "filter", Width = GroupWidth + 68,
            Children =
            {
                (title = new Label { Name = "title", Caption = "Filter", Style = Lettering.PageTitle.At(30), Pivot = Pivot.Left }),
                (hint = new Label
                {
                    Name = "hint", Caption = "Filter_hint", Style = Lettering.Label.In(Palette.Mist), Pivot = Pivot.Right,
                }),
                (rareGroup = new ChipGroup { Name = "rarities" }),
                (typeGroup = new ChipGroup { Name = "kinds" }),
                (levelRow = SwitchRow("Filter_full", notShowLvButton = new Switch { Name = "hide full", Clicked = Tell })),
                (ownRow = SwitchRow("Filter_notOwned", notShowNotHaveButton = new Switch { Name = "hide missing", Clicked = Tell })),
                (done = new PaperButton { Name = "done", Caption = "Close", Width = 180, Height = 54, Clicked = Cancel }),
            },
        };
    }

    private static Widget SwitchRow(string caption, Switch button) => button.Row = new Widget
    {
        Name = caption, Pivot = Pivot.Left, Width = GroupWidth / 2 - 30, Height = 34,
        Children =
        {
            button,
            new Label
            {
                Caption = caption, Style = Lettering.Strong.In(Palette.Mist), Width = GroupWidth / 2 - 108, Pivot = Pivot.Left,
                Position = new Vector2(46, 0),
            },
        },
    };

    /// <summary>Makes a button that is on while the opener's list contains its value.</summary>
    private Chip MakeChip(string caption, int value, Func<List<int>> listOf)
    {
        string key = $"{caption}{value}";
        return new Chip { Name = key, Caption = key, Value = value, Group = 0, IsOn = listOf().Contains(value), Clicked = Toggle };

        void Toggle()
        {
            if (!listOf().Remove(value))
                listOf().Add(value);
            CheckAll();
            Tell();
        }
    }

    /// <summary>Writes all buttons of a group into the opener's list, which may hold values that are not offered.</summary>
    private void Take(List<Chip> chips, List<int> shown)
    {
        shown.RemoveAll(value => chips.Exists(chip => chip.Value == value));
        shown.AddRange(chips.Where(static chip => chip.IsOn).Select(static chip => chip.Value));
        Tell();
    }

    private void CheckAll()
    {
        allRares.Check();
        allTypes.Check();
    }

    private void Tell() => nUpdate?.Invoke(rares, values, notShowLvButton.IsOn, notShowNotHaveButton.IsOn);

    private void LayOut()
    {
        CheckAll();
        rareGroup.Text = Caption.Get("Rare");
        rareGroup.LayOut([allRares, .. rareButtons], 90, GroupWidth);
        typeGroup.LayOut([allTypes, .. typeButtons], ChipWidth, GroupWidth);
        Window.Height = 84 + rareGroup.Height + typeGroup.Height + 4 * Gap + 34 + 54 + Gap;
        float top = Window.Height / 2, left = -GroupWidth / 2;
        title.Position = new Vector2(left, top - 44);
        hint.Position = new Vector2(-left, top - 46);
        rareGroup.Position = new Vector2(left, top - 84);
        typeGroup.Position = new Vector2(left, rareGroup.Position.Y - rareGroup.Height - Gap);
        float y = typeGroup.Position.Y - typeGroup.Height - Gap - 17;
        levelRow.Position = new Vector2(left + 30, y);
        ownRow.Position = new Vector2(30, y);
        done.Position = new Vector2(GroupWidth / 2 - 90, 54 - top);
    }
}
