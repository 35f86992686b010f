using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

public sealed partial class ChefController
{
    public readonly Animator ChefSkeletalAnimator = new();
    public readonly ChefView SkeletonAnimatorCurrentChef = new() { RelativeSize = Vector2.One };

    /// <summary>The bubble in which the chef asks for food. It is on his left, because one of the page's icons is above him.</summary>
    public readonly SceneObject PanelHungry = new()
    {
        Name = "PanelHungry", Size = new(84), Pivot = new(0.84f, 1), Anchor = new(0.08f, 0.06f), IsActive = false,
    };

    /// <summary>The chef himself, without the bubble in which he asks for food.</summary>
    public readonly SceneObject Figure = new() { RelativeSize = Vector2.One };

    protected override void Layout()
    {
        Object.Size = new(156, 221);
        SkeletonAnimatorCurrentChef.Components.Add(ChefSkeletalAnimator);
        Figure.Children.Add(SkeletonAnimatorCurrentChef);
        // The chef's arms reach over the spin button, which must stay easy to hit.
        Figure.Children.Add(new ClickableObject
        {
            Name = "Chef", RelativeSize = new(0.55f, 0.9f), Sound = "ButtonClick", Clicked = OnChefClicked,
        });
        PanelHungry.Children.Add(new Picture { Source = "ThoughtBubble", RelativeSize = Vector2.One });
        // The button that feeds him shows the same picture.
        PanelHungry.Children.Add(new Picture { Source = RewardPictures.Of("chef_food"), Size = new(44), Position = new(0, -8) });
        Object.Children.Add(Figure, PanelHungry);
    }
}
