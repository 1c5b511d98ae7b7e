using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

public sealed record ChangeThemes : Request<ChangeThemes.Changed>
{
    public required int themesID;

    public sealed record Changed(string UID, int lobbyID, string lobbyGOPath, string result, string errorCode);
}

/// <summary>The themes of the lobby that the player owns, with those that were just earned.</summary>
[MayRunAgain]
public sealed record GetThemesState : Request<List<MyThemes>>;
