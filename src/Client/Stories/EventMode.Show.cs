using Vellmarch.Engine.Assets;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Stories;

/// <summary>The pictures and sounds of a story.</summary>
public sealed partial class EventMode
{
    private const float ShakingTime = 0.75f, SlidingTime = 1, Slide = 90, PictureTime = 1.05f, DownloadTime = 0.25f;

    private static readonly StoryCommands Commands = new("SFX/");

    private float shakeTime;

    /// <summary>The address of the picture to show, since it may arrive late.</summary>
    private string? wanted;
    private string shownPlace = "";

    /// <summary>Reads the pictures on other threads while the story fades in, so that no face comes late.</summary>
    private static void ReadAhead(IReadOnlyList<EventNode> nodes)
    {
        IEnumerable<string?> faces = nodes.Select(static node => node.faceID).Distinct().Select(UnitPhoto.FileOf);
        IEnumerable<string?> places = nodes.Select(static node => node.background).Distinct()
            .Select(static name => name is null or "" or EventNode.Darkness ? null : "UI/BG/" + name);
        foreach (string picture in faces.Concat(places).OfType<string>())
            AssetStore.LoadLater<Texture>(picture);
    }

    private void Speak(EventNode node)
    {
        // A question keeps the words to which it belongs.
        if (node.command != EventNode.Switch)
            Say(node);
        if (node.option is { Count: > 0 } choices)
            ShowOptions(choices);
    }

    private void Say(EventNode node)
    {
        string speaker = StoryTexts.Fill(node.name), message = StoryTexts.Fill(node.message);
        words.Say(speaker, message, node.faceID, node.param);
        LogPanel.Add(speaker, message);
        Commands.Accompany(node);
        if (node.background is { Length: > 0 } place)
            ShowPlace(place);
    }

    /// <summary>
    /// Slides the new place in over the old one. Where only something has changed in the same place, such as a lamp that has been lit,
    /// the picture stays where it is, and changes.
    /// </summary>
    private void ShowPlace(string name)
    {
        if (name == shownPlace)
            return;
        bool isSamePlace = SpotOf(name) == SpotOf(shownPlace);
        shownPlace = name;
        if (name == EventNode.Darkness)
            BlackBG.Show();
        former.Texture = background.Texture;
        former.SetShown(former.Texture != null && name != EventNode.Darkness);
        background.Texture = name == EventNode.Darkness ? null : FileManager.LoadBG(name);
        background.Appear(SlidingTime / 2);
        if (isSamePlace)
            return;
        Tween.Value(scenery, "slide", 1, 0, SlidingTime, SlideScenery).With(Ease.OutCubic).AtOwnPace();
    }

    /// <summary>Pictures of the same place begin with the same word: "stair_night", "stair_lit".</summary>
    private static string SpotOf(string place) => place.Split('_')[0];

    /// <summary>Moves the place in from below, slightly enlarged, so that no edge is seen.</summary>
    private void SlideScenery(float wayLeft)
    {
        scenery.Position = new Vector2(0, -Slide * wayLeft);
        scenery.Scale = 1 + 2 * Slide / Screen.LayoutHeight * wayLeft;
    }

    /// <returns>Whether the story ends there.</returns>
    private bool Obey(EventNode node)
    {
        words.ClearText();
        if (Commands.Obey(node))
        {
            Clear();
            return true;
        }
        switch (node.command)
        {
            case "clearBG":
                // The next place must not slide in over this one.
                shownPlace = "";
                background.Texture = null;
                background.Hide();
                former.Hide();
                BlackBG.Hide();
                break;
            case "image on":
                TexFrame.Texture = FileManager.LoadBuiltInAsset<Texture>(node.param);
                TexFrame.Appear(PictureTime).With(Ease.OutExpo);
                break;
            case "image off":
                TexFrame.Vanish(PictureTime).With(Ease.OutExpo);
                break;
            case "impact":
                shakeTime = ShakingTime;
                break;
            case "cg":
                ShowPicture(node);
                break;
            case "clear":
                Clear();
                break;
        }
        return false;
    }

    /// <summary>Shows a picture from the game's server, and loads the next one in advance.</summary>
    private void ShowPicture(EventNode node)
    {
        if (node.cg is { Length: > 0 } address)
        {
            CGFrame.Hide();
            CGFrame.Texture = null;
            wanted = address == EventNode.NoPicture ? null : address;
            if (wanted != null)
                StartRoutine(StoryPictures.Fetch(address, picture => Show(address, picture)));
        }
        if (node.preloadCG is { Length: > 0 } next)
            StartRoutine(StoryPictures.Fetch(next, static _ => { }));
    }

    private void Show(string address, Texture? picture)
    {
        if (picture is null || wanted != address)
            return;
        CGFrame.Texture = picture;
        CGFrame.Appear(DownloadTime);
    }

    /// <summary>Hides everything but the place.</summary>
    private void Clear()
    {
        shownPlace = "";
        wanted = null;
        words.Clear();
        TexFrame.Hide();
        CGFrame.Hide();
    }

    /// <summary>Shakes the picture; near things move further than the place behind them.</summary>
    private void Shake()
    {
        if (shakeTime <= 0)
            return;
        shakeTime -= Clock.RealDelta;
        Vector2 way = new Vector2(Random.Shared.Next(-50, 50), Random.Shared.Next(-50, 50)) * Math.Max(0, shakeTime);
        words.Shake(way * 2);
        scenery.Position = way * 0.5f;
        CGFrame.Position = way * 0.95f;
    }
}
