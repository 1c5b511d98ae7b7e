namespace Vellmarch.Server.Rooms;

/// <summary>The connection to one member of a room. Neither call waits.</summary>
public interface IRoomLine
{
    void Push(string action, string message);

    void Close();
}
