namespace Vellmarch.Server.Themes;

public sealed class GetThemesState : Command
{
    public override object Run(Call call)
    {
        ThemeRoads.Open(call);
        return call.Player.Account.themesState!;
    }
}
