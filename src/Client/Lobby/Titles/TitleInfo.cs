using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby.Titles;

/// <summary>How far a title is.</summary>
public enum TitleState
{
    Undone,

    /// <summary>Earned, with its present still waiting.</summary>
    DoneButNotReceived,
    DoneAndReceived,
}

/// <summary>Something that a title asks for.</summary>
public sealed record TitleGoal(string Text, int Now, int Needed)
{
    public bool IsMet => Now >= Needed;
}

/// <summary>A title as the list and the sheet show it.</summary>
public sealed record TitleInfo(
    int Id, string Kind, TitleState State, bool IsWorn, IReadOnlyList<TitleGoal> Goals, IReadOnlyList<(string Type, int Id, int Amount)> Rewards)
{
    public string Title => Caption.GetAchievementTitleName(Id);

    public float Share => Goals.Count == 0 ? 0 : Goals.Average(static goal => Math.Clamp(goal.Now / (float)Math.Max(goal.Needed, 1), 0, 1));
}
