using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Tests.Raids;

namespace Bistro.Tests.Framework;

/// <summary>Turns the pages of the whole game, by dragging them and by the buttons in the corners.</summary>
public sealed class PageTests
{
    private const float FreeY = 190;

    [Fact]
    public void DragsAndCornerButtonsLeadToEveryPageAndBack()
    {
        using var game = Start(level: 3);
        Drag(game, by: -30);
        AssertOn(game, GamePage.Slot);
        Drag(game, by: -120);
        AssertOn(game, GamePage.Restaurant);
        Drag(game, by: -120);
        AssertOn(game, GamePage.Restaurant);
        Tap(game, "BackToSlot", GamePage.Restaurant);
        AssertOn(game, GamePage.Slot);
        Tap(game, "Button_CollectibleSkins", GamePage.Slot);
        AssertOn(game, GamePage.Chefs);
        Assert.True(game.Find("Coins").CanvasPosition.Y < 0);
        Drag(game, by: -120);
        Assert.True(game.Find("Coins").CanvasPosition.Y > 0);
        Tap(game, "Button_Meta", GamePage.Slot);
        AssertOn(game, GamePage.Restaurant);
    }

    [Fact]
    public void AShakeBringsNothingBesideThePageIntoSight()
    {
        using var game = Start(level: 3);
        var page = game.Find("Pages");
        game.Raise("ShakeCamera");
        for (int frame = 0; frame < 30; frame++)
        {
            game.Advance(0);
            Assert.True(page.ToCanvas(default).X <= 0.01f && page.ToCanvas(page.Size).X >= page.Size.X - 0.01f);
        }
    }

    [Fact]
    public void ADoubleTapOnAnIconOpensItsPopupOnce()
    {
        using var game = Start(level: 3);
        var opened = game.Hear("OpenPanel");
        var icon = game.Find("Button_connect_with_facebook");
        game.Tap(icon);
        game.Tap(icon);
        game.Advance(1);

        Assert.Single(opened);
        Assert.True(game.Asset<IDToInstantiatorDictionary>().Get<PanelHandlerConnectWithFacebook>().IsVisible);
        Assert.Equal(50, game.Asset<RewardDataVariable>("RewardDataConnectWithFacebook").Value.GetEnergyReward());
    }

    /// <summary>
    /// Taps a button that leads to another page or to the menu, while an animation holds the game up. When the animation has ended, the tap
    /// must still take effect, unless the player has pressed another button or a popup is open. A second tap in the same place must change
    /// nothing, even if the new page has just come.
    /// </summary>
    [Theory]
    [InlineData("BackToSlot", "", GamePage.Slot, null)]
    [InlineData("BackToSlot", "taps the sky", GamePage.Slot, null)]
    [InlineData("BackToSlot", "taps again", GamePage.Slot, null)]
    [InlineData("BackToSlot", "closes a popup", GamePage.Slot, null)]
    [InlineData("BackToSlot", "a popup opens", GamePage.Restaurant, typeof(PanelHandlerProfile))]
    [InlineData("BackToSlot", "taps the menu", GamePage.Restaurant, typeof(PanelHandlerHamburgerMenu))]
    [InlineData("Menu", "", GamePage.Restaurant, typeof(PanelHandlerHamburgerMenu))]
    [InlineData("Menu", "taps again", GamePage.Restaurant, typeof(PanelHandlerHamburgerMenu))]
    public void ATapOnAWayDuringAShowIsNotLost(string way, string meanwhile, GamePage page, Type? popup)
    {
        using var game = Start(level: 3);
        Drag(game, by: -120);
        var show = new BaseObjectID("show");
        game.Locks.Lock(show, LockTypes.Animation);
        var button = game.Find("RestaurantPage").Find(way) ?? game.Find(way);
        var place = button.CanvasPosition;
        game.Tap(button);
        game.Advance(0.5);
        Assert.True(button.Scale.X < 0.99f, "Nobody sees that the button will act");
        AssertOn(game, GamePage.Restaurant);
        if (meanwhile == "taps the sky") game.Tap(new Vector2(320, FreeY));
        if (meanwhile == "taps the menu") game.Tap("Menu");
        if (meanwhile == "taps again") game.Tap(place);
        if (meanwhile.Contains("a popup")) game.Asset<IDToInstantiatorDictionary>().Get<PanelHandlerProfile>().ShowPanel();
        game.Advance(0.5);
        game.Locks.Unlock(show);
        if (meanwhile == "closes a popup") game.Tap("CloseButton");
        game.Advance(0.35);
        if (meanwhile == "taps again") game.Tap(place);
        game.Advance(1);
        AssertOn(game, page);
        Assert.Equal(popup, game.Top?.GetType());
    }

    /// <summary>
    /// A tap on an icon must end automatic spins, or the player takes the icon for broken. On the restaurant's icon, it also leads there
    /// after the present spin.
    /// </summary>
    [Theory, InlineData("Button_Meta", GamePage.Restaurant), InlineData("Button_CardCollection", GamePage.Slot)]
    public void ATapOnAnIconEndsAutomaticSpins(string icon, GamePage page)
    {
        using var game = new RaidGame();
        game.SpinAutomatically();
        game.Tap(icon, seconds: 3);
        AssertOn(game, page);
        Assert.Null(game.Top);
        Assert.False(game.IsOn("IsAutoSpinEnabled"));
    }

    [Fact]
    public void TheChefsPageIsLockedOnTheSecondLevel()
    {
        using var game = Start(level: 2);
        var refused = game.Hear("UIDisabledButtonClick");
        Drag(game, by: 150);
        Tap(game, "Button_CollectibleSkins", GamePage.Slot);

        AssertOn(game, GamePage.Slot);
        Assert.Single(refused);
    }

    [Fact]
    public void AnInterruptedDragLeavesTheStripOnItsPage()
    {
        using var game = Start(level: 3);
        var locks = game.Locks;
        Interrupt(() =>
        {
            game.Host.SetInBackground(true);
            game.Host.SetInBackground(false);
        });
        Interrupt(() => locks.Lock(new BaseObjectID("test"), LockTypes.Popup));
        locks.Unlock(new BaseObjectID("test"));

        game.Drag(game.Find("BetButton").CanvasPosition, new(600, 1100));
        game.Advance(0.5);
        AssertOn(game, GamePage.Slot);
        game.Tap("SpinButton");
        Drag(game, by: -150);
        AssertOn(game, GamePage.Slot);

        void Interrupt(Action interruption)
        {
            game.Press(new(400, FreeY));
            game.Host.Input.PointerMove(game.Host.Input.Viewport.ToWindow(new(200, FreeY)));
            game.Advance(0.1);
            Assert.Equal(-168, game.Find("Pages").Position.X, 0.01f);
            interruption();
            game.Advance(0.1);
            game.Release(new(200, FreeY));
            game.Advance(0.5);
            AssertOn(game, GamePage.Slot);
        }
    }

    private static ClientGame Start(int level)
    {
        var game = new ClientGame(new() { Level = level });
        game.StartInMainScene();
        return game;
    }

    private static void Drag(TestGame game, float by)
    {
        game.Drag(new(320, FreeY), new(320 + by, FreeY));
        game.Advance(1);
    }

    private static void Tap(TestGame game, string name, GamePage page)
    {
        game.Tap(game.Find($"{page}Page").Find(name)!);
        game.Advance(1);
    }

    private static void AssertOn(TestGame game, GamePage page)
    {
        Assert.Equal(-(int)page * GameHost.CanvasSize.X, game.Find("Pages").Position.X);
        Assert.Equal(GameStateController.StateOf(page), game.Asset<StateVariableHolder>("CurrentGameState").GetCurrentStateName());
        Assert.False(game.Locks.IsPageTurning());
        Assert.Equal(page == GamePage.Slot, game.Find("SlotIcons").Get<PanelHandlerFloatingIcons>()!.IsFloatingIconsVisible);
    }
}
