using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Whom of the player's friends to ask along. A press looks at somebody, a second one or the gold button takes them along.</summary>
public sealed partial class SelectAllyPage : CloseUpPage
{
    public override string URL => "/selectally/";

    private void Look()
    {
        if (friends.Current is not { } friend)
            return;
        UnitObject unit = friend.Leader;
        portrait.ShowLeader(friend);
        (owner.Text, unitName.Text, unitTitle.Text) = (friend.Name, Caption.Get("Ally_with", unit.GetLocalName()), Caption.GetUnitTitle(unit.id));
        int[] skills = unit.Kind?.fixedSkill ?? [];
        for (int i = 0; i < Skills; i++)
        {
            bool has = i < skills.Length;
            skillIcons[i].SetShown(has);
            skillIcons[i].ShowGoods("skill", has ? skills[i] : 0);
            (skillNames[i].Text, skillTexts[i].Text) = has ? (Caption.Get($"Skill_{skills[i]}"), Caption.Get($"Skill_Info_{skills[i]}")) : ("", "");
        }
        ask.Enabled = friend.Rest == "";
    }
}
