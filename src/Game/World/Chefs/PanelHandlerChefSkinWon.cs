using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>Shows the outfit that the player has just won. If it is the first one of a chef, the player also gets this chef.</summary>
public sealed partial class PanelHandlerChefSkinWon : PanelHandler
{
    public const string LastWonChefId = "LastWonChefId";

    /// <summary>The id of the outfit that the player gets in the tutorial.</summary>
    private const int TutorialSkinId = 1003;
    private const float SlideSeconds = 0.5f, OutOfSight = 1200;

    public ChefSkinConfig ChefSkinConfig = null!;
    public ChefTexts ChefTexts = null!;
    public LocalizationManager LocalizationManager = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_OutfitCollection = null!;
    public IntVariable SelectedSkinId = null!, ParticleCountToAnimate = null!;
    public ListVariable<Vector2> ParticleStartPositions = null!;
    public GameEvent RequestSetChefSkin = null!, RequestConfigsChefs = null!, OnButtonClickedSkinCollection = null!;
    public GameEvent PlayStarParticleAnimation = null!, ChefSkinWonPanelClosed = null!;
    public AudioClip NewOutfitWinSFX = null!;

    private ChefSkinConfig.SkinData skin = null!;
    private bool isRequestSentToDress;

    protected internal override bool IsBackButtonFunctional => false;

    private bool IsNewChef => skin.SkinId % 1000 == 1;

    public override void ShowPanel()
    {
        if (!ChefSkinConfig.Skins.TryGetValue(SelectedSkinId.Value, out var won))
        {
            ChefSkinWonPanelClosed.Raise();
            return;
        }
        skin = won;
        Game.Preferences.SetProtected(LastWonChefId, skin.ChefId);
        RequestConfigsChefs.Raise();
        character.Show(skin.ChefId, skin.SkinId);
        if (IsNewChef) DesignForNewChef();
        else DesignForNewOutfit();
        TakeOpeningPositions();
        Invoke(SetTriggerHappy, 0.2f);
        base.ShowPanel();
    }

    public void PlayOpeningAnimation() => NewSequence()
        .Insert(0, SlideIn(contentInfo_1)).Insert(0, SlideIn(contentInfo_2))
        .Insert(0.5, SlideIn(character))
        .Call(0.7, () => confetti.IsActive = true)
        .Insert(1, (IsNewChef ? continueButton : outfitButtons).FadeTo(1, SlideSeconds))
        .Call(1.5, () =>
        {
            continueButton.IsInteractable = true;
            SetButtonInteractable(true);
            if (!IsNewChef) PlayStarAnimation();
        });

    public void SetButtonInteractable(bool isInteractable) => dressButton.IsInteractable = collectButton.IsInteractable = isInteractable;

    public void DressButtonClicked() => Press(dressButton, () =>
    {
        SetButtonInteractable(false);
        (SelectedSkinId.Value, isRequestSentToDress) = (skin.SkinId, true);
        character.Animator!.SetTrigger("LookDownOkay");
        LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true);
        RequestSetChefSkin.Raise();
    });

    public void CollectButtonClicked() => Press(collectButton, () =>
    {
        HidePanel();
        if (skin.SkinId == TutorialSkinId) OnButtonClickedSkinCollection.Raise();
    });

    [Hears("ResponseSetChefSkin")]
    public void OnDressResponseReceived()
    {
        if (!isRequestSentToDress) return;
        isRequestSentToDress = false;
        LockStateController.Unlock(this, LockTypes.WebRequest);
        HidePanel();
        if (skin.SkinId == TutorialSkinId) PopupOpener.Open(ID_Popup_OutfitCollection);
    }

    protected override void OnPanelPostClose() => ChefSkinWonPanelClosed.Raise();

    private void DesignForNewChef()
    {
        (titleText.Value, textSkinName.Value) =
            (LocalizationManager.PopupSkinScreenSkinWonPanelNewChefUnlocked(), ChefTexts.ChefName(skin.ChefId));
        textChefInfo.Value = skin.ChefId switch
        {
            ChefSkinPlayer.Eagle => LocalizationManager.PopupSkinScreenSkinWonPanelInfoEagle(),
            ChefSkinPlayer.Monkey => LocalizationManager.PopupSkinScreenSkinWonPanelInfoMonkey(),
            _ => "",
        };
    }

    private void DesignForNewOutfit()
    {
        (titleText.Value, textSkinName.Value) =
            (LocalizationManager.PopupSkinScreenSkinWonPanelNewSkin(), ChefTexts.OutfitName(skin.SkinId));
        (textBoost.Value, textRewardInfo.Value) = ($"+{skin.BoostAmount.ToPercent()}", ChefTexts.Bonus(skin.ChefId));
        dressButton.Text = skin.SkinId == TutorialSkinId ? LocalizationManager.PopupGeneralOk() : LocalizationManager.PopupDress();
        stars.Show(skin.Star);
    }

    private void TakeOpeningPositions()
    {
        textChefInfo.IsActive = continueButton.IsActive = IsNewChef;
        outfitInfo.IsActive = outfitButtons.IsActive = !IsNewChef;
        backgroundImage.Color = IsNewChef ? PanelColor.Orange : PanelColor.Plum;
        SetButtonInteractable(false);
        continueButton.IsInteractable = confetti.IsActive = false;
        continueButton.Alpha = outfitButtons.Alpha = 0;
        foreach (var info in (SceneObject[])[contentInfo_1, contentInfo_2]) info.Position = info.Position with { X = -OutOfSight };
        character.Position = character.Position with { X = OutOfSight };
    }

    private void SetTriggerHappy()
    {
        character.Animator!.SetTrigger("Happy");
        AudioSourceHolder.PlaySFX(NewOutfitWinSFX);
    }

    private void PlayStarAnimation()
    {
        ParticleCountToAnimate.Value = skin.Star;
        ParticleStartPositions.SetValue([YUp.ToWorld(character.CanvasPosition - GameHost.CanvasSize / 2)]);
        if (skin.Star > 0) PlayStarParticleAnimation.Raise();
    }

    /// <summary>Plays the press of a button and then calls "then". Of two quick taps, only the first counts.</summary>
    private void Press(PushButton button, Action then)
    {
        button.CompleteTweens();
        button.ScaleTo(0.9f, 0.1f).Loop(2, LoopKind.Yoyo);
        Invoke(() =>
        {
            if (CurrentPanelStatus == PanelStatus.Visible && !isRequestSentToDress) then();
        }, 0.1f);
    }

    private static Tween SlideIn(SceneObject part) => part.MoveTo(part.Position with { X = 0 }, SlideSeconds).Ease(Ease.OutBack);
}
