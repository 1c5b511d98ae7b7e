using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Account;

/// <summary>Something that the server does to one side when the next turn begins, and how it is announced.</summary>
public sealed class CommitMidBattleEffect
{
    public PassiveSkill.Effect? effect { get; set; }

    /// <summary>Whose face is shown.</summary>
    public int unitID { get; set; }

    /// <summary>The figure, where the face is a player's.</summary>
    public AvatarObject? avatarObject { get; set; }

    public string? title { get; set; }
    public string? info { get; set; }
}
