using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Shows units on cards, and what would become of their values.</summary>
public static class UnitPortraits
{
    /// <summary>Everything that a card can tell about somebody; null leaves an empty place.</summary>
    public static void Fill(this PortraitCard card, UnitObject? unit)
    {
        card.IsEmpty = unit is null;
        if (unit is null)
            return;
        card.ShowFace(unit.id);
        (card.UnitName, card.Level, card.Stars) = (ShortName(unit.GetLocalName(), card.Width - 18), unit.GetLv(), unit.Kind?.rare ?? 1);
        (card.Element, card.Family) = (unit.GetElement(), unit.Kind?.GetCluster() ?? 0);
    }

    /// <summary>Players write long names. On a card the first word stands for them, and dots for what is still too long.</summary>
    private static string ShortName(string name, float room)
    {
        if (Fits(name))
            return name;
        string word = name.Split(' ')[0];
        while (word.Length > 1 && !Fits(word + "..."))
            word = word[..^1];
        return Fits(name.Split(' ')[0]) ? name.Split(' ')[0] : word + "...";

        bool Fits(string text) => Engine.Interface.Drawing.Ui.Measure(text, Lettering.Button.At(Lettering.Small.Size)).X <= room;
    }
}
