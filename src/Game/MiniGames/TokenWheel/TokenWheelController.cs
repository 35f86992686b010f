using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The scene of the token wheel. Each press of the button asks the server for a spin, and the wheel stops where the server has decided.
/// </summary>
public sealed partial class TokenWheelController : MiniGameScene
{
    internal const string Token = "wheel_token";
    private const int TotalIndex = 12;

    /// <summary>
    /// The seconds for each part of a spin: the wheel gets faster, slows down, and moves the last degrees. It is short because some players
    /// have thirty tokens to use.
    /// </summary>
    private const float StartDuration = 0.35f, EndDuration = 1.45f, LastDuration = 0.4f, FakeDuration = 0.3f;
    private const float StartDegree = 360, EndDegree = -360, SettleDegree = 5;

    public TokenWheelConfig TokenWheelConfig = null!;
    public DesignConfigTokenWheel DesignConfigTokenWheel = null!;
    public TokenWheelAudioManager TokenWheelAudioManager = null!;
    public TokenWheelAnalytics TokenWheelAnalytics = null!;
    public LocalizationManager LocalizationManager = null!;
    public ContentStore ContentStore = null!;
    public IntVariable PlayerWheelToken = null!;
    public BoolVariable IsWheelSpinning = null!;
    public GameObjectLocator WheelTokenTarget = null!;
    public GameEvent TokenWheelSceneInitializeCompleted = null!, TokenWheelSetLevelText = null!;
    public GameEvent RequestTokenWheelConfig = null!, RequestTokenWheelSpin = null!;
    public GameEvent TokenWheelSetButtonsClickable = null!, TokenWheelSetButtonsNotClickable = null!;
    public GameEvent TokenWheelSetCloseButtonClickable = null!, TokenWheelSetCloseButtonNotClickable = null!;
    public GameEvent OutOfWheelTokens = null!, OnButtonClickedCloseTokenWheel = null!;

    private bool isSetUp;
    private int rewardId;
    private long tokensShown, tokensOnMissionBar;

    public int IndexToBeClaimed { get; set; }

    private RewardData RewardData => TokenWheelConfig.CurrentRewards;

    public bool EventActive() => TokenWheelConfig is { IsAvailable: true, IsEventActive: true };

    public void SetAssets()
    {
        var design = DesignConfigTokenWheel;
        bool hasJackpot = TokenWheelConfig.HasJackpot;
        (string Address, Action<string> Set)[] sprites =
        [
            (design.Background, source => backgroundSpriteRenderer.Source = source),
            (design.Foreground, source => foregroundSpriteRenderer.Source = source),
            (design.ForegroundTokenHolder, source => foregroundTokenHolderSpriteRenderer.Source = source),
            (design.Halo, source => haloSpriteRenderer.Source = source),
            (hasJackpot ? design.WheelFrameJackpot : design.WheelFrame, source => wheel.Frame.Source = source),
            (hasJackpot ? design.WheelFrameInsideBlurJackpot : design.WheelFrameInsideBlur, source => wheel.SetPictures("", source)),
        ];
        int missing = sprites.Length;
        foreach (var (address, set) in sprites)
        {
            ContentStore.LoadAssetAsync(address, source =>
            {
                if (IsDestroyed) return;
                set(source);
                if (--missing == 0) TokenWheelSceneInitializeCompleted.Raise();
            });
        }
    }

    [Hears("TokenWheelSceneInitializeCompleted")]
    public void SetAndShowTokenWheel()
    {
        if (isSetUp) return;
        isSetUp = true;
        GiveButtonsBack();
        ShowTokens(PlayerWheelToken.Value);
        timer.Countdown = TokenWheelConfig.CountdownData;
        (RewardData.Id, RewardData.ContainedRewards) = ($"{rewardId}", []);
        inventory.SetRewardData(RewardData);
        SetUpWheel();
        Invoke(SetRewardsInitial, 1);
        TokenWheelAnalytics.TokenWheelStarted();
    }

    /// <summary>Shows the wheel with its prizes again, when the server has sent it anew after a failed spin.</summary>
    [Hears("ResponseTokenWheelConfig")]
    public void ShowWheelAnew()
    {
        if (!isSetUp || IsWheelSpinning.Value || !EventActive()) return;
        SetUpWheel();
        SetRewardsInitial();
    }

    /// <summary>Shows the rewards on the wheel. If there is no event, the wheel stays empty and can't be used.</summary>
    public void SetRewardsInitial()
    {
        if (EventActive()) SetCurrentRewards(isInitial: true);
    }

    public void SpinButtonClicked()
    {
        TokenWheelSetButtonsNotClickable.Raise();
        TokenWheelSetCloseButtonNotClickable.Raise();
        if (!EventActive()) TokenWheelSetCloseButtonClickable.Raise();
        else if (PlayerWheelToken.Value <= 0)
        {
            OutOfWheelTokens.Raise();
            GiveButtonsBack();
        }
        else
        {
            TokenWheelConfig.SpinLevel = TokenWheelConfig.CurrentLevel;
            // While the wheel is fast, one sees the slice of the jackpot glow, too. Once it is won, that would be an empty promise.
            bool isJackpotWon = Array.Exists(wheelSlices, slice => slice.IsJackpot && TokenWheelConfig.ClaimedIndexes.ElementAtOrDefault(slice.Index));
            wheel.BlurredLayers = isJackpotWon ? "golden" : "";
            RequestTokenWheelSpin.Raise();
        }
    }

    /// <summary>Starts the spin when the server has answered. Won tokens are only added to the counter when they fly there.</summary>
    [Hears("ResponseTokenWheelSpin")]
    public void SpinResponse()
    {
        var config = TokenWheelConfig;
        if (!config.IsClaimSuccess)
        {
            GiveButtonsBack();
            RequestTokenWheelConfig.Raise();
            return;
        }
        IndexToBeClaimed = config.ItemIndexToBeClaimed;
        tokensOnMissionBar = config.HasSpinCompletedMission && progressBar.CurrentRewardName == Token ? progressBar.CurrentRewardValue : 0;
        ShowTokens(PlayerWheelToken.Value - tokensOnMissionBar - (config.ClaimedReward == Token ? config.ClaimedRewardAmount : 0));
        PlaySpinAnimation();
    }

    /// <summary>Ends a spin: the player can spin again. If the event has ended meanwhile, the screen of the token wheel closes.</summary>
    [Hears("TokenWheelConditionSetAfterProgressBarUpdate")]
    public void SetAfterProgressBarUpdate()
    {
        BecomeIdle();
        TokenWheelSetLevelText.Raise();
        TokenWheelAnalytics.TokenWheelStep();
        if (!EventActive())
        {
            OnButtonClickedCloseTokenWheel.Raise();
            return;
        }
        GiveButtonsBack();
        PlayShineAnimations();
    }

    [Hears("TokenWheelMissionAnimationCompleted")]
    public void CountMissionTokens()
    {
        tokensOnMissionBar = 0;
        SetTokenCountTextWithParticle();
    }

    public void SetTokenCountTextWithParticle()
    {
        tokenCountParticle.Restart();
        ShowTokens(PlayerWheelToken.Value - tokensOnMissionBar);
    }

    /// <summary>Closes the token wheel if its event has ended, but not during a spin or while a popup is open.</summary>
    [Hears("CountdownTimerTicked")]
    public void CheckEventCondition()
    {
        if (EventActive() || IsWheelSpinning.Value || LockStateController.IsUIBlockingWorldObjects.Value) return;
        TokenWheelSetButtonsNotClickable.Raise();
        OnButtonClickedCloseTokenWheel.Raise();
    }

    public void ShowOfferPopup()
    {
        if (EventActive() && !IsWheelSpinning.Value) OutOfWheelTokens.Raise();
    }

    public void RewardClicked(SceneObject view, string rewardName, long value)
    {
        if (!IsWheelSpinning.Value) UIRewardContentPanel.Of(Game)?.OnRewardClicked(rewardName, value, view, isOnWorld: true);
    }

    /// <summary>Turns the wheel to the slice IndexToBeClaimed without asking the server. Only developers use this.</summary>
    public void TestSpin() => PlaySpinAnimation();

    /// <summary>Puts random prizes on the wheel. Only developers use this.</summary>
    public void SetRewardsAndPlayAnimation()
    {
        var random = Game.Random;
        foreach (var slice in wheelSlices)
        {
            bool isEnergy = random.Next(2) == 0;
            ShowPrize(slice.RewardHolder, isEnergy ? new("energy", random.Next(5, 30)) : new("coin", random.Next(10, 100) * 10_000));
        }
        PlayRewardSetAnimation(isInitial: true);
    }

    protected override void Start()
    {
        Hear(TokenWheelSetButtonsClickable, () => SetButtons(areClickable: true));
        Hear(TokenWheelSetButtonsNotClickable, () => SetButtons(areClickable: false));
        WheelTokenTarget.TakeOver(tokenIcon);
        chef.Show(MonkeyInHisOwnClothes);
        haloSpriteRenderer.RotateTo(360, 40).Loop();
        SetAssets();
    }

    /// <summary>Updates the number of tokens between spins, because the player may have bought some.</summary>
    protected override void Update()
    {
        if (isSetUp && !IsWheelSpinning.Value && tokensShown != PlayerWheelToken.Value) ShowTokens(PlayerWheelToken.Value);
    }

    protected override void OnDestroy()
    {
        IsWheelSpinning.Value = false;
        WheelTokenTarget.GiveBack(tokenIcon);
        base.OnDestroy();
    }

    /// <summary>Prepares the token wheel when its pictures are loaded. The player can't spin until the prizes are shown too.</summary>
    private void SetUpWheel()
    {
        IsWheelSpinning.Value = true;
        TokenWheelSetLevelText.Raise();
        SetUpBar();
        SetSliceSprites();
    }

    private void SetUpBar()
    {
        bool hasJackpot = TokenWheelConfig.HasJackpot;
        (jackpotArea.Object.IsActive, progressBar.Object.IsActive) = (hasJackpot, !hasJackpot);
        if (hasJackpot)
        {
            jackpotArea.SetActiveTokenCount(TokenWheelConfig.JackpotPoints, TokenWheelConfig.CurrentJackpotLevel.PointGoal);
            jackpotArea.PlaceTokens();
        }
        else progressBar.InitialProgressBarUpdate();
    }

    private void SetSliceSprites()
    {
        foreach (var slice in wheelSlices) slice.SetSliceSprite(TokenWheelConfig);
    }

    private void SetCurrentRewards(bool isInitial)
    {
        var config = TokenWheelConfig;
        var items = config.Levels.First(level => level.Level == config.CurrentLevel).Items;
        foreach (var (item, isClaimed) in items.Zip(config.ClaimedIndexes)) item.IsClaimed = isClaimed;
        foreach (var (slice, item) in wheelSlices.Zip(items))
        {
            var prize = item.Reward.FirstOrDefault() ?? (item.IsJackpot ? config.CurrentJackpotLevel.Reward : null);
            if (prize == null) Log.Write("Empty item isn't jackpot", "TokenWheel");
            ShowPrize(slice.RewardHolder, prize);
            slice.RewardHolder.IsActive = false;
        }
        if (isInitial && config.HasJackpot)
        {
            jackpotRewardArea.IsActive = true;
            ShowPrize(jackpotRewardHolder, config.CurrentJackpotLevel.Reward);
        }
        PlayRewardSetAnimation(isInitial);
    }

    private void ShowPrize(WorldRewardHolder view, RewardDataObject? prize)
    {
        view.SkinTier = 3;
        view.SetRewards(Bundles.Of(null, prize));
        if (prize != null) view.ToggleClickableComponentOfWorldRewardObjects(true, () => RewardClicked(view, prize.Name!, prize.Value));
    }

    private void PlayRewardSetAnimation(bool isInitial)
    {
        LockStateController.Lock(this, LockTypes.Animation);
        var sequence = NewSequence().AppendCall(() => TokenWheelAudioManager.PlayItemStartSfx());
        foreach (var slice in wheelSlices)
            sequence.AppendCall(() => slice.SetUpReward(isInitial, TokenWheelConfig)).Append(slice.ShowReward(0.05f));
        if (isInitial) sequence.AppendCall(BecomeIdle);
        sequence.AppendCall(PlayShineAnimations);
    }

    /// <summary>Turns the wheel to the slice that the server has chosen, then shows the prize.</summary>
    private void PlaySpinAnimation()
    {
        if (IsWheelSpinning.Value) return;
        LockStateController.Lock(this, LockTypes.Animation);
        IsWheelSpinning.Value = true;
        foreach (var slice in wheelSlices) slice.CloseShineAnimations();
        MoveToken();
        TokenWheelAudioManager.PlayWheelSpinSfx();

        float lastDegree = (float)IndexToBeClaimed / TotalIndex * 360 - SettleDegree, start = YUp.Angle(wheel.Disc.Rotation) % 360;
        NewSequence()
            .Append(Turn(start > 0 ? start - 360 : start, StartDegree, StartDuration).Ease(Ease.InQuad))
            .Append(Turn(0, lastDegree - EndDegree, EndDuration + LastDuration).Ease(Ease.OutQuad))
            .Append(Turn(lastDegree, lastDegree + SettleDegree, FakeDuration).Ease(Ease.OutQuad))
            .AppendCall(TokenWheelConfig.IsClaimJackpot ? HandleRewardAnimationJackpot : HandleRewardAnimation)
            .Insert(StartDuration, lightSpriteRenderer.FadeTo(1, LastDuration))
            .Insert(StartDuration + EndDuration, lightSpriteRenderer.FadeTo(0, LastDuration));

        Tween Turn(float from, float to, float seconds) => wheel.TurnBetween(YUp.Angle(from), YUp.Angle(to), seconds);
    }

    /// <summary>Flies a token from the counter into the middle of the wheel, or towards the jackpot if there is one.</summary>
    private void MoveToken()
    {
        bool hasJackpot = TokenWheelConfig.HasJackpot;
        (tokenObject.IsActive, tokenObject.Position, tokenObject.Scale) = (true, TokenCountPosition, new Vector2(hasJackpot ? 1.5f : 1));
        if (hasJackpot) tokenObject.MoveAlong(TokenPathJackpot, 0.4f).Ease(Ease.InQuad).OnComplete(() => tokenObject.IsActive = false);
        else tokenObject.MoveAlong(TokenPath, 0.25f).Ease(Ease.InQuad).OnComplete(tokenExplosionParticle.Restart);
    }

    private void BecomeIdle()
    {
        IsWheelSpinning.Value = false;
        LockStateController.Unlock(this);
    }

    private void PlayShineAnimations()
    {
        foreach (var slice in wheelSlices) slice.PlayShineAnimation();
    }

    private void GiveButtonsBack()
    {
        TokenWheelSetCloseButtonClickable.Raise();
        TokenWheelSetButtonsClickable.Raise();
    }

    private void SetButtons(bool areClickable)
    {
        moreTokensButton.IsInteractable = areClickable;
        inventory.UpdateOutsideLock(!areClickable);
    }

    private void ShowTokens(long count) => (tokensShown, tokenCountText.Value) = (count, $"{count}");
}
