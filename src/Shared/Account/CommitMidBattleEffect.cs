using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Account;

/// <summary>An effect that the server applies to one side when the next turn begins, and its announcement.</summary>
public sealed class CommitMidBattleEffect
{
    public PassiveSkill.Effect? effect { get; set; }

    /// <summary>The unit whose face is shown.</summary>
    public int unitID { get; set; }

    /// <summary>The figure, if the face is a player's.</summary>
    public AvatarObject? avatarObject { get; set; }

    public string? title { get; set; }
    public string? info { get; set; }
}
