namespace Vellmarch.Client.Tools;

/// <summary>A key of a tool, with what it does. The hint on the page does the same when it is pressed.</summary>
/// <param name="Letter">The name of the key; "" for keys without a hint.</param>
/// <param name="Caption">The caption of what it does.</param>
/// <param name="NeedsControl">Whether control has to be held as well.</param>
public sealed record Shortcut(Key Key, string Letter, string Caption, Action Do, bool NeedsControl = false);
