namespace Vellmarch.Engine.Interface;

/// <summary>How the keys answer what lies before a <see cref="Blocker"/>, such as a question, while no arrow has led anywhere.</summary>
public enum Answering
{
    /// <summary>The usual answer has the focus, so Enter and Space give it.</summary>
    ByKeys,

    /// <summary>Only Enter gives the usual answer. Space may be pressed on and on.</summary>
    ByEnter,

    /// <summary>Like <see cref="ByEnter"/>, but without a pause: a key has called the question.</summary>
    ByEnterAtOnce,

    /// <summary>The player has to choose.</summary>
    AfterArrow,

    /// <summary>The keys mean something else.</summary>
    Never,
}
