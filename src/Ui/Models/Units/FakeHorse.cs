namespace Vellmarch.Ui.Models.Units;

/// <summary>The mount of a unit outside of battle. The events of its clips do nothing.</summary>
public sealed class FakeHorse : Horse
{
    public override void StepCallback()
    {
    }

    public override void JumpCallback()
    {
    }

    public override void LandingCallback()
    {
    }

    protected override bool FindRider() => Object.Parent?.Get<FakeUnit>() != null;
}
