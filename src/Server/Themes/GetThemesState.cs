namespace Vellmarch.Server.Themes;

/// <summary>The looks of the lobby that the player owns.</summary>
public sealed class GetThemesState : Query
{
    public override object Run(Call call) => call.Player.Account.themesState ?? [];
}
