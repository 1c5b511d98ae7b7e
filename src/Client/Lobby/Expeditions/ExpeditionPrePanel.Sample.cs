using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Expeditions;

public sealed partial class ExpeditionPrePanel
{
    private static readonly int[] Party = [2036, 2013], Helpers = [2036, 2005, 2017, 2023, 2026, 2028, 2041, 2045, 2002, 2011];

    internal void ShowSample()
    {
        Head.Title = Caption.Get("Expedition_3");
        units.Head.Order.Text = Caption.Get("Level");
        auto.Enabled = true;
        ShowPlaces(3);
        for (int i = 0; i < Party.Length; i++)
        {
            UnitObject unit = ClientData.instance.GetUnit(Party[i])!;
            Ui.Widgets.GoodsPictures.ShowFace(soldiers[i], unit.id);
            (soldiers[i].Element, soldiers[i].Stars, soldiers[i].Level) = (unit.GetElement(), unit.Kind?.rare ?? 1, unit.GetLv());
        }
        soldiers[2].IsEmpty = true;
        emptySoldierLabel.Text = "";
        (string Text, string Gain, Met Met)[] told =
        [
            ("Three companions", "1 missing", Met.No), ("Level 15 or more", "", Met.Yes), ("Level 25 on average", "+10 %", Met.Yes), ("Somebody of Water", "+8 %   -30 min", Met.Yes), ("Somebody of Softfeet", "+5 %", Met.Open),
        ];
        for (int i = 0; i < MostLines; i++)
        {
            lines[i].Object.Active = i < told.Length;
            if (i < told.Length)
                (lines[i].Text, lines[i].Gain, lines[i].Met) = told[i];
        }
        (successRateLabel.Text, successRate.Value, expeditionTimeLabel.Text) = ("88 %", 0.88f, "7:30 h");
        (go.Price, go.Enabled) = (new CommonlyObject("gold", 0, 1500), false);
        units.Records =
        [
            .. (ClientData.instance.UserData?.units ?? []).Where(static unit => unit.id >= 2000).OrderByDescending(static unit => Array.IndexOf(Party, unit.id)).ThenByDescending(static unit => unit.GetLv())
                .Select(static (unit, i) => new Candidate(unit, Array.IndexOf(Party, unit.id) + 1, i switch
                {
                    4 => Caption.Get("UnitCanGoExpeditionHint_UnitInExpedition"),
                    7 => Caption.Get("UnitCanGoExpeditionHint_UnitInAnyTeam"),
                    _ => "",
                }, Helpers.Contains(unit.id))),
        ];
    }
}
