using System.Collections;
using System.Numerics;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Themes;

/// <summary>Lets a unit in the lobby say something now and then.</summary>
public sealed class PopupSpeaker : Component
{
    private const float ShownFor = 10, Pause = 15, FadeTime = 1, BubbleWidth = 250;

    private static readonly Vector3 Mouth = new(0, 1, 0);
    private static readonly Vector2 BesideHead = new(44, 34);

    private BaseDialogObject? DialogData;
    private int lastGossip;

    /// <summary>What a unit talks about.</summary>
    private sealed class BaseDialogObject
    {
        public List<string>? gossip { get; set; }
    }

    public int UnitID { get; init; } = -1;

    /// <summary>Says one of the unit's lines, another one than last time; it is over when somebody else may speak.</summary>
    /// <param name="layer">Where bubbles lie.</param>
    public IEnumerator Speak(Panel layer)
    {
        if (DialogData?.gossip is not { Count: > 0 } lines)
            yield break;
        int line = Random.Shared.Next(lines.Count);
        if (line == lastGossip)
            line = (line + 1) % lines.Count;
        lastGossip = line;
        yield return Show(lines[line].Replace("<name>", ClientData.instance.AvatarData?.name ?? "<name>", StringComparison.Ordinal), layer);
        yield return Wait.Seconds(Pause);
    }

    protected override void OnStarted()
    {
        if (ClientData.GetUnitData(UnitID) is { CV_Dialog: > 0 and int number })
            DialogData = Json.TryRead(FileManager.LoadText($"BaseDialog/{number}"), out BaseDialogObject? read) ? read : null;
    }

    /// <summary>Whoever stands at the left speaks beside the banners, not behind them.</summary>
    private static void KeepClearOfNews(SpeechBubble bubble)
    {
        Box news = HomePage.instance?.NewsBox ?? default, words = bubble.WorldBox;
        float hidden = news.Right + Measures.WideGap - words.Left;
        if (news.Width > 0 && words.Top > news.Bottom && hidden > 0)
            bubble.Object.Get<WorldAnchor>()?.Aside += new Vector2(hidden, 0);
    }

    private IEnumerator Show(string text, Panel layer)
    {
        // Near the right edge there is only room on the other side.
        bool isLeft = Camera.All.FirstOrDefault(static camera => camera.Target is null) is { } camera
            && WorldAnchor.ToInterface(camera, Object.Position + Mouth).X + BesideHead.X + BubbleWidth > Screen.Visible.Right;
        SpeechBubble bubble = new()
        {
            Name = "gossip", Text = text, Width = BubbleWidth, Alpha = 0, SpeakerIsRight = isLeft, Pivot = isLeft ? Pivot.BottomRight : Pivot.BottomLeft,
            Parts = { new WorldAnchor { Target = Object, Place = Mouth, Aside = isLeft ? BesideHead with { X = -BesideHead.X } : BesideHead } },
        };
        layer.Children.Add(bubble);
        KeepClearOfNews(bubble);
        bubble.FadeTo(1, FadeTime).With(Ease.OutCubic);
        yield return Wait.Seconds(ShownFor);
        if (!bubble)
            yield break;
        yield return bubble.FadeTo(0, FadeTime).With(Ease.OutCubic);
        bubble.Destroy();
    }
}
