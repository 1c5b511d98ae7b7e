using Vellmarch.Engine.Assets;

namespace Vellmarch.Client.Tools;

/// <summary>
/// The frame of the tools with which the world is made: a title, buttons beside it, and the work between two trays. No page of the game
/// leads to them.
/// </summary>
public abstract class ToolPage : UIFramePage, IHasShortcuts
{
    /// <summary>The frames of trays right below the bar, and of those with tabs on them.</summary>
    protected static readonly SheetFrame Frame = new(Measures.TopBarHeight + 12, 12), Tabbed = new(Measures.TopBarHeight + 50, 12);

    /// <summary>The width of the main button.</summary>
    protected const float MainWidth = 150;

    private const float LastKeyEnds = Screen.LayoutWidth / 2 - 14;

    protected abstract string TitleCaption { get; }

    /// <summary>Whether there are changes that have not been saved.</summary>
    protected virtual bool IsChanged => false;

    protected Widget Bar { get; private set; } = null!;

    protected PageHead Head { get; private set; } = null!;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        // The arrows belong to the tool, not to the focus of its buttons.
        GlobalStates.currentMode = GlobalStates.Mode.StageMode;
        // It also asks while a stage is tried.
        Loop.Closing = () => LeaveFor(Loop.Quit);
    }

    protected override void Build()
    {
        Children.Add(Bar = new Sprite
        {
            Name = "bar", SpriteName = "bar.top", Height = Measures.TopBarHeight, Touchable = true,
            Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Top = new Edge(1) } },
        });
        Children.Add(Head = new PageHead
        {
            Name = "head", Caption = TitleCaption, Back = Close, Position = new Vector2(-616, 0), Parts = { Anchor.Upright(top: -2) },
        });
        Parts.Add(new BackKey(() => Head.Back?.Invoke()) { OnlyUncovered = true });
    }

    /// <summary>The keys that work at the moment. While a field is written in, only those with Ctrl do.</summary>
    protected virtual IEnumerable<Shortcut> Shortcuts => [];

    public bool HasShortcut(Key key) => Shortcuts.Any(one => one.NeedsControl && one.Key == key);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (KeyFocus.IsCovered)
            return;
        foreach (Shortcut one in Shortcuts)
        {
            if (!Keys.WentDown(one.Key) || Keys.Control != one.NeedsControl || (Keys.Focus is not null && !one.NeedsControl))
                continue;
            Keys.Answer(one.Key);
            one.Do();
            return;
        }
    }

    /// <summary>Keeps the keys of undo from a field whose words are no part of the work, such as those of a search.</summary>
    protected static bool KeepSteps(Key key) => Keys.Control && key is Key.Z or Key.Y;

    /// <summary>Asks before changes are lost.</summary>
    protected override void LeaveFor(Action go)
    {
        if (!IsChanged)
            go();
        // While a stage is tried, there are no pages that could ask. What the battle asks comes first.
        else if (MessageBox.instance is { showing: false } box && box)
            box.ShowLoss(Caption.Get(TitleCaption), Caption.Get("Tools_askLeave"), go);
    }

    /// <summary>The names of the assets directly in a folder.</summary>
    protected static IEnumerable<string> AssetNames(string folder) => AssetStore.PathsBelow(folder)
        .Where(path => path.LastIndexOf('/') < folder.Length).Select(static path => Path.GetFileNameWithoutExtension(path)).Distinct();

    /// <summary>Puts buttons side by side at the right end of the bar; the last one is the main one.</summary>
    protected void AddKeys(params ReadOnlySpan<EnamelKey> keys)
    {
        Widget row = new() { Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: Measures.TopBarHeight / 2) } };
        float x = LastKeyEnds;
        for (int i = keys.Length - 1; i >= 0; i--)
        {
            keys[i].Position = new Vector2(x - keys[i].Width / 2, 0);
            row.Children.Add(keys[i]);
            x -= keys[i].Width + Measures.Gap;
        }
        Children.Add(row);
    }

    /// <param name="caption">The name of the button, shown while the pointer rests on it.</param>
    /// <param name="shortcut">The key that does the same.</param>
    protected static RoundButton BarKey(string caption, string icon, string shortcut = "", Action? clicked = null) => new()
    {
        Name = caption, Icon = icon, Clicked = clicked, Diameter = 44,
        Parts = { new Explains(() => new(Caption.Get(caption), shortcut, "")) },
    };
}
