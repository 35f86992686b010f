using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;
using static Bistro.Game.Tutorial.Steps;

namespace Bistro.Game.Tutorial;

/// The lessons. Players get the short ones; the walks through album and outfits are shown only on request.
public sealed partial class TutorialQueue
{
    private const int FirstOutfit = 1003;

    public FloatingIcons FloatingIcons = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public GameObjectLocator GameObjectLocatorChefScreen = null!;
    public GameEvent ChangeScreenToCollectibleSkins = null!;

    private PanelHandlerCardCollection Album => IDToInstantiatorDictionary.Get<PanelHandlerCardCollection>();
    private PanelHandlerChefSkinSelect ChefScreen => GameObjectLocatorChefScreen.ObjectHeld!.Get<PanelHandlerChefSkinSelect>()!;

    public void TeachBet()
    {
        var button = InfoBar.Object.Find("BetButton");
        Run(Tutorials.BetMultiplier,
            Tutorial.Tap("raise_bet", text: 27, () => button, InfoBar.OnButtonClickBetMultiplierForTutorial) with
            {
                MaskDeltaSize = new(170, 80),
                InfoPanelAnchoredPosition = new(0, 60),
            },
            Talk("bet_raised", text: 28) with
            {
                InfoPanelType = InfoPanelType.Popup,
                ExpectedActionToEndStep = ExpectedActionType.OkButtonClick,
                StartDelay = 0.6f,
                StepInputDelay = 0,
            });
    }

    public void AnnounceChefs() => Run(Tutorials.Chef,
        Popup("chefs_unlocked", IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>, popup => popup.ShowPanelChefsUnlocked()));

    public void AnnounceCards() => Run(Tutorials.CollectibleCards, Popup(
        "cards_unlocked", IDToInstantiatorDictionary.Get<PanelHandlerGenericInfo>, popup => popup.ShowPanelCollectibleCardsUnlocked()));

    public void AnnounceOutfits() => Run(Tutorials.CollectibleChefSkins, Popup(
        "skins_unlocked", IDToInstantiatorDictionary.Get<PanelHandlerGenericInfo>, popup => popup.ShowPanelCollectibleSkinsUnlocked()));

    public void WalkThroughCards() => Run(Tutorials.CollectibleCards,
        Tutorial.Tap("open_album", text: 29, IconOf("CardCollection"), OpenLockedAlbum),
        Tutorial.Tap("open_deck", text: 30, () => Album.IsVisible ? Album.GetFirstDeck() : null, OpenFirstDeck) with
        {
            StartsWhen = () => !Album.IsOpening,
        });

    public void WalkThroughOutfits() => Run(Tutorials.CollectibleChefSkins,
        Tutorial.Tap("open_chefs", text: 31, IconOf("CollectibleSkins"), ChangeScreenToCollectibleSkins.Raise),
        Talk("feed_chef", text: 32) with { StartDelay = 1, EndActions = () => ChefScreen.OnButtonClickedChefFeedFood() },
        new("train_chef")
        {
            StartDelay = 3, StartActions = () => ChefScreen.OnButtonClickedChefUseExp(), StepInputDelay = 3, EndsWhen = () => true,
            EndActions = ShowOutfits,
        },
        Tutorial.Tap("dress_chef", text: 33, () => ChefScreen.GetCellWithSkinId(FirstOutfit)?.Object, DressFirstOutfit));

    private Func<SceneObject?> IconOf(string name)
    {
        var icon = FloatingIcons.GetFloatingIconWithName(name)?.Object;
        return () => icon;
    }

    private void OpenLockedAlbum()
    {
        CollectibleCardsPlayerConfig.HasCurrentlyActiveJokerCard = false;
        Album.ToggleButtonLocks(true);
        Album.ShowPanel();
    }

    private void OpenFirstDeck()
    {
        Album.ToggleButtonLocks(false);
        if (Album.IsVisible) Album.OpenFirstDeck();
    }

    private void ShowOutfits()
    {
        if (ChefScreen.GetCellWithSkinId(FirstOutfit)?.Object.IsLive != true) ChefScreen.OnButtonClickedSwitchToInteractionPanel();
        ChefScreen.ResetContentPositionToTop();
    }

    private void DressFirstOutfit()
    {
        if (ChefScreen.GetCellWithSkinId(FirstOutfit) is not { IsUnlocked: true } cell) return;
        cell.SkinSelectButtonClicked();
        cell.DressButtonClicked();
    }
}
