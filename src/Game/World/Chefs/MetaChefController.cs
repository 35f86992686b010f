using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>The chef of another player, in the restaurant that the player visits.</summary>
public sealed class MetaChefController : Component
{
    public IntVariable VisitPlayerChefId = null!, VisitPlayerChefSkin = null!;

    private readonly ChefView currentSkeletonAnimator = new() { RelativeSize = Vector2.One };

    public void SetCurrentChefData() => currentSkeletonAnimator.Show(VisitPlayerChefId.Value, VisitPlayerChefSkin.Value);

    protected override void Layout()
    {
        if (Object.Size == default) Object.Size = new(200, 250);
        Object.Children.Add(currentSkeletonAnimator);
    }
}
