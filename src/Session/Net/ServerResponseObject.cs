namespace Vellmarch.Session.Net;

/// <summary>The outcome of one call to the server. The caller creates it, the call fills it.</summary>
public class ServerResponseObject
{
    /// <summary>The reply's text, mostly JSON, or an error word that is also the key of a caption.</summary>
    public string Result = "";

    /// <summary>True until a good reply has come.</summary>
    public bool IsFailed = true;

    /// <summary>The outer reply, when the server refused or could not be understood.</summary>
    public ServerUtil.RESTResponse? Status;

    /// <summary>Whether the server could not be reached.</summary>
    public bool IsDisconnect;

    public void Init()
    {
        Result = "";
        IsFailed = true;
        Status = null;
        IsDisconnect = false;
    }

    /// <summary>Reads the record in a good reply while the game goes on. Called by another thread.</summary>
    internal virtual void ReadAhead()
    {
    }

    /// <summary>Copies the failure of another call.</summary>
    internal void FailLike(ServerResponseObject other)
    {
        IsFailed = true;
        IsDisconnect = other.IsDisconnect;
        Result = other.Result;
    }

    internal void Fail(string word, ServerUtil.RESTResponse? status = null)
    {
        IsFailed = true;
        Result = word;
        Status = status;
    }
}
