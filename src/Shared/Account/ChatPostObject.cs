namespace Vellmarch.Shared.Account;

public sealed class ChatPostObject
{
    public string userID = "";
    public int titleID = -1;
    public string msg = "";
    public int room;
    public string name = "";
    public int lv;
    public AvatarObject? avatarInfo;
    public List<int> team = [];
    public string objectId = "";
    public string createdAt = "";
    public string updatedAt = "";
}
