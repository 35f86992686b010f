using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Tests.Ui;

public sealed class PromptTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly List<Uri> pages = [];

    public PromptTests()
    {
        game.Asset<ServerConnection>().Open(
            new GameSettings { ApiBaseUrl = InProcessServer.BaseUrl, AppStorePageUrl = "https://store.example/bistro" });
        game.Host.Browser = pages.Add;
        game.Show(new PopupLayer());
    }

    private IntVariable Level => game.Asset<IntVariable>("PlayerLevel");

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(3, 0)]
    [InlineData(4, 1)]
    public void TheRatingIsAskedOnceAndOnlyAHighOneLeadsToTheStore(int stars, int storeVisits)
    {
        var popup = game.Popup<PanelHandlerEnjoyingOurGame>();
        Assert.Equal([6, 10, 20], Enumerable.Range(1, 25).Where(level => (Level.Value = level) > 0 && popup.CheckQueueAvailability()));

        game.Open("ID_Popup_EnjoyingOurGame");
        // Light runs over the stars again and again. He taps late in a run, as the popup closes only after its end.
        game.Advance(1.2);
        game.Tap($"Star{stars}");
        game.Tap("Star5");
        game.Advance(0.5);
        Assert.True(popup.IsVisible);
        game.Advance(0.9);
        var toast = (ToastPlate)game.Asset<NotificationControllerLocator>().ObjectHeld!.Object.Children[0];
        Assert.True(toast is { IsActive: true, Text: "Thank you! Happy cooking!" });
        Assert.False(popup.IsVisible);
        game.Advance(1.1);

        Level.Value = 30;
        Assert.Equal((storeVisits, false, false), (pages.Count, popup.IsVisible, popup.CheckQueueAvailability()));
    }

    [Theory]
    [InlineData("ID_Popup_AreYouSure", "ConfirmGuest", "GuestLoginConfirmed")]
    [InlineData("ID_Popup_AreYouSure", "ConfirmFacebook", "LoginFacebook")]
    [InlineData("ID_Popup_DeleteAccount", "YesButton", "OnButtonClickedAcceptDeleteAccount")]
    [InlineData("ID_Popup_DeleteAccount", "NoButton", null)]
    [InlineData("ID_Popup_RateUs", "Answer", "RatePanelClosed")]
    [InlineData("ID_Popup_Bravo", "Answer", null)]
    public void AnAnswerCountsOnceHoweverOftenItIsTapped(string popup, string button, string? answer)
    {
        var heard = game.Hear("GuestLoginConfirmed", "LoginFacebook", "OnButtonClickedAcceptDeleteAccount", "RatePanelClosed");
        game.Open(popup);
        game.Tap(button);
        game.Tap(button);
        game.Advance(0.5);

        Assert.Equal(answer == null ? [] : [answer], heard);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheSocialOfferComesOnceForTeamsAndFreesItsQueueWhenItDeclines()
    {
        var (offer, logins) = (game.Popup<PanelHandlerConnectWithFacebook>(), game.Hear("LoginFacebookFromMain"));
        Level.Value = 25;
        offer.SetPanelForTeam();
        game.Advance(0.5);
        game.Tap("Connect");
        game.Advance(0.5);
        offer.SetPanelForTeam();
        Assert.Equal((1, false), (logins.Count, offer.IsPanelActive));

        bool hasQueueGoneOn = false;
        offer.PanelPostCloseQueueAction = () => hasQueueGoneOn = true;
        offer.ShowPanel(0.2f);
        Level.Value = 26;
        game.Advance(0.5);
        Assert.True(hasQueueGoneOn);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void AFaceThatStillGrowsIsNotReplaced()
    {
        var profile = game.Asset<PlayerProfileData>();
        profile.Inspect("1", "a:7", "Mia");
        game.Advance(0.1);
        profile.Inspect("2", "a:8", "Tom");
        game.Advance(1);
        Assert.Equal(["Mia"], game.Popup<PanelHandlerProfileInspect>().Object.Words());

        game.Tap(GameHost.CanvasSize / 2);
        game.Advance(0.5);
        Assert.False(game.Popup<PanelHandlerProfileInspect>().IsVisible);
    }
}
