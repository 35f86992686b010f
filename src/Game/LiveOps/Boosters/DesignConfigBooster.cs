using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

/// What a booster's popup shows: its emblem before a background, between two of the things that it is about.
public sealed class DesignConfigBooster : DesignConfig
{
    public required string BackgroundAddress { get; init; }
    public required string Emblem { get; init; }
    public required string LeftPicture { get; init; }

    /// Empty for the restaurant's dish.
    public required string RightPicture { get; init; }

    /// The looks of a booster's variants, by its Type.
    public Dictionary<int, (string Background, string Emblem)> Skins { get; } = [];

    public (string Background, string Emblem) GetCurrentSkin(int type) => Skins.GetValueOrDefault(type, (BackgroundAddress, Emblem));
}
