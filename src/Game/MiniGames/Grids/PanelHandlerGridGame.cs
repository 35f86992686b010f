using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// What the popups of the party grid, the arcade and the reward hunt share: prices, the wait for a prize, and the game's end.
/// </summary>
public abstract class PanelHandlerGridGame : PanelHandlerSteppingAside
{
    /// <summary>Longer than the popup takes to come back from a mini-game.</summary>
    private const float ResumeDelay = 0.9f;

    public LocalizationManager LocalizationManager = null!;
    public PartyGameAnalytics PartyGameAnalytics = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public StoreManager StoreManager = null!;
    public PopupOpener PopupOpener = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public StringVariable CompletedMiniGameId = null!, ID_Popup_MiniGameCompleted = null!;
    public GameEvent RequestPartyGameClaim = null!, RequestAdPartyGame = null!, RequestConfigPartyGame = null!;
    public AudioClip SparklePopSFX = null!;

    private bool hasChestReward, hasMiniGameReward;

    public bool IsOnCooldown => DisplayedConfigDictionary.Elements.GetValueOrDefault(CurrentConfig.ConfigId ?? "");

    protected abstract RouletteGameConfig CurrentConfig { get; }

    /// <summary>Also while it has stepped aside.</summary>
    protected bool IsOpen => CurrentPanelStatus == PanelStatus.Visible;

    /// <summary>The prize just won plays on a screen of its own, and the game goes on only after that.</summary>
    protected bool IsPrizeShownElsewhere => hasChestReward || hasMiniGameReward;

    /// <summary>The player has been told in this opening that the game is over.</summary>
    protected bool HasShownCompletion { get; set; }

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    public override void SetIsPopupDisplayedBefore() => DisplayedConfigDictionary.Mark(CurrentConfig.ConfigId);

    [Hears("RewardBatchEnded")]
    public void ObserveRewardsCollected()
    {
        if (!PendingRewardsStateMachine.IsIdle) return;
        bool wasAway = IsPrizeShownElsewhere;
        hasChestReward = hasMiniGameReward = false;
        if (IsOpen) Invoke(() => OnRewardsCollected(wasAway), wasAway ? ResumeDelay : 0);
    }

    protected static Text NewNextClaimText() => new() { Name = "NextClaim", FontSize = 28, Style = PanelColor.Night.TextStyle };

    /// <summary>
    /// The price stands where the video's button hasn't been: a tap that is meant for another free prize finds the time until then.
    /// </summary>
    protected static void Arrange(PriceButton button, Text nextClaim, int claimType)
    {
        (button.Position, button.Size) = (new(0, 562), new(320, 104));
        (nextClaim.Position, nextClaim.Size, nextClaim.MaxLines) = (new(0, 478), new(480, 40), 1);
        if (claimType == ClaimTypes.Free) return;
        float side = claimType == ClaimTypes.Video ? -128 : 128;
        (button.Position, button.Size) = (new(side, 506), new(248, 94));
        // Beside the button, and not on the legs of the grill.
        (nextClaim.Position, nextClaim.Size, nextClaim.MaxLines) = (new(MathF.CopySign(98, -side), 506), new(184, 96), 3);
    }

    protected static string TimeToNextClaim(PartyGameConfig config) =>
        TimeFormat.ToHMS(config.CountdownDataNextClaim.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true);

    protected abstract void OnRewardsCollected(bool wasAway);

    protected void NoteWhatWasWon()
    {
        var prize = CurrentConfig.Items[CurrentConfig.PickedItemIndex].Reward;
        (hasChestReward, hasMiniGameReward) = (prize.ContainsReward("chest"), prize.ContainsMiniGameReward);
    }

    /// <summary>
    /// The button stays away while there is no price to write on it. The price buys energy as in the shop, and a prize on top.
    /// </summary>
    protected void ShowPriceWhenKnown(PriceButton button, PlayerProduct product, Func<bool> isStillWanted)
    {
        button.IsActive = false;
        if (product.StoreProduct == null) return;
        StoreManager.GetStoreProductsDetails([product], () =>
        {
            if (!isStillWanted()) return;
            string energy = string.Concat(product.Goods.ContainedRewards
                .Select(static item => $" <size=32>+{item.Value.ToKMB()}<sprite name=\"Energy\">"));
            button.ShowPrice(product, energy);
            button.IsActive = true;
        });
    }

    protected void OpenCompletedPopup()
    {
        if (HasShownCompletion) return;
        (HasShownCompletion, CompletedMiniGameId.Value) = (true, PopupTypeID!.Value);
        PopupOpener.Open(ID_Popup_MiniGameCompleted);
    }
}
