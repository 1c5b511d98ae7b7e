using System.Globalization;

namespace Vellmarch.Battle;

/// <summary>One entry of the short log for servers: the actor, the action and its target, as a few letters and numbers.</summary>
public sealed class SimpleBLogEntry
{
    /// <summary>In <see cref="inierT"/>: a side begins its turn.</summary>
    private const sbyte Turn = -2;

    private const string SubjectLetters = "ubpo", ActionLetters = "dhsbc";

    public enum Subject
    {
        None = -1,
        Unit = 0,
        Buff = 1,
        PassiveSkill = 2,
        Other = 3,
    }

    public enum Action
    {
        Damage = 0,
        Heal = 1,
        Skill = 2,
        Buff = 3,
        Change = 4,
    }

    public sbyte inierT { get; set; } = -1;

    public short inier { get; set; } = -1;

    public sbyte actT { get; set; } = -1;

    public int act { get; set; } = -1;

    public sbyte subjT { get; set; } = -1;

    public short subj { get; set; } = -1;

    public sbyte turn { get; set; } = -1;

    // Whether the units do not belong to the player who writes the log.
    public bool inierIsFriend { get; set; }
    public bool subjIsFriend { get; set; }

    /// <summary>The unit acted from behind another one.</summary>
    public bool inierIsDefender { get; set; }

    public void SetTurn(int side) => (inierT, turn) = (Turn, unchecked((sbyte)side));

    /// <summary>Fills the entry. Ids keep the width that the log has for them.</summary>
    public void Set(Subject caster, int casterID, Action action, int value, Subject subject, int subjectID)
    {
        (inierT, actT, subjT) = ((sbyte)caster, (sbyte)action, (sbyte)subject);
        (inier, act, subj) = (unchecked((short)casterID), value, unchecked((short)subjectID));
    }

    public string Serialize()
    {
        if (inierT == Turn)
            return string.Create(CultureInfo.InvariantCulture, $"t{turn}");
        string who = $"{Letter(SubjectLetters, inierT)}{(inierIsDefender ? "d" : "")}{(inierIsFriend ? "f" : "")}";
        string start = string.Create(CultureInfo.InvariantCulture, $"{who}{inier}{Letter(ActionLetters, actT)}{act}");
        return actT == (sbyte)Action.Skill
            ? start
            : string.Create(CultureInfo.InvariantCulture, $"{start}{Letter(SubjectLetters, subjT)}{(subjIsFriend ? "f" : "")}{subj}");
    }

    public static string SerializeAll(IEnumerable<SimpleBLogEntry>? list) =>
        string.Join(',', (list ?? []).Select(static entry => entry.Serialize()));

    private static string Letter(string letters, int type) => type >= 0 && type < letters.Length ? letters[type..(type + 1)] : "";
}
