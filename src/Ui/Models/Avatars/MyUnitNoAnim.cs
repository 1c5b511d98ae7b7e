using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>A figure that stays in its place and can be turned.</summary>
public sealed class MyUnitNoAnim : TurnedByHand
{
    protected override void OnEnabled() => Object.Get<Animator>()?.Play("Idle");
}
