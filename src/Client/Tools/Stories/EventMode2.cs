using Vellmarch.Client.Stories;

namespace Vellmarch.Client.Tools.Stories;

/// <summary>A small preview of a story as players will see it. Lines and answers can be changed right there.</summary>
public sealed class EventMode2 : Panel
{
    public const float Wide = 640, High = 360;
    private const float Small = 0.52f, Apart = 330, NameAside = 200, AnswerStep = 52;

    private readonly PlaceView place;
    private readonly Picture picture;
    private readonly StorySpeakers speakers;
    private readonly Panel sheet, nameFrame;
    private readonly Widget answers;
    private readonly Label name;

    /// <summary>The number of answers for which there are fields.</summary>
    private int room;

    public EventMode2()
    {
        (Name, Width, Height, Clips) = ("preview", Wide, High, true);
        Children.Add(
        [
            place = new PlaceView { Name = "place", Width = Wide, Height = High },
            picture = new Picture { Name = "picture", Fit = PictureFit.Inside, Width = Wide, Height = High },
            speakers = new StorySpeakers(Apart) { Name = "speakers", Scale = Small, Position = new Vector2(0, -94) },
            sheet = new PaperPanel
            {
                Name = "sheet", Width = Wide - 36, Height = 116, Position = new Vector2(0, -112),
                Children =
                    { (Text = new InputField { Name = "words", HasLines = true, Width = Wide - 70, Height = 84,
                        Changed = words => Said?.Invoke(words) }) },
            },
            answers = new Widget { Name = "answers", Size = Vector2.Zero, Position = new Vector2(0, 40) },
            nameFrame = new GlassPanel
            {
                Name = "speaker", Width = 176, Height = 34,
                Children = { (name = new Label { Name = "name", Style = Lettering.Button.At(18).In(Palette.Gleam), Width = 156 }) },
            },
            new Sprite { Name = "frame", SpriteName = "frame", Width = Wide, Height = High },
        ]);
    }

    public InputField Text { get; }

    /// <summary>Called when the words of the line have been changed.</summary>
    public Action<string>? Said { get; init; }

    /// <summary>Called when an answer has been changed: its place, the key of the value, and the value.</summary>
    public Action<int, string, string>? Answered { get; init; }

    /// <summary>Shows the stage as it is when a line is spoken.</summary>
    /// <param name="line">The number of the line, from 0.</param>
    public void Show(IReadOnlyList<EventNode> story, int line)
    {
        EventNode[] told = [.. story.Take(line + 1)];
        speakers.Clear();
        speakers.Cast(story, []);
        place.Address = PlaceIn(told) is { } set ? "UI/BG/" + set : "";
        StopRoutine("picture");
        picture.Texture = null;
        if (PictureIn(told) is { } shown)
            StartRoutine("picture", StoryPictures.Fetch(shown, come => picture.Texture = come));
        foreach (EventNode one in told)
        {
            if (one.command == "clear")
                speakers.Clear();
            if (one.faceID == EventNode.Narrator)
                speakers.Listen();
            else if (one.faceID >= 0)
                speakers.Speak(one.faceID);
            (name.Text, Text.Value) = (one.name ?? "", one.message ?? "");
        }
        EventNode? last = told.LastOrDefault();
        ShowAnswers(last?.option ?? [], asks: last is { command: EventNode.Switch } or { option.Count: > 0 });
        nameFrame.SetShown(name.Text != "");
        nameFrame.Position = new Vector2(speakers.SpeaksRight ? NameAside : -NameAside, -52);
    }

    /// <summary>The background that a part of a story leaves behind; null for none.</summary>
    public static string? PlaceIn(IEnumerable<EventNode> told) =>
        told.LastOrDefault(static one => one is { background.Length: > 0 } or { command: "clearBG" })?.background;

    /// <summary>The address of the picture that a part of a story leaves behind; null for none.</summary>
    public static string? PictureIn(IEnumerable<EventNode> told) =>
        told.LastOrDefault(static one => one is { command: "cg", cg.Length: > 0 } or { command: "clear" })?.cg
            is { } shown and not EventNode.NoPicture ? shown : null;

    /// <summary>Shows each answer beside the name of the line to which it leads. Below them is room for another one.</summary>
    private void ShowAnswers(IReadOnlyList<EventNodeOption> options, bool asks)
    {
        sheet.SetShown(!asks);
        answers.Object.DestroyChildren();
        room = 0;
        foreach (EventNodeOption answer in options)
            AddAnswer(answer);
        if (asks)
            AddAnswer(new EventNodeOption());
    }

    private void AddAnswer(EventNodeOption answer)
    {
        int place = room++;
        answers.Children.Add(new InputField
        {
            Name = "answer", Value = answer.message ?? "", Hint = Label.TextOf("Tools_answer") ?? "", Width = 400,
            Changed = words => Change(place, "message", words),
            Position = new Vector2(-86, -place * AnswerStep),
        });
        answers.Children.Add(new InputField
        {
            Name = "leads to", Value = answer.to ?? "", Icon = "ArrowRightBold", Width = 160,
            Changed = words => Change(place, "to", words),
            Position = new Vector2(202, -place * AnswerStep),
        });
    }

    private void Change(int place, string key, string words)
    {
        Answered?.Invoke(place, key, words);
        if (place == room - 1 && words != "")
            AddAnswer(new EventNodeOption());
    }
}
