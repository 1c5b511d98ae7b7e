using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>A unit beside a page, which can speak and reacts to a press.</summary>
public sealed class Portraits : Widget, IClicked
{
    private readonly Picture Face = new() { Name = "face", Fit = PictureFit.Inside };
    private readonly SpeechBubble panel = new() { Name = "speech", Width = 250, Align = new Vector2(0.5f, 0.5f) };

    private int speaker = -1;
    private readonly PressedVoice voice = new();

    public Portraits()
    {
        Touchable = true;
        Children.Add(Face);
        Children.Add(panel);
        Clear();
    }

    /// <summary>The position of the speech bubble, from the middle of the picture; it points back to it.</summary>
    public Vector2 SpeechPlace
    {
        set => (panel.Position, panel.SpeakerIsRight) = (value, value.X < 0);
    }

    /// <summary>Whether the bubble hangs from its position, so that long words reach further down and not up.</summary>
    public bool SpeechHangs
    {
        set => panel.Pivot = value ? Pivot.Top : Pivot.Center;
    }

    public float SpeechWidth
    {
        set => panel.Width = value;
    }

    /// <param name="unitID">The unit to show; a main unit shows the player's own figure, below 0 none.</param>
    /// <param name="player">The player to whom a main unit belongs; null for the player's own.</param>
    public void SetupPortraits(int unitID, AvatarObject? player = null)
    {
        Clear();
        if (unitID < 0)
            return;
        speaker = unitID;
        Face.Texture = player is null || !UnitDataObject.IsMyMainUnit(unitID) ? UnitPhoto.Of(unitID) : UnitPhoto.Of(player);
    }

    /// <param name="text">The text to speak; "" for none.</param>
    public void SetupCharacterGossip(string text)
    {
        panel.Text = text;
        panel.SetShown(text != "");
    }

    public void Clear()
    {
        (Face.Texture, speaker) = (null, -1);
        SetupCharacterGossip("");
    }

    void IClicked.OnClick()
    {
        if (speaker >= 0)
            voice.Speak(speaker);
    }

    protected override void Arrange() => Face?.Size = Size;
}
