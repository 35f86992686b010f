using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;
using static Bistro.Game.Tutorial.Steps;

namespace Bistro.Game.Tutorial;

/// <summary>The steps of the lessons. The long ones about album and outfits are shown only when a developer asks for them.</summary>
public sealed partial class TutorialQueue
{
    private const int FirstOutfit = 1003;
    private const string CardCollectionIcon = "CardCollection", CollectibleSkinsIcon = "CollectibleSkins";

    public FloatingIcons FloatingIcons = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public GameObjectLocator GameObjectLocatorChefScreen = null!;
    public GameEvent ChangeScreenToCollectibleSkins = null!;

    private PanelHandlerCardCollection Album => IDToInstantiatorDictionary.Get<PanelHandlerCardCollection>();
    private PanelHandlerChefSkinSelect ChefScreen => GameObjectLocatorChefScreen.ObjectHeld!.Get<PanelHandlerChefSkinSelect>()!;
    private SkinCellObject? OwnedFirstOutfit => ChefScreen.GetCellWithSkinId(FirstOutfit) is { IsUnlocked: true } cell ? cell : null;

    public void WalkThroughCards() => Run(Tutorials.CollectibleCards,
        Tutorial.Tap("open_album", text: 29, SetFloatingIconTargetCollectibleCards, () =>
        {
            ResetJokerCardStatus();
            LockCardPanelForDelay();
            Album.ShowPanel();
        }),
        Tutorial.Tap("open_deck", text: 30, RepositionPointerTargetToFirstDeck, OpenFirstDeck) with
        {
            StartsWhen = () => !Album.IsOpening,
        });

    public void WalkThroughOutfits() => Run(Tutorials.CollectibleChefSkins,
        Tutorial.Tap("open_chefs", text: 31, SetFloatingIconTargetCollectibleSkins, ChangeScreenToCollectibleSkins.Raise),
        Talk("feed_chef", text: 32) with { StartDelay = 1, EndActions = SkinTutorialFeedChef },
        new("train_chef")
        {
            StartDelay = 3, StartActions = SkinTutorialUseChefXp, StepInputDelay = 3, EndsWhen = () => true,
            EndActions = () =>
            {
                SkinTutorialResetContentPositionToTop();
                HoldChefScreen(true);
            },
        },
        Tutorial.Tap("dress_chef", text: 33, RepositionPointerTargetToFirstSkinCell, () =>
        {
            HoldChefScreen(false);
            SkinTutorialSelectFirstSkin();
            SkinTutorialDressFirstSkin();
        }));

    public void ResetJokerCardStatus() => CollectibleCardsPlayerConfig.HasCurrentlyActiveJokerCard = false;

    public void LockCardPanelForDelay() => Album.ToggleButtonLocks(true);

    public void OpenFirstDeck()
    {
        Album.ToggleButtonLocks(false);
        if (Album.IsVisible) Album.OpenFirstDeck();
    }

    public void RepositionPointerTargetToFirstDeck() => PointAt(Album.IsVisible ? Album.GetFirstDeck() : null);

    public void SetFloatingIconTargetCollectibleCards() => PointAt(FloatingIcons.GetFloatingIconWithName(CardCollectionIcon)?.Object);

    public void SetFloatingIconTargetCollectibleSkins() => PointAt(FloatingIcons.GetFloatingIconWithName(CollectibleSkinsIcon)?.Object);

    public void RepositionPointerTargetToFirstSkinCell() => PointAt(ChefScreen.GetCellWithSkinId(FirstOutfit)?.Object);

    public void SkinTutorialTogglePanelInteractions(bool isEnabled) => ChefScreen.TogglePanelInteractions(isEnabled);

    public void SkinTutorialTogglePanelSwitchInteractions(bool isEnabled) => ChefScreen.TogglePanelSwitchInteractions(isEnabled);

    public void SkinTutorialResetContentPositionToTop()
    {
        if (ChefScreen.GetCellWithSkinId(FirstOutfit)?.Object.IsLive != true) ChefScreen.OnButtonClickedSwitchToInteractionPanel();
        ChefScreen.ResetContentPositionToTop();
    }

    /// <summary>Enables the button that feeds the chef, if the player has food. If not, a tap on it would open the shop.</summary>
    public void SkinTutorialFeedChef()
    {
        if (PlayerChefFood.Value > 0) ChefScreen.OnButtonClickedChefFeedFood();
    }

    public void SkinTutorialUseChefXp()
    {
        if (PlayerChefExp.Value > 0) ChefScreen.OnButtonClickedChefUseExp();
    }

    public void SkinTutorialSelectFirstSkin() => OwnedFirstOutfit?.SkinSelectButtonClicked();

    public void SkinTutorialDressFirstSkin() => OwnedFirstOutfit?.DressButtonClicked();

    private TutorialStep[] StepsOf(Tutorials tutorial) => tutorial switch
    {
        Tutorials.BetMultiplier => BetSteps(),
        Tutorials.Chef => [Announcement<PanelHandlerGenericInfoPopup>("chefs_unlocked", popup => popup.ShowPanelChefsUnlocked())],
        Tutorials.CollectibleCards =>
            [Announcement<PanelHandlerGenericInfo>("cards_unlocked", popup => popup.ShowPanelCollectibleCardsUnlocked())],
        Tutorials.CollectibleChefSkins =>
            [Announcement<PanelHandlerGenericInfo>("skins_unlocked", popup => popup.ShowPanelCollectibleSkinsUnlocked())],
        _ => throw new ArgumentOutOfRangeException(nameof(tutorial), tutorial, "The first play is no lesson"),
    };

    private TutorialStep Announcement<T>(string name, Action<T> show) where T : PanelHandler =>
        Popup(name, IDToInstantiatorDictionary.Get<T>, show);

    private TutorialStep[] BetSteps() =>
    [
        Tutorial.Tap("raise_bet", text: 27, () => PointAt(InfoBar.Object.Find("BetButton")), InfoBar.OnButtonClickBetMultiplierForTutorial)
            with { MaskDeltaSize = new(170, 80), InfoPanelAnchoredPosition = new(0, 60) },
        Talk("bet_raised", text: 28) with
        {
            InfoPanelType = InfoPanelType.Popup,
            ExpectedActionToEndStep = ExpectedActionType.OkButtonClick,
            InfoPanelAnchoredPosition = new(0, -40),
            MaskAnchoredPositionTarget = Part(InfoBar.Object, "BetButton"),
            MaskDeltaSize = new(170, 80),
            StartDelay = 0.6f,
            InfoPanelDelay = 0,
            StepInputDelay = 0,
        },
    ];

    /// <summary>Sets the target of the current tutorial step, which gets the hand and the hole in the dark screen.</summary>
    private void PointAt(SceneObject? target) => Tutorial.CurrentTutorialStep!.TargetObject = () => target;

    /// <summary>Stops or allows scrolling in the list of outfits, so that the outfit stays in the hole of the dark screen.</summary>
    private void HoldChefScreen(bool isHeld)
    {
        SkinTutorialTogglePanelInteractions(!isHeld);
        SkinTutorialTogglePanelSwitchInteractions(!isHeld);
    }
}
