using System.Globalization;

namespace Vellmarch.Skin;

/// <summary>Numbers as players read them.</summary>
public static class Numbers
{
    /// <summary>With marks between the thousands: "12,400".</summary>
    public static string Written(long number) => number.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Minutes and seconds: "12:04".</summary>
    public static string Counted(int seconds) => string.Create(CultureInfo.InvariantCulture, $"{seconds / 60}:{seconds % 60:00}");
}
