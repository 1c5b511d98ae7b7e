namespace Vellmarch.Client.Lobby.Yard;

/// <summary>The button between the yard and the hall. It names the other one.</summary>
public sealed class SwitchGuildButton : EnamelButton
{
    public SwitchGuildButton() => (Name, Enamel, Width, IsHome, TakesBack) = ("other view", Enamel.Teal, 268, true, true);

    /// <summary>Whether the player is in the yard.</summary>
    public bool IsHome
    {
        get;
        set
        {
            field = value;
            (Caption, Icon) = value ? ("GoGuild", "ShieldCrown") : ("GoHome", "HomeVariant");
        }
    }
}
