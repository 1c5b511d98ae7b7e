namespace Vellmarch.Client.Lobby.Loading;

/// <summary>A tip to read during the first, long loading.</summary>
public sealed class FirstLoadingTips : Label
{
    private const string Key = "FirstLoadingTips_";

    protected override void OnStarted()
    {
        int count = 0;
        while (Tip(count) != "")
            count++;
        Text = Tip(Random.Shared.Next(Math.Max(1, count)));
    }

    private static string Tip(int number) => Session.Caption.Get($"{Key}{number}");
}
