using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;

namespace Bistro.Tests.Ui;

/// <summary>Tests the icons, bars and buttons around the main screen, with more events at once than the calendar ever brings.</summary>
public sealed class CrowdedScreenTests : IDisposable
{
    private readonly ClientGame game = new(new Scenario
    {
        Level = 12, HasFriends = true, HasOffers = true, HasTeams = true,
        Events = [.. Enum.GetValues<EventKind>().Except([EventKind.CoinRace, EventKind.ArenaOfPower])],
    });

    public CrowdedScreenTests()
    {
        game.Asset<BoolVariable>("SkipFirstLoginPopupQueue").Value = true;
        game.StartInMainScene();
    }

    private List<SceneObject> Icons => [.. game.Asset<FloatingIcons>().Rows
        .Where(row => row.Icon is { IsVisible: true }).Select(row => row.Icon!.Object)];

    public void Dispose() => game.Dispose();

    [Fact]
    public void EveryIconCanBeTappedAndCoversNoControl()
    {
        Assert.InRange(Icons.Count, 22, 40);
        Assert.True(game.Shows("Button_PanelHandler_Shop") && game.Shows("Button_video_pack"));
        SceneObject[] controls = [game.Find("SpinButton"), game.Find("NextVictim"), game.Find("LiveEventBar"), game.Find("Menu")];
        foreach (var icon in Icons)
        {
            Assert.InRange(icon.Scale.X, 0.75f, 1);
            Assert.Contains(game.Host.Scenes.Pick(icon.CanvasPosition), icon.Children);
            Assert.DoesNotContain(controls, control => control.CanvasBox().IntersectsWith(icon.CanvasBox()));
        }
    }

    [Fact]
    public void AFinishedMissionsBannerLeavesTheButtonsAtBothSidesFree()
    {
        game.Asset<InGameNotification>().Show(new(NotificationEnums.Achievement) { AchievementType = 5 });
        game.Advance(2);
        var banner = game.Find("Banner").CanvasBox();
        foreach (string button in (string[])["Button_PanelHandler_Shop", "NextVictim"])
            Assert.False(game.Find(button).CanvasBox().IntersectsWith(banner), button);
    }

    [Fact]
    public void WhatComesAndGoesStandsBelowWhatIsAlwaysThere()
    {
        var left = game.Asset<FloatingIcons>().Rows
            .Where(row => row is { Page: GamePage.Slot, Icon.IsVisible: true, Design.AlignmentType: Alignment.TopLeft })
            .OrderBy(row => row.Icon!.IconOrder).Select(row => row.Id.Name).ToList();
        Assert.Equal("ID_Popup_Shop", left[0]);
        Assert.StartsWith("ID_Booster", left[^1]);
    }

    [Fact]
    public void AnIconLosesItsDotWhenItsPopupIsClosed()
    {
        var dot = game.Find("Button_premium_calendar_1").Find("Badge")!;
        Assert.True(dot.IsActive);
        game.Tap("Button_premium_calendar_1");
        game.Advance(2);
        game.Tap("CloseButton");
        game.Advance(0.5);
        Assert.False(dot.IsActive);
    }

    [Theory]
    [InlineData("MenuRestaurant", GamePage.Restaurant)]
    [InlineData("MenuPlay", GamePage.Slot)]
    public void TheMenuLeadsOutOfTheDailySpinToEitherPage(string button, GamePage page)
    {
        game.Tap("Button_DailySpin");
        game.Advance(4);
        game.Asset<PopupOpener>().Open(game.Asset<StringVariable>("ID_Popup_HamburgerMenu"));
        game.Advance(0.5);
        game.Tap(button);
        game.Advance(4);

        Assert.Equal(GameStateController.StateOf(page), game.Asset<StateVariableHolder>("CurrentGameState").GetCurrentStateName());
        Assert.Equal(320, game.Find($"{page}Page").CanvasPosition.X);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void EveryButtonOfTheMenuLeadsSomewhereAndBack()
    {
        var state = game.Asset<StateVariableHolder>("CurrentGameState");
        foreach (var button in Enum.GetValues<MenuButton>())
        {
            game.Tap("Menu");
            game.Advance(0.5);
            game.Tap($"Menu{button}");
            game.Advance(4);
            bool hasLeft = state.GetCurrentStateName() != "GameStateCore" || game.Top is not (null or PanelHandlerHamburgerMenu);
            Assert.True(hasLeft, $"{button} leads nowhere");
            if (button == MenuButton.DailySpin) game.Raise("OnButtonClickedCloseSpinWheel");
            else if (game.Top is { } popup) popup.HidePanel();
            else game.PressKey(Key.Back);
            game.Advance(4);
            Assert.Equal((button, null, "GameStateCore"), (button, game.Top, state.GetCurrentStateName()));
        }
    }
}
