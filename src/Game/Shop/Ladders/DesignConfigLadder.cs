using System.Numerics;

namespace Bistro.Game.Shop;

/// <summary>The look of a ladder, in either of its popups. The hero is also the icon of its mission points.</summary>
public sealed class DesignConfigLadder : ABDesignConfig<DesignConfigLadder>
{
    public OfferLook Look = null!;
    public Vector2 StepSize;

    /// <summary>The places of the steps that are seen at once, in their order.</summary>
    public Vector2[] StepPositions = [];

    public bool EnableArrows = true;
}
