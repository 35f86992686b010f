using System.Numerics;

namespace Bistro.Game.Shop;

/// <summary>The look of a ladder's popup. Its main picture is also the icon of the ladder's mission points.</summary>
public sealed class DesignConfigLadder : ABDesignConfig<DesignConfigLadder>
{
    public OfferLook Look = null!;
    public Vector2 StepSize;

    /// <summary>The places of the ladder's steps that can be seen at the same time, in their order.</summary>
    public Vector2[] StepPositions = [];

    public bool EnableArrows = true;
}
