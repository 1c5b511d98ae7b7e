using Vellmarch.Session.Net;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>The themes of the lobby, and which of them the player has.</summary>
public sealed class ThemesPage : SectionPage
{
    private const float ViewWidth = 748, ViewHeight = 306, InfoHeight = 180, HeadHeight = 50, InfoTime = 0.3f;

    /// <summary>The positions of the description: when closed, only the name of the place is visible.</summary>
    private static readonly Vector2 ClosedInfo = new(0, -ViewHeight / 2 - InfoHeight / 2 + HeadHeight),
        OpenInfo = new(0, -ViewHeight / 2 + InfoHeight / 2);

    private readonly List<Slip> cells = [];
    private Table theGrid = null!;
    private ScrollList list = null!;
    private Label titleLabel = null!, infoLabel = null!, timeLabel = null!, getInfoLabel = null!, listEmptyLabel = null!;
    private GoldButton changeBtn = null!;
    private Picture themesTexture = null!;
    private string shownPlace = "";
    private int selectedID = -1;
    private bool isOpenInfo;
    private Button openInfoBtn = null!;
    private Sprite infoArrowObj = null!;

    public override string URL => "/themespage/";

    protected override string TitleCaption => "Themes";

    public override void OnOpen(string[] param)
    {
        StartRoutine("list", openList());
        base.OnOpen(param);
    }

    /// <summary>The player may have bought a place meanwhile.</summary>
    public override void CatchUp()
    {
        base.CatchUp();
        StartRoutine("list", openList());
    }

    public override void OnClose()
    {
        Clear();
        ShowPlace("");
        base.OnClose();
    }

    protected override void Build()
    {
        base.Build();
        Children.Add(SettingTabs.Make(this));
        Children.Add(new LacquerPanel
        {
            Name = "themes", Width = 430, Position = new Vector2(-405, 0), Parts = { Frame.Fill() },
            Children =
            {
                (list = new ScrollList
                {
                    Name = "places", Width = 406, Ground = Palette.Petrol, Position = new Vector2(13, 0), Parts = { Frame.Fill(12, 10) },
                    Items = { (theGrid = new Table { Gap = new Vector2(0, 4), Pivot = Pivot.TopLeft }) },
                }),
                (listEmptyLabel = new Label { Caption = "Themes_empty", Style = Lettering.Strong.In(Palette.Mist) }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "theme", Width = 780, Position = new Vector2(230, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(0, new Panel
                {
                    Name = "view", Clips = true, Width = ViewWidth, Height = ViewHeight, Position = new Vector2(0, 56),
                    Children =
                    {
                        (themesTexture = new Picture { Name = "place", Width = ViewWidth, Height = ViewHeight, Fit = PictureFit.Cover }),
                        (openInfoBtn = new Button
                        {
                            Name = "about", SpriteName = "panel.glass", Width = ViewWidth, Height = InfoHeight, Position = ClosedInfo,
                            Clicked = ClickInfoBtn,
                            Children =
                            {
                                (titleLabel = new Label
                                {
                                    Name = "title", Style = Lettering.Heading.At(23).In(Palette.Gleam), Width = 600,
                                    Position = new Vector2(-14, InfoHeight / 2 - 25),
                                }),
                                (infoArrowObj = new Sprite
                                {
                                    Name = "arrow", SpriteName = "icon.ChevronUp", Width = 30, Height = 30, Color = Palette.Brass,
                                    Position = new Vector2(ViewWidth / 2 - 28, InfoHeight / 2 - 25),
                                }),
                                (infoLabel = new Label
                                {
                                    Name = "info", Style = Lettering.Body.In(Palette.Paper), Width = 680, Height = 78, Wraps = true,
                                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 4),
                                }),
                                (getInfoLabel = new Label
                                {
                                    Name = "way", Style = Lettering.Label.In(Palette.Mist), Width = 680, Height = 40, Wraps = true,
                                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -58),
                                }),
                            },
                        }),
                    },
                }),
                AtFoot(
                    timeLabel = new Label { Style = Lettering.Label, Width = 400, Position = new Vector2(0, -116) },
                    changeBtn = new GoldButton
                    {
                        Name = "move in", Width = 260, Position = new Vector2(0, -174), Clicked = ClickChangeThemes,
                    }),
            },
        });
    }

    private IEnumerator openList()
    {
        IReadOnlyList<ThemesObject> themes = (IReadOnlyList<ThemesObject>?)ClientData.GetThemesDataList() ?? [];
        listEmptyLabel.SetShown(themes.Count == 0);
        if (themes.Count == 0 || ClientData.instance.userData is not { } account)
            yield break;
        Reply<List<MyThemes>> reply = new();
        yield return Server.Do(new GetThemesState(), reply);
        if (reply.Value is not { } owned)
        {
            BaseLobbyMode.LeaveSection();
            yield break;
        }
        account.themesState = owned;
        int chosen = selectedID < 0 ? account.lobbyID : selectedID;
        Clear();
        foreach (ThemesObject theme in themes)
            AddCell(theme, account.GetThemes(theme.id) != null);
        list.View.ResetPosition();
        SetSelectThemes(chosen);
    }

    private void Clear()
    {
        foreach (Slip cell in cells)
            cell.Destroy();
        cells.Clear();
        selectedID = -1;
    }

    private void AddCell(ThemesObject theme, bool owned)
    {
        Slip cell = new()
        {
            Name = $"theme {theme.id}", Width = 380, Height = 104, Clicked = () => SetSelectThemes(theme.id),
            Children =
            {
                new Label
                {
                    Text = Caption.Get($"themes_{theme.id}"), Style = Lettering.Subheading.In(owned ? Palette.Ink : Palette.Umber),
                    Width = 196, Height = 70, Wraps = true, Align = new Vector2(0, 0.5f), Position = new Vector2(78, 0),
                },
            },
        };
        Picture thumbnail = new()
        {
            Name = "thumbnail", Width = 144, Height = 84, Fit = PictureFit.Cover,
            Color = owned ? Color.White : new Color(0.55f, 0.55f, 0.55f), Position = new Vector2(-106, 0),
        };
        cell.Children.Add(thumbnail);
        DownloadImgManager.ShowImg(theme.url_2d, thumbnail);
        if (!owned)
            cell.Children.Add(new Sprite
            {
                Name = "block", SpriteName = "icon.Lock", Width = 36, Height = 36, Color = Palette.Paper, Position = new Vector2(-106, 0),
            });
        cells.Add(cell);
        theGrid.Children.Add(cell);
    }

    private void SetSelectThemes(int id)
    {
        if (id == selectedID || ClientData.GetThemesDate(id) is not { } theme || ClientData.instance.userData is not { } account)
            return;
        selectedID = id;
        foreach (Slip cell in cells)
            cell.IsChosen = cell.Name == $"theme {id}";
        ShowPlace(string.IsNullOrEmpty(theme.url_3d) ? theme.path ?? "" : "");
        DownloadImgManager.ShowImg(theme.url_3d, themesTexture);
        titleLabel.Text = Caption.Get($"themes_{id}");
        infoLabel.Text = Caption.Get($"themes_info_{id}");
        getInfoLabel.Text = Caption.Get($"themes_get_{id}") is { Length: > 0 } way ? Caption.Get("GetThemesInfo") + way : "";

        MyThemes? own = account.GetThemes(id);
        // Of a place that is still closed, the way there matters most.
        ShowInfo(own is null);
        DateTime? end = DateTimeTextConverter.TryParse(own?.endTime, out DateTime time) ? time : null;
        timeLabel.Text = end is { } last
            ? Caption.Get("ThemesPeriod")
                + Caption.Dates.Write(ServerClock.OnOwnClock(last), "ThemesPeriodFormat")
            : "";
        string state = own is null ? "NotObtained"
            : end < ClientData.ServerNow ? "IsTimeOut"
            : id == account.lobbyID ? "UsingThemes"
            : "ChangeThemes";
        SetChangeBtnDisable(state != "ChangeThemes", state);
    }

    /// <summary>Shows the real place instead of a picture.</summary>
    private void ShowPlace(string path)
    {
        RenderTextureSceneManager scenes = RenderTextureSceneManager.GetInstance();
        scenes.ReleaseRenderTextureSceneObject(shownPlace);
        shownPlace = path;
        themesTexture.Texture = null;
        if (path != "")
            scenes.GetRenderTextureSceneObject(path, (_, view) => themesTexture.Texture = view);
    }

    private void ClickInfoBtn() => ShowInfo(!isOpenInfo);

    /// <summary>Slides the description over the picture, or away again.</summary>
    private void ShowInfo(bool isOpen)
    {
        isOpenInfo = isOpen;
        openInfoBtn.MoveTo(isOpenInfo ? OpenInfo : ClosedInfo, InfoTime).With(Ease.OutCubic);
        infoArrowObj.IsUpsideDown = isOpenInfo;
    }

    private void SetChangeBtnDisable(bool isDisabled, string caption)
    {
        changeBtn.Enabled = !isDisabled;
        changeBtn.Text = Caption.Get(caption);
    }

    private void ClickChangeThemes()
    {
        if (selectedID < 0)
            return;
        CoroutineHub.GetInstance().StartOnce(nameof(ChangeThemes), changeThemes(selectedID));
    }

    private IEnumerator changeThemes(int id)
    {
        using IDisposable wait = Waiting.Cover(withTips: true);
        Reply<ChangeThemes.Changed> reply = new();
        yield return Server.Ask(new ChangeThemes { themesID = id }, reply);
        if (reply.Value is { } changed && ClientData.instance.userData is { } account)
        {
            (account.lobbyID, account.lobbyGOPath) = (changed.lobbyID, changed.lobbyGOPath);
            SetChangeBtnDisable(true, "UsingThemes");
            if (BaseLobbyMode.instance is { } lobby)
                yield return lobby.changeLobbyThemes();
        }
        else if (reply is { IsAnswered: true, Refusal: { } refusal })
        {
            Message.Tell(Caption.Get("error_themes_title"), refusal.Caption);
        }
    }
}
