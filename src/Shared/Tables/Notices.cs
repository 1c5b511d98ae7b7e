namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/MarqueeInfo.txt: a line of scrolling text in the lobby.</summary>
public sealed class MarqueeInfo
{
    public string marquee { get; set; } = "";
    public TimePeriod? period { get; set; }

    public bool IsValid() => marquee != "" && period?.IsValid() == true;

    public bool IsInTime(DateTime now) => IsValid() && period!.IsInTime(now);
}

/// <summary>A row of StaticData/ActivityInfo.txt: a banner of the lobby.</summary>
public sealed class ActivityInfo
{
    public string content { get; set; } = "";
    public string bannerURL { get; set; } = "";

    /// <summary>The address of a page with details; empty for none.</summary>
    public string URL { get; set; } = "";

    /// <summary>Whether the player's id is added to the address.</summary>
    public bool AppendUID { get; set; }

    public TimePeriod? period { get; set; }

    public bool IsValid() => period?.IsValid() == true;

    public bool IsInTime(DateTime now) => period?.IsInTime(now) == true;
}
