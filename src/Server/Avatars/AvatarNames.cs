namespace Vellmarch.Server.Avatars;

/// <summary>What players may call themselves.</summary>
public static class AvatarNames
{
    private const int Longest = 6;

    public static string Check(string name)
    {
        Refusal.Unless(!string.IsNullOrWhiteSpace(name), "error_AvatarName_empty");
        Refusal.Unless(name.Length <= Longest && !name.Any(char.IsControl), "error_AvatarName_Limit");
        return name;
    }
}
