namespace Vellmarch.Server.Themes;

/// <summary>The looks of the lobby that the player owns. Whoever has come far enough finds new ones there.</summary>
public sealed class GetThemesState : Command
{
    public override bool MayRunAgain => true;

    public override object Run(Call call)
    {
        ThemeRoads.Open(call);
        return call.Player.Account.themesState!;
    }
}
