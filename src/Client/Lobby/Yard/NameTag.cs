using Vellmarch.Engine.World;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>The name below somebody in the hall.</summary>
public sealed class NameTag : Label
{
    public NameTag(string name, SceneObject bearer)
    {
        (Name, Text, ReadsMarks, Style) = ("name", name, false, Lettering.Label.In(Palette.Paper).Outlined());
        Parts.Add(new WorldAnchor { Target = bearer, Aside = new Vector2(0, -16) });
    }
}
