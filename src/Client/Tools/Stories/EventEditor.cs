using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Tools.Stories;

/// <summary>An editor for stories, line by line, beside a small stage that plays them. "/eventeditor/s1_1a" opens that story.</summary>
public sealed partial class EventEditor : ToolPage
{
    private string open = "";
    private EventNode? shown;

    public override string URL => "/eventeditor/";

    protected override string TitleCaption => "Tools_story";

    public IReadOnlyList<EventNode> Lines => dialogPanel.Records;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        if (param.Length > 2 && FileManager.LoadTextAsset(param[2]) is { } file && Json.TryRead(file.Text, out List<EventNode>? lines))
            Show(param[2], lines);
    }

    /// <param name="files">The stories that match the search.</param>
    public void ShowFiles(string search, IReadOnlyList<string> files) => (InputSearch.Value, fileList.Records) = (search, files);

    public void Choose(EventNode line)
    {
        int place = dialogPanel.Records.ToList().IndexOf(line);
        shown = line;
        em.Show(dialogPanel.Records.Take(place + 1));
        dialogPanel.Refresh();
        dialogPanel.ScrollTo(place);
        (nameList.Value, tag.Value) = (line.name ?? "", line.tag ?? "");
        faces.Records = line.faceID < 0 ? []
            : [.. Enumerable.Range(0, Moods).Select(mood => line.faceID % EventNode.Moods + mood * EventNode.Moods)
                .Where(static face => UnitPhoto.Of(face) is not null)];
        (background.Value, musicList.Value, next.Value) = (line.background ?? "", line.music ?? "", line.to ?? "");
        (commandList.Value, sound.Value) = (line.command ?? "", line.sound ?? "");
    }

    private void Show(string name, List<EventNode> lines)
    {
        (open, Head.Note, dialogPanel.Records) = (name, name, lines);
        fileList.Refresh();
        nameList.Items.Clear();
        nameList.Items.AddRange(lines.Select(static line => line.name ?? "").Distinct());
        Choose(lines[0]);
    }

    private void ShowLine(ToolRow row, EventNode line)
    {
        bool isSpoken = string.IsNullOrEmpty(line.command);
        int person = line.faceID % EventNode.Moods;
        if (isSpoken && ClientData.GetUnitDataList()?.Find(person) is not null)
        {
            row.ShowGoods("unit", person, "", line == shown);
            row.Say(line.message ?? "");
        }
        else
        {
            row.Show(isSpoken ? line.message ?? "" : line.command!, "", line == shown, isSpoken ? "FormatText" : "Cog");
        }
    }

    private void ShowFace(GoodsFrame frame, int face) => (frame.Picture, frame.IsChosen) = (UnitPhoto.Of(face), face == shown?.faceID);
}
