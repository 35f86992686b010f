using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

/// <summary>What a booster's popup shows: its emblem before a background, between two of the things that it is about.</summary>
public sealed class DesignConfigBooster : DesignConfig
{
    public required string BackgroundAddress { get; init; }
    public required string Emblem { get; init; }
    public required string LeftPicture { get; init; }

    /// <summary>Empty for the restaurant's dish.</summary>
    public required string RightPicture { get; init; }

    /// <summary>The looks of a booster's variants, by its Type.</summary>
    public Dictionary<int, (string Background, string Emblem)> Skins { get; } = [];

    public (string Background, string Emblem) GetCurrentSkin(int type) => Skins.GetValueOrDefault(type, (BackgroundAddress, Emblem));
}
