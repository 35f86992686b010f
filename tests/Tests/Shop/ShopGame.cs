using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Shop;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

/// <summary>Runs the whole game, for tests that buy something in it.</summary>
internal sealed class ShopGame(Scenario? scenario = null, string? dataFolder = null)
    : ClientGame(scenario ?? new() { Level = 4 }, dataFolder)
{
    public string Result => ((Notice)Find("PurchaseResult")).Title;
    public int EnergyOnServer => Server.Act(turn => turn.Player.Wallet.Energy);
    public StoreOrderState[] Orders => Server.Act(turn => Store.OrdersOf(turn).Select(order => order.State).ToArray());
    public string CacheFolder => Path.Combine(Host.Options.DataFolder, "QXCache");

    public static ShopGame InShop(Scenario? scenario = null)
    {
        var game = new ShopGame(scenario);
        game.StartInMainScene();
        game.OpenShop();
        return game;
    }

    public void OpenShop() => Press("Button_PanelHandler_Shop");

    public void CloseShop() => Press(Find("Shop").Find("CloseButton")!);

    /// <summary>Taps a button, and waits until whatever it opens or closes has come to rest.</summary>
    public void Press(string name) => Press(Find(name));

    public void Press(SceneObject target)
    {
        Tap(target);
        Advance(0.6);
    }

    /// <summary>Scrolls to an offer of the shop and taps its price, or the button for its video if it costs nothing.</summary>
    public void TapPrice(string offer)
    {
        var (list, slider, row) = ((Scroll)Find("ShopSections"), (Scroll)Find("SliderPages"), Find(offer));
        list.ScrollTo(list.Offset + row.CanvasPosition.Y - 700, 0);
        if (row.IsBelow(slider)) slider.ShowPage(slider.Content.Children.Where(page => page.IsActive).ToList().IndexOf(row), 0);
        Advance(0.05);
        Tap(row.Find("Buy") is { IsLive: true } buy ? buy : row.Find("WatchAd")!);
    }

    public string TextOf(string parent, string name) => ((Text)Find(parent).Find(name)!).Value;

    public void ClaimRewards()
    {
        Advance(1.3);
        Tap("Claim");
        Advance(2.6);
    }

    /// <summary>Closes the offer that may have come up over the given popup, because the player is short of money.</summary>
    public void CloseOfferOver<T>() where T : PanelHandler
    {
        Advance(0.6);
        if (Top is not T and { } offer) offer.HidePanel();
        Advance(0.6);
    }

    public void OpenChests()
    {
        for (int taps = 0; taps < 60 && IsOn("IsChestOpeningActive"); taps++)
        {
            Tap(GameHost.CanvasSize / 2);
            Advance(0.5);
        }
        Advance(3);
    }

    /// <summary>
    /// Plays the shell game (a mini-game) from its first popup: picks one card, under which there is energy, and leaves with that.
    /// </summary>
    public void PlayShellGame()
    {
        Advance(2);
        Tap("Start");
        Advance(9);
        Server.Act(turn => turn.Player.ShellGame.Current!.Hidden = [.. Enumerable.Repeat(new RewardDataObject("energy", 1), 4)]);
        Tap("Card0");
        Advance(7.8);
        Press("LeaveGame");
        Tap("ConfirmLeave");
        Advance(6);
        ClaimRewards();
    }

    public void SwipeAwayAndBack()
    {
        Drag(new(500, 420), new(100, 420));
        Advance(0.8);
        Drag(new(100, 420), new(500, 420));
        Advance(1);
    }
}
