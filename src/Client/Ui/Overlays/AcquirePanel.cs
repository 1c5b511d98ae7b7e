using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Data;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Overlays;

/// <summary>Lists what the player has just been given, with a few words above it.</summary>
public sealed class AcquirePanel : LobbyPanel
{
    private const float ListWidth = 640, TwoRows = 284;

    private Label title = null!, message = null!;
    private RecordList<CommonlyObject, CommonlyCard> list = null!;

    public override string URL => "/acquirepanel/";

    /// <param name="msgList">The title, and what else there is to say.</param>
    public static void Open(IReadOnlyList<string> msgList, IReadOnlyList<CommonlyObject> list) =>
        UIFrameManager.GetOrAddPage<AcquirePanel>()?.Setup(msgList, list);

    public void Setup(IReadOnlyList<string> msgList, IReadOnlyList<CommonlyObject> goods)
    {
        title.Text = msgList.Count > 0 ? msgList[0] : "";
        message.Text = string.Join('\n', msgList.Skip(1));
        list.Records = goods;
        UIFrameManager.GoURL(URL);
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "acquired", Width = ListWidth + 60, Height = 500,
        Children =
        {
            (title = new Label { Name = "title", Style = Lettering.Heading, Width = 560, Position = new Vector2(0, 206) }),
            new Rule { Width = 420, Position = new Vector2(0, 180) },
            (message = new Label { Name = "text", Style = Lettering.Body, Width = 560, Height = 44, Wraps = true, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 148) }),
            (list = new(new(124, 142, PerLine: 5), static () => new CommonlyCard(), static (card, goods) => card.Setup(goods))
            {
                Name = "goods", Width = ListWidth, Height = TwoRows, Ground = Palette.Cream, Position = new Vector2(0, -20),
            }),
            new TealButton { Name = "ok", Caption = "Confirm", Width = 200, Height = 56, Position = new Vector2(0, -204), Clicked = Accept },
        },
    };

    private void Accept()
    {
        ButtonSFX.Ok();
        Close();
    }
}
