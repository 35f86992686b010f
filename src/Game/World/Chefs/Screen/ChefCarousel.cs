using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.World;

/// <summary>The three chefs on the chefs' page. The chef in focus is large in the middle, the others are dark at his sides.</summary>
public sealed class ChefCarousel : SceneObject
{
    public const int Count = 3;

    private const float MoveSeconds = 0.5f, TintSeconds = 0.3f, SideScale = 5 / 7f;
    private static readonly SKColor GrayedOutColor = new(64, 64, 64);

    /// <summary>The places of the chef in focus, of the next chef, and of the one after that.</summary>
    private static readonly Vector2[] ChefLocations = [YUp.Canvas(0, 100), YUp.Canvas(200, 150), YUp.Canvas(-200, 150)];

    private readonly ChefView[] chefs = [ChefView.Animated(), ChefView.Animated(), ChefView.Animated()];

    public ChefCarousel()
    {
        foreach (var chef in chefs)
        {
            chef.Size = new(384, 480);
            Children.Add(chef);
        }
    }

    public ChefView this[int chefId] => chefs[chefId - 1];

    /// <summary>Moves the active chef to the middle and the others to his sides. If isInstant is true, they are there at once.</summary>
    public void MoveChefsToPlaces(int activeChef, bool isInstant)
    {
        this[activeChef].BringToFront();
        for (int i = 0; i < Count; i++)
        {
            var chef = chefs[(activeChef - 1 + i) % Count];
            chef.KillTweens();
            chef.MoveTo(ChefLocations[i], MoveSeconds).Ease(Ease.OutQuad);
            chef.ScaleTo(i == 0 ? 1 : SideScale, MoveSeconds).Ease(Ease.OutQuad);
            chef.TintTo(i == 0 ? SKColors.White : GrayedOutColor, TintSeconds);
            if (isInstant) chef.CompleteTweens();
        }
    }
}
