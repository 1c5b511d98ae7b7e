namespace Vellmarch.Ui.Overlays;

/// <summary>Lists what the player has just been given, with a few words above it.</summary>
public sealed class AcquirePanel : LobbyPanel
{
    private GoodsSheet<CommonlyObject, CommonlyCard> sheet = null!;

    public override string URL => "/acquirepanel/";

    /// <param name="msgList">The title, and further lines of text.</param>
    public static void Open(IReadOnlyList<string> msgList, IReadOnlyList<CommonlyObject> list) =>
        UIFrameManager.GetOrAddPage<AcquirePanel>()?.Setup(msgList, list);

    /// <summary>Opens the list after the player has closed a former one.</summary>
    public static IEnumerator OpenNext(IReadOnlyList<string> msgList, IReadOnlyList<CommonlyObject> list)
    {
        yield return Wait.UntilPlayer(static () => !UIFrameManager.GetPage<AcquirePanel>().IsShown());
        Open(msgList, list);
    }

    public void Setup(IReadOnlyList<string> msgList, IReadOnlyList<CommonlyObject> goods)
    {
        sheet.Show(msgList.FirstOrDefault(""), string.Join('\n', msgList.Skip(1)), goods);
        UIFrameManager.GoURL(URL);
        sheet.Arrive();
    }

    protected override Panel BuildWindow() =>
        sheet = new(static () => new CommonlyCard(), static (card, goods) => card.Setup(goods), Close);
}
