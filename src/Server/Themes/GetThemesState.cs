namespace Vellmarch.Server.Themes;

/// <summary>The player's lobby themes, including those that were just earned.</summary>
public sealed class GetThemesState : Command
{
    public override bool MayRunAgain => true;

    public override object Run(Call call)
    {
        ThemeRoads.Open(call);
        return call.Player.Account.themesState!;
    }
}
