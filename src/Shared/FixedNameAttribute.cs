namespace Vellmarch;

/// <summary>Marks a fixed name that has no caller in the program at the moment, but stays for those that know it.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class FixedNameAttribute : Attribute;
