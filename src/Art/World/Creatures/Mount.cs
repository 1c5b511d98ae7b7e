namespace Vellmarch.Art.World.Creatures;

/// <summary>Animals that carry somebody, mostly where they want to go themselves.</summary>
public enum Mount
{
    GreyPony, BlackRam, WhiteHorse, MarshHog, Bustard, ShaggyPony,
}
