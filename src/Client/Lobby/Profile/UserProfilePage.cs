using System.Globalization;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>What others see of a player. One's own can be changed here, each thing where it stands.</summary>
public sealed partial class UserProfilePage : CloseUpPage
{
    public override string URL => "/userprofilepage/";

    public void Show(PlayerInfo player, UnitObject lent)
    {
        AvatarObject profile = player.Profile;
        bool isOwn = player.Relation == Relation.Self;
        scene.Show(profile);
        userIcon.ShowLeader(player with { Leader = new UnitObject { id = profile.gender == 1 ? 1000 : 0, exp = player.Leader.exp } });
        (userNameLabel.Text, userTitleLabel.Text, userIDLabel.Text) = (player.Name, player.Title is { Length: > 0 } title ? title : Caption.Get("None"), profile.publicID ?? "");
        knightsNameLabel.Text = player.Guild;
        introLabelInput.Value = profile.profileIntro is { Length: > 0 } intro ? intro : Caption.Get("SnsUserProfile_Intro_Default");
        introLabelInput.Touchable = isOwn;
        int[] amounts = [profile.unitsAmount, profile.titleAmount, profile.friendsAmount, profile.weaponsAmount];
        for (int i = 0; i < amounts.Length; i++)
            counts[i].Text = amounts[i].ToString("N0", CultureInfo.InvariantCulture);
        supportUnit.ShowFace(lent.id);
        (supportUnit.Level, supportUnit.Stars, supportUnit.Element) = (lent.GetLv(), lent.Kind?.rare ?? 1, lent.GetElement());
        supportName.Text = Caption.GetUnitName(lent.id);
        foreach (EnamelKey key in editModeObjectList)
            key.SetShown(isOwn);
        addFriendButton.SetShown(player.Relation is Relation.Stranger or Relation.Asks);
        talk.SetShown(player.Relation == Relation.Friend);
    }
}
