using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Tests.Ui;

public sealed class ExplanationTests : IDisposable
{
    private readonly ClientGame game = new();

    public ExplanationTests() => game.Show(new PopupLayer());

    private PanelHandlerGenericInfoPopup Info => game.Popup<PanelHandlerGenericInfoPopup>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void NobodyLeavesBeforeAllStepsHaveArrived()
    {
        game.Raise("OnButtonClickedChefsInfo");
        game.Advance(1.5);
        game.Tap("Answer");
        game.PressKey(Key.Back);
        game.Advance(1);
        Assert.Contains("Feed them well.", Info.Object.Words());

        game.Tap("Answer");
        game.Advance(0.5);
        Assert.False(Info.IsVisible);
    }

    [Fact]
    public void OnlyTheShowThatAskedForItReportsItsClosing()
    {
        var closed = game.Hear("OnClosedEagleGameInfo");
        game.ScreenCheck.Expect("Lost.svg");
        game.Asset<DesignConfigGenericInfoPopup>("DesignConfigGenericInfoPopupEagleGame").Icons = ["Chest", "bundles/Nowhere/Lost.svg"];
        foreach (bool isObserved in new[] { true, false })
        {
            Info.ShowEagleGameInfo(isObserved);
            game.Advance(2);
            game.PressKey(Key.Back);
            game.Advance(0.5);
            Assert.Equal((1, false), (closed.Count, Info.IsPanelActive));
        }
    }

    [Fact]
    public void EachAlbumIsOfferedOnceAndNotWhenItIsAboutToEnd()
    {
        var albums = game.Asset<CollectibleCardsDeckConfig>().Albums;
        foreach (var (id, days) in new[] { (1, 7), (2, 20) })
            albums[$"{id}"] = new(game.Host.Preferences)
            {
                Id = id, EndAt = days * 86_400, IsEnabled = true, GrandPrize = new(), Decks = [],
            };
        game.Asset<DesignConfigGenericInfoPopupSeasons>("DesignConfigGenericInfoPopupCardCollectionSeasonal").Albums[2] =
            new() { Icons = ["CardsStep1", "CardsStep2", "CardsStep3"] };
        var level = game.Asset<IntVariable>("PlayerLevel");
        level.Value = 80;
        Assert.False(Info.CheckQueueAvailability());

        level.Value = 81;
        Assert.True(Info.CheckQueueAvailability());
        Info.ShowPanel(0.1f);
        game.Advance(3);
        Assert.Contains("Bella Italia", Info.Object.Words());
        Assert.False(Info.CheckQueueAvailability());
    }

    [Fact]
    public void AnEventsDoorIsShownOnceForEachEvent()
    {
        var entries = game.Hear("StartEntryTransition");
        var (popup, config) = (game.Popup<PanelHandlerGenericEntry>(), game.Asset<Config>("SomeEvent"));
        game.Asset<DesignConfigCoinSlot>().DesignConfigCoinSlotVariants["Winter"] = new()
        {
            IsEntryPopupInfoUnlockEnabled = false,
        };
        foreach (var (id, variant, isShown) in new[] { ("1", "Unknown", true), ("1", "", false), ("2", "Winter", true) })
        {
            (config.ConfigId, game.Asset<StringVariable>("CurrentDesignConfigCoinSlot").Value) = (id, variant);
            entries.Clear();
            popup.OnButtonClickedCoinSlot(config);
            game.Advance(1);
            Assert.Equal(isShown, popup.IsVisible);
            Assert.Equal(variant == "Unknown", popup.Object.Words().Any(words => words.Contains("grand prize")));
            if (isShown) game.Tap("Enter");
            game.Advance(0.5);
            Assert.Single(entries);
        }
    }

    [Fact]
    public void ABannerCarriesTheTitleOfItsVariant()
    {
        var (info, splash) = (game.Popup<PanelHandlerGenericInfo>(), game.Popup<PanelHandlerGenericSplashSkeletal>());
        (PanelHandler Popup, Action Show, string Words)[] variants =
        [
            (info, info.ShowPanelCollectibleCardsUnlocked, "Open chests to find cards."),
            (info, info.ShowPanelCollectibleSkinsUnlocked, "Outfits are here!"),
            (splash, splash.ShowPanelCoinSlotSplash, "Recipe cards are here!"),
            (splash, splash.ShowPanelShellGameSplash, "Outfits are here!"),
        ];
        foreach (var (popup, show, words) in variants)
        {
            show();
            game.Advance(1);
            Assert.Contains(words, popup.Object.Words());
            game.Tap(GameHost.CanvasSize / 2);
            game.Advance(0.5);
            Assert.False(popup.IsVisible);
        }
    }
}
