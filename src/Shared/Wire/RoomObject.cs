namespace Vellmarch.Shared.Wire;

/// <summary>The room of a raid as its members see it.</summary>
public sealed class RoomObject
{
    public string roomUID = "";

    /// <summary>The players in the room.</summary>
    public Dictionary<string, RoomMember> member = [];

    /// <summary>The player who reads this, if they may enter, with the token that proves it.</summary>
    public Dictionary<string, RoomMember> wait = [];

    public string address = "";
    public int port;

    /// <summary>The reason for a refusal; empty without one.</summary>
    public string code = "";

    public string hostID = "";

    /// <summary>The members, in the order in which they entered.</summary>
    public List<string> sequence = [];

    public int questID;
    public int areaID;
    public bool start;
    public string description = "";
    public DateTime createdAt;
    public int continueNum;
    public Dictionary<string, int> usedUnits = [];
}

public sealed class RoomMember
{
    public string roomPass = "";
    public string roomKey = "";
}
