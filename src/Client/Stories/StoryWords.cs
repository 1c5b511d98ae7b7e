namespace Vellmarch.Client.Stories;

/// <summary>Shows the lines of a story, and who says them.</summary>
public abstract class StoryWords : Widget
{
    /// <summary>Whether the speaker stands at the right.</summary>
    public virtual bool SpeaksRight => false;

    /// <summary>Whether somebody listens to the speaker.</summary>
    public virtual bool HasListener => false;

    /// <summary>Whether the line is complete, but for its last character.</summary>
    public abstract bool IsWritten { get; }

    /// <summary>Whether a sign tells that a press shows the next line.</summary>
    public abstract bool ShowsMore { set; }

    /// <summary>The button of the page behind that the running press is meant for; null for none, and the press reads on.</summary>
    public virtual Button? Meant => null;

    /// <summary>Prepares for the people of a story.</summary>
    /// <param name="before">The story that was told before it, if they belong together.</param>
    public virtual void Cast(IEnumerable<EventNode> story, IEnumerable<EventNode> before)
    {
    }

    /// <param name="faceID">The speaker's face; below 0 for the one that is shown.</param>
    /// <param name="about">The name of a widget that the words are about.</param>
    public abstract void Say(string speaker, string message, int faceID, string about);

    /// <summary>Shows the whole line at once.</summary>
    public abstract void Finish();

    public abstract void ClearText();

    public abstract void Clear();

    /// <summary>Makes room between the speakers, or closes it again.</summary>
    public virtual void StepAside(bool isAside)
    {
    }

    public virtual void Shake(Vector2 way)
    {
    }
}
