using Vellmarch.Engine;

namespace Vellmarch.Client.Models;

/// <summary>A unit that is only looked at; it remembers who it is.</summary>
public sealed class FakeUnit : Component
{
    public int UnitID { get; set; } = -1;
}
