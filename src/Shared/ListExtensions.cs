namespace Vellmarch.Shared;

public static class ListExtensions
{
    /// <summary>The number at an index; 0 when the list is missing or too short.</summary>
    public static int At(this int[]? list, int place) => list is not null && place >= 0 && place < list.Length ? list[place] : 0;

    /// <summary>Puts a number into all places of another one.</summary>
    public static void Replace(this List<int> list, int former, int now)
    {
        for (int i = 0; i < list.Count; i++)
            list[i] = list[i] == former ? now : list[i];
    }

    public static bool Holds(this int[]? list, int value) => list is not null && Array.IndexOf(list, value) >= 0;
}
