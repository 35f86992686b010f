using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>A box that shows one reward, such as an outfit, or a plus while it is empty.</summary>
public sealed class PersonalizedOfferCellObject : FlatButton
{
    private readonly Panel frame = new() { Color = PanelColor.Night, RelativeSize = Vector2.One, Radius = 26, EdgeDepth = 6 };
    private readonly Title plus = new() { Value = "+", Position = new(0, -6), Size = new(130), FontSize = 120 };
    private readonly UIRewardBackground reward = new() { Size = new(130, 150), CellSize = new(124) };
    private readonly SkinCellObject skin = new() { Object = { Scale = new(0.88f) } };
    private readonly Picture tick = new() { Source = "Check", Anchor = Place.TopRight, Position = new(-18, 16), Size = new(60) };

    public PersonalizedOfferCellObject()
    {
        Size = new(168, 220);
        // The button is on top, because the outfit's card takes taps, too.
        Children.Add(frame, plus, reward, skin, tick, new FlatButton { RelativeSize = Vector2.One, Clicked = () => Clicked?.Invoke() });
    }

    public bool IsMarked
    {
        set
        {
            tick.IsActive = value;
            frame.Color = value ? ButtonColor.Gold : PanelColor.Night;
            Scale = new(value ? 1.06f : 1);
            if (value) tick.Bump(0.6f, 0.4f);
        }
    }

    public void SetInitialState() => (plus.IsActive, reward.IsActive, skin.Object.IsActive, IsMarked) = (true, false, false, false);

    public void SetReward(RewardDataObject item, ChefSkinConfig outfits)
    {
        bool isSkin = item.Name == "skin";
        plus.IsActive = false;
        reward.IsActive = !isSkin;
        skin.Object.IsActive = isSkin;
        IsMarked = false;
        if (isSkin) skin.SetCellAsReward(outfits.Skins[(int)item.Value]);
        else reward.SetRewards(new(null, 0, [item]));
    }
}
