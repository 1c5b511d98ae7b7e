using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

public sealed partial class UnitDataObject
{
    /// <summary>The kinds that stand for the players' own figures.</summary>
    public const int FemaleFigure = 0, MaleFigure = 1000;

    private const int FirstOtherUnit = 2000;

    /// <summary>The model for units without one of their own.</summary>
    private const int StandInModel = 3003;

    /// <summary>Whether the kind is one of the player's own figures.</summary>
    public static bool IsMyMainUnit(int unit_id) => unit_id is >= 0 and < FirstOtherUnit;

    /// <summary>The kind that stands for a figure of this gender.</summary>
    public static int FigureOf(int gender) => gender == AvatarObject.Male ? MaleFigure : FemaleFigure;

    /// <summary>The gender of the figures for which a kind stands.</summary>
    public static int GenderOf(int figure) => figure < MaleFigure ? AvatarObject.Female : AvatarObject.Male;

    [FixedName]
    public static bool IsGenericUnit(int unit_id) => unit_id is >= 5000 and < 6000;

    public static bool IsMonster(int unit_order) => unit_order == -1;

    /// <summary>The template of a model, found by the unit's id alone.</summary>
    public static string GetUnitPathByID(int unitID) =>
        IsMyMainUnit(unitID) ? AvatarPath(unitID) : "Unit/" + Text(unitID < 0 ? StandInModel : unitID);

    /// <summary>The template of the model, which can depend on the supporter. Null for an invalid id.</summary>
    public string? GetModelPath(int supporterID)
    {
        if (id < 0)
            return null;
        if (isProp)
            return model;
        if (DefenderModelChange is [var supporter, { Length: > 0 } changed, ..]
            && int.TryParse(supporter, NumberStyles.Integer, CultureInfo.InvariantCulture, out int who) && who == supporterID)
            return "Unit/" + changed;
        if (IsMyMainUnit(id))
            return AvatarPath(id);
        return "Unit/" + (string.IsNullOrEmpty(model) ? Text(StandInModel) : model);
    }

    /// <summary>The beginning of the names of the unit's voice files; null for a unit without a voice.</summary>
    public string? GetCVPath() => id < 0 || CV < 0 ? null : $"Unit/CV/{Text(CV)}/{Text(CV)}_";

    public int GetStoryID() => copyStoryID == -1 ? id : copyStoryID;

    public int GetPlotID() => copyPlotID == -1 ? id : copyPlotID;

    public int GetBranchID() => copyBranchID == -1 ? id : copyBranchID;

    public int GetElement() => element;

    public int GetClass() => _class;

    public int GetMove() => move;

    /// <summary>The level of a kind of unit is always 1; only owned units have others.</summary>
    public int GetLv() => 1;

    public int GetHp() => ValueAt(GetLv(), Property.MaxHP);

    public int GetAttack() => ValueAt(GetLv(), Property.Attack);

    public int GetDefence() => ValueAt(GetLv(), Property.Deffence);

    public int GetMagicPower() => ValueAt(GetLv(), Property.MagicPower);

    public int GetHitRate() => ValueAt(GetLv(), Property.HitRate);

    public int GetDodge() => ValueAt(GetLv(), Property.Dodge);

    public int GetCritHit() => ValueAt(GetLv(), Property.Critical);

    /// <summary>The value of a unit of this kind at a level, without bonuses; 0 for properties that exist only in battles.</summary>
    public int ValueAt(int level, Property property) => property switch
    {
        Property.MaxHP => UnitNumericalData.GetValue(maxHP, curveHP, level),
        Property.Attack => UnitNumericalData.GetValue(maxAtk, curveAtk, level),
        Property.Deffence => UnitNumericalData.GetValue(maxDef, curveDef, level),
        Property.MagicPower => UnitNumericalData.GetValue(maxMag, curveMag, level),
        Property.HitRate => UnitNumericalData.GetValue(maxHit, curveHit, level),
        Property.Dodge => UnitNumericalData.GetValue(maxDod, curveDod, level),
        Property.Critical => UnitNumericalData.GetValue(maxCri, curveCri, level),
        Property.MOV => move,
        Property.Block => block,
        Property.Counter => counter,
        _ => 0,
    };

    public Growth GetGrowth() => ((curveHP + curveAtk + curveDef + curveMag + curveDod + curveHit + curveCri) / 7f) switch
    {
        > 1.33f => Growth.Early,
        < 0.67f => Growth.Late,
        _ => Growth.Even,
    };

    /// <summary>The highest level with this many limit breaks.</summary>
    public int GetMaxLv(int limit) => Math.Clamp(rare, 2, 5) * 10 + 10 + limit * 5;

    private static string AvatarPath(int id) => "Unit/_builtin/AvatarUnit_" + (GenderOf(id) == AvatarObject.Male ? "Male" : "Female");

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}

/// <summary>The levels at which a unit gains most.</summary>
public enum Growth
{
    Early,
    Even,
    Late,
}
