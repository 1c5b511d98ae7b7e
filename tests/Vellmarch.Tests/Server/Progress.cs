using Vellmarch.Server;

namespace Vellmarch.Tests;

public static class Progress
{
    private static readonly ContentFolder Content = new(ShippedFolders.Content);

    /// <summary>Lets a player have won areas of the story, with as many stages as they have in the tables.</summary>
    public static void HasWon(this UserDataObject account, params ReadOnlySpan<int> areas)
    {
        (account.questProgress, account.questComplete) = (account.questProgress ?? [], account.questComplete ?? []);
        foreach (int area in areas)
        {
            int stages = Json.Read<QuestObject[]>(Content.Read($"StaticData/QuestData/{area}.txt")!)!.Length;
            account.questProgress[$"{area}"] = stages;
            account.questComplete[$"{area}"] = [stages, .. Enumerable.Repeat(1, stages)];
        }
    }
}
