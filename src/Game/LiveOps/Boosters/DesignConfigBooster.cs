using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

/// <summary>The pictures of a booster's popup: the emblem on a background, between two things that the booster changes.</summary>
public sealed class DesignConfigBooster : DesignConfig
{
    public required string BackgroundAddress { get; init; }
    public required string Emblem { get; init; }
    public required string LeftPicture { get; init; }

    /// <summary>The picture on the right side of the booster's popup. If it is empty, the restaurant's dish is shown there.</summary>
    public required string RightPicture { get; init; }

    /// <summary>The looks of a booster's variants, by its Type.</summary>
    public Dictionary<int, (string Background, string Emblem)> Skins { get; } = [];

    public (string Background, string Emblem) GetCurrentSkin(int type) => Skins.GetValueOrDefault(type, (BackgroundAddress, Emblem));
}
