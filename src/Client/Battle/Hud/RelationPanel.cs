using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Legions;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Shared.Tables.Battle;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>Explains which elements and classes beat which, and lists the keyboard keys.</summary>
public sealed class RelationPanel : LacquerPanel
{
    private const float Inside = 740, Line = 30, LineGap = 4, KeyWidth = 74;

    private static readonly string[] KeyNames =
        ["skills", "next", "end", "back", "gift", "form", "blessing", "talk", "auto", "speed", "cell", "view"];

    /// <summary>The keys of a legion battle, which runs by itself.</summary>
    private static readonly string[] LegionKeyNames = ["call", "pause", "speed", "skip", "menu", "view"];

    protected override bool IsWindow => true;

    /// <param name="ofLegions">Whether the panel explains a legion battle, with its troops and keys.</param>
    public RelationPanel(bool ofLegions)
    {
        (Width, Height) = (Inside + 60, ofLegions ? 478 : 540);
        Children.Add(new Label
        {
            Caption = "Relation_title", Style = Lettering.Heading.At(28).In(Palette.Gleam), Position = Below(0, 43),
        });
        Children.Add(new RoundButton
        {
            Name = "close help", Icon = "CloseThick", Diameter = 44, Position = Below(Width / 2 - 38, 45),
            Clicked = () => Closed?.Invoke(),
        });
        Children.Add(new TealButton
        {
            Name = "every effect", Caption = "Relation_effects", Width = 150, Height = 42, Position = Below(96 - Width / 2, 45),
            Clicked = () => EffectsWanted?.Invoke(),
        });
        Children.Add(new Chain([.. RingOf(Element.Earth, PreyOf).Select(static one => ($"element.{(int)one}", $"Element_{(int)one}"))])
        {
            Name = "elements", Position = Below(-170, 105),
        });
        Children.Add(new Chain([("element.1", "Element_1"), ("element.2", "Element_2"), ("element.1", "Element_1")])
        {
            Name = "light", Position = Below(230, 105),
        });
        int first = ofLegions ? TroopSigns.Clusters[0] : 1;
        Children.Add(new Chain([.. RingOf(first, PreyOf).Select(one => ofLegions
            ? ($"icon.{TroopSigns.Of(one)}", $"CorpsCluster_{one}")
            : ($"class.{one}", $"cluster_{one}"))])
        {
            Name = "classes", Position = Below(0, 191),
        });
        Children.Add(new Label
        {
            Caption = "Relation_height", Style = Lettering.Label.In(Palette.Mist), Width = Inside, Align = new Vector2(0.5f, 0.5f),
            Position = Below(0, 247),
        });
        Children.Add(new Rule { IsBright = true, Width = Inside, Position = Below(0, 275) });
        if (!ofLegions)
        {
            Children.Add(new Label
            {
                Name = "about chases", Caption = "Relation_chase", Style = Lettering.Label.In(Palette.Mist), Width = Inside,
                Align = new Vector2(0.5f, 0.5f), Position = Below(0, 505),
            });
        }
        else
        {
            Children.Add(new Label
            {
                Name = "about legions", Caption = "Relation_legions", Style = Lettering.Label.In(Palette.Paper), Width = Inside,
                Height = 66, Wraps = true, Align = new Vector2(0.5f, 0.5f), Position = Below(0, 426),
            });
        }
        string[] keys = ofLegions ? LegionKeyNames : KeyNames;
        for (int i = 0; i < keys.Length; i++)
            AddKey(keys[i], Below(i % 2 * Inside / 2 - Inside / 2, 303 + i / 2 * (Line + LineGap)));
    }

    public Action? Closed { get; set; }

    /// <summary>Called when the player wants to see the list of all effects.</summary>
    public Action? EffectsWanted { get; set; }

    /// <summary>A place so far to the right of the middle, and so far below the upper edge.</summary>
    private Vector2 Below(float x, float depth) => new(x, Height / 2 - depth);

    private void AddKey(string name, Vector2 place)
    {
        Children.Add(new Sprite
        {
            SpriteName = "panel.slip", Width = KeyWidth, Height = Line, Position = place + new Vector2(KeyWidth / 2, 0),
        });
        Children.Add(new Label
        {
            Caption = $"Battle_key_{name}", Style = Lettering.Label.In(Palette.Ink), Width = KeyWidth - 10, Align = new Vector2(0.5f, 0.5f),
            Position = place + new Vector2(KeyWidth / 2, 1),
        });
        Children.Add(new Label
        {
            Caption = $"Battle_keyFor_{name}", Style = Lettering.Label.In(Palette.Paper), Width = Inside / 2 - KeyWidth - 24,
            Pivot = Pivot.Left, Position = place + new Vector2(KeyWidth + 12, 0),
        });
    }

    /// <summary>The ring that starts with a value and goes on to the one it beats each time.</summary>
    private static List<T> RingOf<T>(T first, Func<T, T> preyOf) where T : notnull
    {
        List<T> ring = [first];
        do
            ring.Add(preyOf(ring[^1]));
        while (!ring.Take(ring.Count - 1).Contains(ring[^1]));
        return ring;
    }

    private static Element PreyOf(Element element) =>
        Enum.GetValues<Element>().FirstOrDefault(other => BattleLogic.getElemBalanceEnum(element, other) == Relation.Overcome, element);

    /// <summary>The family of classes that another beats.</summary>
    public static int PreyOf(int family)
    {
        List<ClassObject> classes = ClientData.Tables.StaticClassData?.ToList() ?? [];
        return classes.Find(prey => prey.predatorIDs?.Any(IsOfFamily) == true)?.cluster ?? family;

        bool IsOfFamily(int id) => classes.Exists(one => one.id == id && one.cluster == family);
    }

    /// <summary>A row of signs with an arrow from each to the next.</summary>
    private sealed class Chain : Widget
    {
        private const float Step = 80, SignSize = 38;

        private readonly (string Sign, string Name)[] links;

        public Chain((string Sign, string Name)[] links) => (this.links, Width, Height) = (links, links.Length * Step, 66);

        protected override void Paint(Pen pen)
        {
            for (int i = 0; i < links.Length; i++)
            {
                Vector2 place = new(Box.Left + (i + 0.5f) * Step, Box.Center.Y + 10);
                pen.Sprite(links[i].Sign, Box.At(place, SignSize, SignSize));
                pen.Text(
                    Caption.Get(links[i].Name), Box.At(place - new Vector2(0, 32), Step - 8, 18), Lettering.Small.At(14).In(Palette.Paper),
                    0.5f);
                if (i > 0)
                    pen.Icon("ChevronRight", place - new Vector2(Step / 2, 0), 26, Palette.Brass);
            }
        }
    }
}
