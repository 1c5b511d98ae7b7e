using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Tools.Trials;

/// <summary>Stores a flag, and reads it and one that was never stored.</summary>
public sealed class UnitTestClientFlag : Component
{
    protected override void OnStarted()
    {
        ClientFlag.Set("test", 566);
        Log.Info($"test : {ClientFlag.Get("test")}");
        Log.Info($"test2 : {ClientFlag.Get("test2")}");
    }
}
