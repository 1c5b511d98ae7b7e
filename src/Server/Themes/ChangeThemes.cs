using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Themes;

public sealed class ChangeThemes(Requests.ChangeThemes asked) : Command
{
    public override object Run(Call call)
    {
        UserDataObject account = call.Player.Account;
        MyThemes? own = account.themesState?.Find(theme => theme.id == asked.themesID);
        Refusal.Unless(own != null, "error_ThemeNotOwned");
        bool isOver = DateTimeTextConverter.TryParse(own.endTime, out DateTime end) && end <= call.Now.Date;
        Refusal.Unless(!isOver, "error_ThemeIsOver");
        ThemesObject? theme = call.Tables.Find<ThemesObject>(asked.themesID);
        (account.lobbyID, account.lobbyGOPath) = (asked.themesID, theme?.path ?? "");
        return new Requests.ChangeThemes.Changed(call.UID, account.lobbyID, account.lobbyGOPath, "ok", "");
    }
}
