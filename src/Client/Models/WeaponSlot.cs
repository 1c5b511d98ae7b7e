using Vellmarch.Engine;

namespace Vellmarch.Client.Models;

/// <summary>Where a weapon is held.</summary>
public sealed class WeaponSlot : Component;
