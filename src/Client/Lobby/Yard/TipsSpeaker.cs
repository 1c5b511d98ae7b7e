using Vellmarch.Client.Lobby.Themes;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>A person who is always in the hall, and has lines of their own for it.</summary>
/// <param name="diagDatabase">The name of the file with these lines.</param>
/// <param name="layer">The parent of the name.</param>
public sealed class TipsSpeaker(string diagDatabase, Panel layer) : PopupSpeaker
{
    /// <summary>In the hall, somebody speaks about every ten seconds.</summary>
    protected override (float Shown, float Silent) Times => (6, 3);

    protected override string Dialog => "StaticData/TipsDialog/" + diagDatabase;

    protected override string Speaker => "";

    protected override void OnCreated() => layer.Children.Add(new NameTag(Caption.GetUnitName(UnitID), Object));
}
