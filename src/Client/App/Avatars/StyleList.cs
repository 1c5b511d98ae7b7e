namespace Vellmarch.Client.App.Avatars;

/// <summary>
/// All styles of a part, such as hair, each shown on the player's own face. Every style can be tried on; only what the player has can
/// be taken.
/// </summary>
public sealed class StyleList : PaperPanel
{
    private readonly CharactorGen tempCharactorGen = new();
    private readonly Label styleName;
    private readonly RecordList<AvatarStyleObject, AvatarComponent> styleUIView;
    private readonly GoldButton take;
    private readonly Label source;
    private CharactorGen worn = new();
    private AvatarStyles styles = new(0, null);
    private AvatarPart selectingType;
    private SwitchSelector menu = null!;

    public StyleList()
    {
        (Name, Width, Height) = ("styles", 470, 610);
        Children.Add(styleName = new Label { Style = Lettering.Heading.At(32), Position = new Vector2(0, 262) });
        Children.Add(new Rule { Width = 340, Position = new Vector2(0, 234) });
        Children.Add(styleUIView = new RecordList<AvatarStyleObject, AvatarComponent>(
            new RecordCells(136, 154, PerLine: 3),
            MakeEntry, FillEntry)
        {
            Width = 430, Height = 406, Ground = Palette.Paper, Position = new Vector2(2, 18),
        });
        Children.Add(source = new Label
        {
            Name = "source", Style = Lettering.Label.In(Palette.Ink), Width = 420, Position = new Vector2(0, -208),
        });
        Children.Add(new PaperButton
        {
            Name = "leave style", Caption = "Avatar_LeaveStyle", LeadsBack = true, Width = 190, Position = new Vector2(-104, -254),
            Clicked = LeaveStyle,
        });
        Children.Add(take = new GoldButton
        {
            Name = "take style", Caption = "Avatar_TakeStyle", Width = 190, Position = new Vector2(104, -254),
            Clicked = SaveChangeStyleTemperate,
        });
        this.Hide();
    }

    /// <summary>Shows a look on the figure while the player tries styles on.</summary>
    public required Action<CharactorGen> TryOn { get; init; }

    /// <summary>The sheet that leads here, which is hidden while the list is open.</summary>
    public required Widget Sheet
    {
        init => Parts.Add(menu = new SwitchSelector { GOListDisable = { value } });
    }

    /// <summary>Called when a style was taken.</summary>
    public Action? Taken { get; init; }

    /// <param name="look">The look of the figure, which receives the chosen style.</param>
    public void Open(AvatarPart part, CharactorGen look, AvatarStyles styles)
    {
        ButtonSFX.Open();
        (selectingType, worn, this.styles) = (part, look, styles);
        styleName.Caption = CaptionOf(part);
        Copy(worn, tempCharactorGen);
        menu.Open();
        styleUIView.Records = styles.All(part);
        MarkChosen();
    }

    /// <summary>The caption of a part.</summary>
    private static string CaptionOf(AvatarPart part) => part switch
    {
        AvatarPart.face => "AvatarFace",
        AvatarPart.hair => "AvatarHairStyle",
        AvatarPart.hairColor => "AvatarHairColor",
        AvatarPart.eyesColor => "AvatarEyeColor",
        AvatarPart.skinColor => "Avatar_SkinColor",
        _ => "AvatarSkinStyle",
    };

    private AvatarComponent MakeEntry()
    {
        AvatarComponent entry = new();
        entry.Clicked = () => SelectAvatarComponentCB(styleUIView.RecordOf(entry));
        return entry;
    }

    private void FillEntry(AvatarComponent entry, AvatarStyleObject style)
    {
        CharactorGen look = new();
        Copy(worn, look);
        look.Take(style);
        bool isOwn = styles.IsOwn(style);
        entry.Name = $"{(isOwn ? 1 : 0)}_{styles.All(selectingType).IndexOf(style):000000}";
        entry.Setup(style, look, isOwn, style.index == worn.GetCurrectStyleInAvatarStyleIndexByParts(selectingType));
        entry.IsChosen = style.index == tempCharactorGen.GetCurrectStyleInAvatarStyleIndexByParts(selectingType);
    }

    private void SelectAvatarComponentCB(AvatarStyleObject style)
    {
        ButtonSFX.Open();
        tempCharactorGen.Take(style);
        MarkChosen();
        TryOn(tempCharactorGen);
    }

    private void MarkChosen()
    {
        int chosen = tempCharactorGen.GetCurrectStyleInAvatarStyleIndexByParts(selectingType);
        foreach ((AvatarComponent entry, AvatarStyleObject style) in styleUIView.Shown)
            entry.IsChosen = style.index == chosen;
        AvatarStyleObject? tried = styles.All(selectingType).Find(style => style.index == chosen);
        bool isOwn = tried is not null && styles.IsOwn(tried);
        take.Enabled = isOwn;
        take.Caption = isOwn ? "Avatar_TakeStyle" : "Avatar_NotOwned";
        source.Text = !isOwn && tried is { viewItemID: > 0 and int item }
            ? Caption.Get("Avatar_comesWith", Goods.Item(item).Name) : "";
    }

    /// <summary>Keeps the style that is tried on.</summary>
    private void SaveChangeStyleTemperate()
    {
        int chosen = tempCharactorGen.GetCurrectStyleInAvatarStyleIndexByParts(selectingType);
        if (styles.All(selectingType).Find(style => style.index == chosen && styles.IsOwn(style)) is { } taken)
            worn.Take(taken);
        Close();
        Taken?.Invoke();
    }

    private void LeaveStyle()
    {
        Close();
    }

    private void Close()
    {
        menu.Close();
        TryOn(worn);
    }

    private static void Copy(CharactorGen from, CharactorGen to)
    {
        to.SetupByCharactorGen(from);
        to.Gender = from.Gender;
    }
}
