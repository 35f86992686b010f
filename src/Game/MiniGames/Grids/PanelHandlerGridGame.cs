using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The base of the popups for the party game, the arcade and the reward hunt. It handles prices, prizes and the end of the game.
/// </summary>
public abstract class PanelHandlerGridGame : PanelHandlerSteppingAside
{
    /// <summary>The seconds between a prize that was shown on another screen, such as a chest, and the next step of the game.</summary>
    private const float ResumeDelay = 0.9f;

    /// <summary>How much energy a prize must have to be celebrated as a grand prize in these games.</summary>
    private const int GrandEnergy = 30;

    public LocalizationManager LocalizationManager = null!;
    public PartyGameAnalytics PartyGameAnalytics = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public StoreManager StoreManager = null!;
    public PopupOpener PopupOpener = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public StringVariable CompletedMiniGameId = null!, ID_Popup_MiniGameCompleted = null!;
    public GameEvent RequestPartyGameClaim = null!, RequestAdPartyGame = null!, RequestConfigPartyGame = null!;
    public GrandPrizes GrandPrizes = null!;
    public AudioClip SparklePopSFX = null!, WinHuge = null!;

    private bool hasChestReward, hasMiniGameReward;

    public bool IsOnCooldown => DisplayedConfigDictionary.Elements.GetValueOrDefault(CurrentConfig.ConfigId ?? "");

    protected abstract RouletteGameConfig CurrentConfig { get; }

    /// <summary>Whether the popup is open. Also true while a chest or a mini-game hides it for a moment.</summary>
    protected bool IsOpen => CurrentPanelStatus == PanelStatus.Visible;

    /// <summary>Whether the last prize is a chest or a mini-game, which has a screen of its own. The game goes on after that.</summary>
    protected bool IsPrizeShownElsewhere => hasChestReward || hasMiniGameReward;

    /// <summary>Whether the player has been told that the game is over, since the popup was opened.</summary>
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
    /// Places the button that claims a prize, and the text about the next free claim. The price is never where the video button was, so
    /// nobody buys by mistake.
    /// </summary>
    protected static void Arrange(PriceButton button, Text nextClaim, int claimType)
    {
        (button.Position, button.Size) = (new(0, 562), new(320, 104));
        (nextClaim.Position, nextClaim.Size, nextClaim.MaxLines) = (new(0, 478), new(480, 40), 1);
        if (claimType == ClaimTypes.Free) return;
        float side = claimType == ClaimTypes.Video ? -128 : 128;
        (button.Position, button.Size) = (new(side, 506), new(248, 94));
        // The text is beside the button, where the legs of the grill don't cover it.
        (nextClaim.Position, nextClaim.Size, nextClaim.MaxLines) = (new(MathF.CopySign(98, -side), 506), new(184, 96), 3);
    }

    protected static string TimeToNextClaim(PartyGameConfig config) =>
        TimeFormat.ToHMS(config.CountdownDataNextClaim.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true);

    protected abstract void OnRewardsCollected(bool wasAway);

    /// <summary>Celebrates a grand prize at this place of the screen, with a fanfare. For any other prize, only usualSound plays.</summary>
    protected void Greet(RewardData prize, PrizeCelebration celebration, Vector2 place, AudioClip usualSound)
    {
        bool isGrand = GrandPrizes.Includes(prize, GrandEnergy);
        AudioSourceHolder.PlaySFX(isGrand ? WinHuge : usualSound);
        if (!isGrand) return;
        celebration.Position = place;
        celebration.Play(prize);
    }

    protected void NoteWhatWasWon()
    {
        var prize = CurrentConfig.Items[CurrentConfig.PickedItemIndex].Reward;
        (hasChestReward, hasMiniGameReward) = (prize.ContainsReward("chest"), prize.ContainsMiniGameReward);
    }

    /// <summary>Shows the button that buys a prize when the store has told the price, unless isStillWanted returns false by then.</summary>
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
