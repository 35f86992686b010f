using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

public sealed partial class PanelHandlerRewardPending
{
    private const float LightDegreesASecond = 9, LeaveSeconds = 0.3f, PopSeconds = 0.35f, AllPopWithin = 0.55f, GrandScale = 1.45f;
    private const int GrandEnergy = 75;

    /// <summary>The pitches of the sounds with which rewards appear, as notes of a scale. Each sounds higher than the one before.</summary>
    private static readonly float[] Pitches = [1, 9 / 8f, 5 / 4f, 3 / 2f, 5 / 3f, 2];

    public AudioClip RewardFanfare = null!, RewardPop = null!, WinHuge = null!;
    public GrandPrizes GrandPrizes = null!;

    private readonly RayBackground sky = new() { Sun = Place.Center, IsOpaque = true };
    private readonly Picture glow = new() { Source = "Glow", Size = new(640, 640), Scale = new(2.2f), Dye = new(0xFFA43FD0) };
    private readonly SceneObject light = new() { Children = { new FaintRays() } };
    private readonly Title bannerText = new() { Name = "Banner", Position = new(0, -20), Size = new(450, 76), FontSize = 54, Arch = 20 };
    private readonly Picture imageBanner = new() { Source = "RewardBanner", Size = new(620, 175) };
    private readonly UIRewardBackground panelWithoutBackground = NewGrid("Rewards"), panelEarned = NewGrid("Earned");
    private readonly Particles confetti = Confetti.New();
    private readonly PrizeCelebration celebration = new() { IsActive = false };
    private readonly SceneObject completionHost = new() { RelativeSize = Vector2.One };
    private readonly Button backButtonClaim = new() { Name = "Claim", RelativeSize = Vector2.One };
    private readonly Text tapToContinueText = new()
    {
        Name = "TapHint", Position = new(0, 520), Size = new(560, 60), FontSize = 40, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    private readonly Text reasonsText = new()
    {
        Name = "Reasons", Size = new(580, 136), FontSize = 30, MaxLines = 4, Style = PanelColor.Night.TextStyle,
    };

    private Sequence? motion;

    protected override byte BackgroundImageMaxAlphaValue =>
        CurrentDisplayType == RewardDisplayType.WithArenaCompletionPopup ? (byte)160 : Darkest;
    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;
    protected internal override bool IsSilent => true;

    protected override SceneObject CreatePanel()
    {
        backButtonClaim.Clicked = RequestCollectReward;
        tapToContinueText.Value = LocalizationManager.PopupGeneralTapToCollect();
        imageBanner.Children.Add(bannerText);
        return new SceneObject
        {
            RelativeSize = Vector2.One,
            Children =
            {
                sky, glow, light, celebration, panelWithoutBackground, panelEarned, imageBanner, reasonsText, confetti, completionHost,
                tapToContinueText, backButtonClaim,
            },
        };
    }

    private static UIRewardBackground NewGrid(string name) => new() { Name = name, Size = new(600, 700), HaloSkin = "Yellow" };

    private void HideEverything()
    {
        motion?.Kill();
        tapToContinueText.KillTweens();
        sky.IsActive = CurrentDisplayType == RewardDisplayType.WithPopup;
        glow.IsActive = !sky.IsActive && CurrentDisplayType != RewardDisplayType.WithArenaCompletionPopup;
        light.IsActive = panelWithoutBackground.IsActive = imageBanner.IsActive = confetti.IsActive = tapToContinueText.IsActive = false;
        panelEarned.IsActive = reasonsText.IsActive = celebration.IsActive = false;
    }

    /// <summary>Shows the rewards. Those that the player had earned earlier are at the bottom, under a text that says for what.</summary>
    private void InstantiateRewards(RewardData rewards, RewardData earned, Trigger trigger)
    {
        int earnedCount = earned.ContainedRewards.Count, count = rewards.ContainedRewards.Count + earnedCount;
        var look = DesignConfigPendingRewards.SizeFor(count);
        var won = SumOf(IsWon);
        bool isGrand = GrandPrizes.Includes(won, GrandEnergy);
        float height = HeightOf(rewards), earnedHeight = HeightOf(earned), gap = earnedCount > 0 ? 160 : 0;
        float middle = (height + gap + earnedHeight) / 2;
        Fill(panelWithoutBackground, rewards, height / 2 - middle);
        if (earnedCount > 0) Fill(panelEarned, earned, middle - earnedHeight / 2);
        (light.IsActive, light.Scale) = (true, Vector2.Zero);
        AudioSourceHolder.PlaySFX(isGrand ? WinHuge : RewardFanfare);
        confetti.IsActive = CurrentDisplayType == RewardDisplayType.WithPopup
            && SumOf(static trigger => IsWon(trigger) && !LeftOvers.Contains(trigger)).ContainedRewards.Count > 0;
        celebration.IsActive = isGrand;
        if (isGrand) celebration.Play(won);
        motion = NewSequence().Insert(0, light.ScaleTo(isGrand ? 1.5f : 1, 0.5f).Ease(Ease.OutCubic));
        float scale = isGrand && count == 1 ? GrandScale : 1;
        PopRewardsIn(count, scale);
        middle *= scale;
        if (CurrentDisplayType != RewardDisplayType.WithPopup) return;
        PopulateRewardInfoTextsForPopup(trigger, height: middle + 130);
        (reasonsText.Align, reasonsText.Position) = earnedCount > 0
            ? (Place.Bottom, new(0, middle - earnedHeight - reasonsText.Size.Y / 2))
            : (Place.Center, new Vector2(0, Math.Min(middle + 130, 410)));

        float HeightOf(RewardData bundle) =>
            (bundle.ContainedRewards.Count + look.ColumnCount - 1) / look.ColumnCount * (look.CellSize.Y + look.CellSpacing.Y);

        void Fill(UIRewardBackground grid, RewardData bundle, float y)
        {
            (grid.ColumnCount, grid.CellSize, grid.CellSpacing) = look;
            (grid.IsActive, grid.Scale, grid.Position) = (true, Vector2.One, new(0, y));
            grid.SetRewards(bundle);
        }
    }

    /// <summary>Whether rewards with this trigger count as won. Those that the player has bought don't.</summary>
    private static bool IsWon(Trigger trigger) => trigger == Trigger.LevelUpReward || Triggers.AreCoinsWon((int)trigger);

    /// <summary>Sums up the rewards whose trigger is counted. The popup can show prizes and purchases of the same game together.</summary>
    private RewardData SumOf(Func<Trigger, bool> isCounted) => new(null, null, RewardRules.CombineRewards(
        PlayerPendingRewardsToBeCollected.List.Where(bundle => isCounted((Trigger?)bundle.RewardTrigger ?? Unnamed))
            .SelectMany(static bundle => bundle.ContainedRewards)));

    private void PopRewardsIn(int count, float scale)
    {
        int index = 0;
        var grids = new[] { panelWithoutBackground, panelEarned }.Where(static grid => grid.IsActive);
        foreach (var cell in grids.SelectMany(static grid => grid.RewardObjectParent.Children))
        {
            if (!cell.IsActive) continue;
            float at = 0.12f + index * Math.Min(0.13f, AllPopWithin / count), pitch = Pitches[index++ % Pitches.Length];
            cell.Scale = Vector2.Zero;
            motion!.Insert(at, cell.ScaleTo(scale, PopSeconds).Ease(Ease.OutBack));
            if (index <= Pitches.Length) motion.Call(at, () => AudioSourceHolder.PlaySFX(RewardPop, pitch: pitch));
        }
    }

    private void PopulateRewardInfoTextsForPopup(Trigger trigger, float height)
    {
        bannerText.Value = NameOf(trigger);
        imageBanner.Position = confetti.Position = YUp.Canvas(0, Math.Min(height, 520));
        (imageBanner.IsActive, imageBanner.Scale) = (true, Vector2.One);
        reasonsText.Value = ReasonsBeside(trigger);
        reasonsText.IsActive = reasonsText.Value.Length > 0;
    }

    private void ShowHint()
    {
        (tapToContinueText.IsActive, tapToContinueText.Scale) = (true, Vector2.Zero);
        tapToContinueText.ScaleTo(1, 0.5f).Ease(Ease.OutCirc);
        tapToContinueText.ScaleTo(1.05f, 0.7f).Delay(0.5f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo);
    }

    private void PlayLeaving()
    {
        motion?.Complete();
        tapToContinueText.KillTweens();
        tapToContinueText.IsActive = false;
        reasonsText.IsActive = false;
        motion = NewSequence()
            .Insert(0, panelWithoutBackground.ScaleTo(0, LeaveSeconds).Ease(Ease.InBack))
            .Insert(0, panelEarned.ScaleTo(0, LeaveSeconds).Ease(Ease.InBack))
            .Insert(0, imageBanner.ScaleTo(0, LeaveSeconds).Ease(Ease.InBack))
            .Insert(0, light.ScaleTo(0, LeaveSeconds).Ease(Ease.InQuad));
    }
}
