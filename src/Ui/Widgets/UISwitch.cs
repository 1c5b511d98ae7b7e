namespace Vellmarch.Ui.Widgets;

/// <summary>Lets the world's switches show, hide, open and close a button, by the name of its object or else by a key.</summary>
public sealed class UISwitch : Component
{
    public string key { get; set; } = "";

    protected override void OnCreated()
    {
        if (ClientData.GetMasterData() is not { homeButtonSwitch: not null } switches)
            return;
        ButtonSwitcher? state = switches.GetButtonSwitcher(Name) ?? switches.GetButtonSwitcher(key);
        this.SetShown(state?.visiable != false);
        if (state is not null)
            Object.Get<Button>().SetEnabled(state.active);
    }
}
