namespace Vellmarch.Shared.Wire;

/// <summary>The room of a raid as its members know it.</summary>
public sealed class RoomObject
{
    public string roomUID = "";

    /// <summary>Who is in the room.</summary>
    public Dictionary<string, RoomMember> member = [];

    /// <summary>Who may come in, with the token that proves it.</summary>
    public Dictionary<string, RoomMember> wait = [];

    public string address = "";
    public int port;

    /// <summary>Why somebody may not come in; empty when all is well.</summary>
    public string code = "";

    public string hostID = "";

    /// <summary>The members in the order in which they came.</summary>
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
