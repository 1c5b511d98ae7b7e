namespace Vellmarch.Client.Battle.Stage;

/// <summary>A battle without the server, to try a stage, to measure it, or to take its picture.</summary>
public class TestPlay : StageKind
{
    public override bool Counts => false;

    public override bool TellsStories => false;
}
