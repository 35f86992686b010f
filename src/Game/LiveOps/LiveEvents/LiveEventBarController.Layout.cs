using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public sealed partial class LiveEventBarController
{
    private const float Width = 372, EventItemLoopDuration = 5;

    public GameObjectLocator LiveEventTarget = null!;

    private readonly Button bar = new()
    {
        Name = "LiveEventBar", Size = new(Width + 50, 64), IsActive = false, Scale = Vector2.Zero, Components = { new YieldsToSwipe() },
    };
    private readonly ProgressBar slider = new() { Size = new(Width, 50) };
    private readonly Panel contentEventBlast = new()
    {
        Name = "Blast", Color = ButtonColor.Gold, Size = new(Width + 14, 64), Radius = 30, EdgeDepth = 5,
    };
    private readonly SceneObject eventItemHolder = new() { Position = new(-Width / 2, -2) };
    private readonly Picture eventItemSprite = new() { Size = new(78) };
    private readonly Picture specialItemHalo = new() { Source = "Glow", Tint = PaletteColors.GoldLight, Size = new(220), IsActive = false };
    private readonly Title specialItemAmount = new()
    {
        Position = new(-Width / 2 + 20, -58), Size = new(170, 56), FontSize = 46, Alpha = 0,
    };
    private readonly Picture barShineAnimation = new()
    {
        Source = "Sparkle", Size = new(54), Position = new(-Width / 2 + 22, -24), Scale = Vector2.Zero,
    };
    private readonly Particles shineAnimation = new()
    {
        Sources = ["Sparkle"], PictureSize = new(18, 38), Speed = new(60, 220), Drag = 3, Lifetime = new(0.4f, 0.7f),
        SizeOverLife = static life => 1 - life, PlaysWhenShown = false,
    };

    /// <summary>Holds the prizes of the live event's milestones, below the number of new items.</summary>
    private readonly SceneObject milestoneHolder = new();
    private readonly List<MilestonePrize> milestonePool = [];

    private Tween? eventItemLoopSequence, resizing;

    protected override void Layout()
    {
        LiveEventTarget.ObjectHeld = eventItemSprite;
        bar.Clicked = OnButtonClickedLiveEventIconInfo;
        eventItemHolder.Children.Add(specialItemHalo, eventItemSprite);
        bar.Children.Add(contentEventBlast, slider, milestoneHolder, eventItemHolder, barShineAnimation, shineAnimation, specialItemAmount);
        Object.Children.Add(bar);
    }

    [Hears("LiveEventSpritesUpdated", Always = true)]
    public void ShowEventSprite()
    {
        if (isFilling) return;
        eventItemSprite.Source = LiveEventSpriteDataHolder.IconBig;
        slider.Color = LiveEventSpriteDataHolder.CurrentDesignConfigLiveEvent.Color;
    }

    private void ShowLiveEventBar()
    {
        resizing?.Kill();
        bar.IsActive = true;
        resizing = bar.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
        eventItemLoopSequence ??= eventItemHolder.NewSequence()
            .Insert(0, eventItemHolder.ScaleTo(new Vector2(0.9f, 1.1f), 0.2f).Ease(Ease.InQuad).Loop(2, LoopKind.Yoyo))
            .Insert(0.4, eventItemHolder.ScaleTo(new Vector2(1.1f, 0.9f), 0.2f).Ease(Ease.OutQuad).Loop(2, LoopKind.Yoyo))
            .Insert(0.8, barShineAnimation.ScaleTo(1, 0.4f).Loop(2, LoopKind.Yoyo))
            .LastAtLeast(EventItemLoopDuration)
            .Loop();
    }

    private void HideLiveEventBar(float seconds, Easing easing)
    {
        if (!bar.IsActive) return;
        resizing?.Kill();
        resizing = bar.ScaleTo(0, seconds).Ease(easing).OnComplete(() => bar.IsActive = false);
    }

    /// <summary>Places each prize that can still be won at the point where the live event's bar will reach it.</summary>
    private void SetMilestones()
    {
        var milestones = mission!.Milestones;
        while (milestonePool.Count < milestones.Count)
        {
            milestonePool.Add(new MilestonePrize());
            milestoneHolder.Children.Add(milestonePool[^1]);
        }
        contentEventBlast.IsActive = BoosterConfigEventBlast.IsAvailable;
        foreach (var (i, prize) in milestonePool.Index())
        {
            prize.IsActive = i >= lastMilestoneIndex && i < milestones.Count;
            if (!prize.IsActive) continue;
            bool isLast = i == milestones.Count - 1;
            // All prizes but the last stand above the bar's numbers.
            prize.Position = new((FillShaping.Ratio(milestones[i].PointGoal, mission.PointGoal) - 0.5f) * Width, isLast ? -4 : -56);
            prize.Show(milestones[i], BoosterConfigEventBlast.IsAvailable, isLast);
        }
    }

    private void ShowSpecialItemAmount()
    {
        specialItemAmount.KillTweens();
        specialItemAmount.Value = $"+{SpinEventItemAmount.Value}";
        specialItemAmount.Alpha = 1;
        specialItemHalo.IsActive = true;
        specialItemAmount.FadeTo(0, 1).Ease(Ease.InQuart);
        eventItemSprite.Bump(-0.3f, 0.6f);
        Invoke(() => specialItemHalo.IsActive = false, 0.5f);
    }

    private void Shine()
    {
        shineAnimation.Position = new((slider.Value - 0.5f) * Width, 0);
        shineAnimation.Emit(10);
    }

    /// <summary>The prize of a milestone, with a second one while the event blast runs.</summary>
    private sealed class MilestonePrize : SceneObject
    {
        private const float PopScale = 1.28f, BlastShift = 66, ScaleOnTheWay = 0.75f;

        private readonly WorldRewardHolder reward = new() { Size = new(66) }, worldRewardHolderEventBlast = new() { Size = new(66) };
        private readonly Picture plusIconEventBlast = new() { Source = "Plus", Size = new(26) };

        /// <summary>A mark on the lower edge of the live event's bar. When the bar reaches it, the player wins the prize above.</summary>
        private readonly Panel stud = new()
        {
            Color = ButtonColor.Gold, Size = new(18, 24), Radius = 7, EdgeDepth = 3, HasShadow = false, Position = new(0, 102),
        };

        public MilestonePrize() => Children.Add(stud, reward, worldRewardHolderEventBlast, plusIconEventBlast);

        public void Show(Milestone milestone, bool isBlastOn, bool isLast)
        {
            this.KillTweens();
            float scale = isLast ? 1 : ScaleOnTheWay;
            stud.IsActive = !isLast;
            Scale = new Vector2(scale);
            reward.SmallestFont = worldRewardHolderEventBlast.SmallestFont = 20 / scale;
            plusIconEventBlast.IsActive = worldRewardHolderEventBlast.IsActive =
                isBlastOn && milestone.BoostRewards.ContainedRewards.Count > 0;
            // The last pair of prizes has room only on its left, and the pairs before must not overlap it.
            float right = plusIconEventBlast.IsActive && !isLast ? BlastShift / 4 : 0;
            worldRewardHolderEventBlast.Position = new(right, 0);
            plusIconEventBlast.Position = new(right - BlastShift / 2, 0);
            reward.Position = new(plusIconEventBlast.IsActive ? right - BlastShift : 0, 0);
            Fill(reward, milestone.Rewards);
            if (plusIconEventBlast.IsActive) Fill(worldRewardHolderEventBlast, milestone.BoostRewards);
        }

        public void Pop(float seconds) =>
            this.ScaleTo(Scale * PopScale, seconds / 2).Ease(Ease.InOutQuad).Loop(2, LoopKind.Yoyo).OnComplete(() => IsActive = false);

        /// <summary>
        /// Shows a bundle's first reward. A chest or a booster explains itself when tapped; energy and the like leave the tap to the bar.
        /// </summary>
        private static void Fill(WorldRewardHolder holder, RewardData bundle)
        {
            var shown = LiveEventSpriteDataHolder.FirstOf(bundle);
            holder.SetRewards(shown);
            bool isExplained = shown.ContainedRewards is [{ Name: var reward }]
                && (reward is "chest" or "skin" || RewardRules.IsBooster(reward) || RewardRules.IsMiniGame(reward));
            holder.ToggleClickableComponentOfWorldRewardObjects(isExplained, () =>
            {
                if (shown.ContainedRewards is [{ Name: { } name and not ("chest" or "skin") } item])
                    UIRewardContentPanel.Of(holder.Game)?.OnRewardClicked(name, item.Value, holder, isOnWorld: true);
            });
        }
    }
}
