namespace Vellmarch.Ui.Models.Avatars;

/// <summary>The head of a model.</summary>
public sealed class HeadSlot : AvatarSlot
{
    /// <summary>Whether the model keeps a face of its own.</summary>
    public bool DoNotModify { get; init; }

    public void SetColor(Color skin, Color eye, Color eyeWhite)
    {
        if (!DoNotModify)
            Paint(material => (material.Dye1, material.Dye2, material.Dye3) = (eye, eyeWhite, skin));
    }

    /// <summary>Chooses the face: a row of the sheet that holds all faces in all moods.</summary>
    public void SetFace(string face)
    {
        if (!DoNotModify)
            Shown?.Face = face;
    }
}
