using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>One invitation mission: its number, its prize, and whether it is earned.</summary>
public sealed class InviteMissionSlot : SceneObject
{
    private const float VeilAlpha = 128 / 255f, TickSeconds = 0.25f;

    private readonly Panel plate = new() { RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 8, HasShadow = false };
    private readonly Picture glow = new() { Name = "MissionGlow", Source = "social/SlotGlow", Size = new(156, 212) };
    private readonly UIRewardBackground rewards = new() { Position = new(0, 14), Size = new(100), CellSize = new(60), RewardScale = 1.3f };
    private readonly Panel veil =
        new() { Color = PanelColor.White, RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 8, HasShadow = false };
    private readonly Picture tick = new() { Name = "MissionTick", Source = "Check", Position = new(0, 8), Size = new(88) };

    public InviteMissionSlot(int number)
    {
        Size = new Vector2(104, 160);
        rewards.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        Children.Add(
            glow, plate,
            new Picture { Source = "MenuFriends", Position = new(-17, -52), Size = new(44) },
            new Title { Value = $"{number}", Position = new(23, -52), Size = new(36, 44), FontSize = 32 },
            rewards, veil, tick);
    }

    public void Show(RewardData prize, bool isCompleted)
    {
        rewards.SetRewards(prize);
        (plate.Color, glow.IsActive) = (PanelColor.Plum, false);
        veil.IsActive = isCompleted;
        veil.Alpha = VeilAlpha;
        tick.IsActive = isCompleted;
        tick.Scale = Vector2.One;
    }

    /// <summary>Highlights the mission, because its prize is earned and not yet claimed.</summary>
    public void Glow() => (plate.Color, glow.IsActive) = (PanelColor.Orange, true);

    public void Tick()
    {
        veil.IsActive = true;
        veil.Alpha = 0;
        tick.IsActive = true;
        tick.Scale = Vector2.Zero;
        veil.FadeTo(VeilAlpha, TickSeconds);
        tick.ScaleTo(1, TickSeconds).Ease(Ease.OutBack);
        this.PlaySound("StarLit");
    }
}
