using System.Globalization;
using Material.Icons;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Pictures.Outlines;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Skin;
using Vellmarch.Skin.Painting;
using SkillType = Vellmarch.Shared.Tables.Battle.Skill.Type;

namespace Vellmarch.Art.Pictures;

/// <summary>Icons of skills and effects, borders, and the pictures behind profiles and loading.</summary>
public static class PictureJobs
{
    private const string SkillTable = "StaticData/Skill.txt";
    private const int Quality = 88;

    /// <summary>The game shows effects without an icon as "26", so the blank icon and the one of effect 26 swap names.</summary>
    private const int Blank = 0, PlainBuff = 26;

    private static readonly SourceFolder Source = SourceFolder.Behind([], "Art/Pictures");

    // The sprites that are painted here come before the icons that they need.
    static PictureJobs() => Icons.Find = IconBook.Find;

    public static IEnumerable<BakeJob> All
    {
        get
        {
            string skills = File.ReadAllText(SourceFolder.Table(SkillTable));
            return
            [
                .. Atlas("SkillIcon0", () => Skills(skills), skills),
                .. Atlas(
                    "buff0",
                        () => Signs.OfBuffs.Select(
                            static (buff, id) =>
                                (Name(id == Blank ? PlainBuff : id == PlainBuff ? Blank : id), IconPainter.Buff(buff.Sign, buff.Helps)))),
                .. Atlas("Border0", () => Enumerable.Range(1, 5).Select(static rare => (Name(rare), IconPainter.Border(rare))),
                    border: IconPainter.Corner),
                .. Atlas("DefaultIcon0", Common),
                .. IconBook.All,
                .. Views.All.Select(static view => new BakeJob("eventbg", $"UI/BG/{view.Name}.webp", Source,
                    () => Pack(view.Paint(), SKEncodedImageFormat.Webp))),
                new("eventbg", "UI/BG/open_bell.webp", Source, static () => Pack(Views.OpenBell(), SKEncodedImageFormat.Webp)),
                new("ui", "UI/defaultComic.jpg", Source, static () => Pack(Views.Journey(), SKEncodedImageFormat.Jpeg)),
            ];
        }
    }

    /// <summary>The icons of all skills that name a sign of their own. Others show that of their kind.</summary>
    private static IEnumerable<(string, SKBitmap)> Skills(string table)
    {
        if (!Json.TryRead(table, out SkillDataObject[]? rows, out string problem))
            throw new InvalidDataException($"{SkillTable}: {problem}");
        foreach (SkillDataObject row in rows)
        {
            if (Enum.TryParse(row.sign, out MaterialIconKind sign))
                yield return (Name(row.id), IconPainter.Skill(sign, row.type, row.rare, (int)row.element));
        }
    }

    /// <summary>Substitutes for missing icons, and the signs of elements and classes.</summary>
    private static IEnumerable<(string, SKBitmap)> Common()
    {
        SpriteAtlas emblems = new("emblems");
        Emblems.Register(emblems);
        return
        [
            .. Signs.OfSkillTypes.Select(static (sign, type) => ($"bst{type:00}", IconPainter.Skill(sign, (SkillType)type, 1))),
            .. Enumerable.Range(0, Palette.ElementNames.Count)
                .SelectMany(element => new[] { $"property_icon_{element:00}", $"orb_{element}" }
                .Select(name => (name, IconPainter.Emblem(emblems.Find($"element.{element}")!)))),
            .. Enumerable.Range(1, 8).Select(family => ($"c{family}", IconPainter.Emblem(emblems.Find($"class.{family}")!))),
        ];
    }

    private static IEnumerable<BakeJob> Atlas(string name, Func<IEnumerable<(string, SKBitmap)>> paint, string recipe = "", int border = 0)
    {
        Lazy<IReadOnlyDictionary<string, byte[]>> files = new(() => SpriteSheet.Pack(name, paint(), border));
        return ((string[])[".png", SpriteSheet.Ending]).Select(ending =>
            new BakeJob("extatlas0", $"extatlas0/{name}{ending}", Source, () => files.Value[name + ending]) { Recipe = recipe });
    }

    private static byte[] Pack(SKBitmap picture, SKEncodedImageFormat format)
    {
        using (picture)
        using (SKData data = picture.Encode(format, Quality))
            return data.ToArray();
    }

    private static string Name(int id) => id.ToString(CultureInfo.InvariantCulture);
}
