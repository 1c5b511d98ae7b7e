using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Deploy;

public sealed partial class SelectAllyPage
{
    private static readonly (string Name, int Unit, int Exp, string Seen, string Pause)[] Known =
    [
        ("Rosalind", 2028, 30000, "", ""), ("Old Bartholomew Quillfeather", 2042, 52000, "1 h ago", ""), ("Tamsin", 2018, 41000, "2 h ago", ""), ("Ferris", 2014, 38000, "3 h ago", ""),
        ("Wilhelmina", 2005, 26000, "Yesterday", ""), ("Pike", 2046, 24000, "Yesterday", ""), ("Isolde", 2033, 21000, "2 days ago", ""), ("Barnaby", 2010, 18000, "2 days ago", ""),
        ("Moth", 2022, 60000, "1 h ago", "Rests 3:12 h"), ("Gwen", 2030, 47000, "4 h ago", "Rests 6:40 h"), ("Hob", 2041, 12000, "5 days ago", ""), ("Nell", 2024, 9000, "9 days ago", ""),
    ];

    internal void ShowSample()
    {
        friends.Head.Order.Text = Caption.Get("Level");
        SwitchTab.SetDisableStartIdx(1);
        friends.Records =
        [
            .. Known.Select(static friend => new PlayerInfo(
                new AvatarObject { name = friend.Name, UID = friend.Name }, new UnitObject { id = friend.Unit, exp = friend.Exp }, Relation.Friend, friend.Seen, Rest: friend.Pause)),
        ];
        friends.Choose(friends.Records[1]);
    }
}
