using System.Numerics;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Tests.Ui;

public sealed class SystemPopupTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly PopupLayer layer;
    private readonly List<string> raised;

    public SystemPopupTests()
    {
        layer = game.Show(new PopupLayer());
        raised = game.Hear("ResendLastWebRequest", "ResendLastAddressableRequest");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheBackKeyAsksBeforeItLeavesAndClosesWhatIsOpen()
    {
        bool hasLeft = false;
        game.Host.Leave = () => hasLeft = true;

        game.Asset<BoolVariable>("IsPanelsMovingBySwipe").Value = true;
        game.PressKey(Key.Back);
        Assert.False(IsOpen<PanelHandlerLeaveApp>());

        game.Asset<BoolVariable>("IsPanelsMovingBySwipe").Value = false;
        game.PressKey(Key.Back);
        game.Advance(0.5);
        game.PressKey(Key.Back);
        game.Advance(0.5);
        Assert.True(IsOpen<PanelHandlerLeaveApp>());
        game.PressKey(Key.Enter);
        game.Advance(0.5);
        Assert.False(hasLeft || IsOpen<PanelHandlerLeaveApp>());

        game.PressKey(Key.Back);
        game.Advance(0.5);
        game.Tap("Answer");
        game.Advance(0.5);
        Assert.True(hasLeft && !IsOpen<PanelHandlerLeaveApp>());

        game.Asset<PopupOpener>().Open(game.Asset<StringVariable>("ID_Popup_LocaleSelection"));
        game.Advance(0.5);
        game.PressKey(Key.Back);
        game.Advance(0.5);
        Assert.False(IsOpen<PanelHandlerLocaleSelection>() || IsOpen<PanelHandlerLeaveApp>());

        // The back key closes no popup behind a question.
        game.PressKey(Key.Back);
        game.Advance(0.5);
        game.Asset<PopupOpener>().Open(game.Asset<StringVariable>("ID_Popup_LocaleSelection"));
        game.Advance(0.5);
        game.PressKey(Key.Back);
        game.Advance(0.5);
        Assert.True(IsOpen<PanelHandlerLocaleSelection>() && IsOpen<PanelHandlerLeaveApp>());
    }

    [Theory]
    [InlineData("FailedToSendLastRequest", "ResendLastWebRequest")]
    [InlineData("AddressableDownloadFailed", "ResendLastAddressableRequest")]
    public void AFailureIsTriedAgainOncePerTap(string failure, string retry)
    {
        game.Raise(failure);
        game.Raise(failure);
        game.Advance(0.5);
        game.PressKey(Key.Back);
        game.Tap(new Vector2(320, 30));
        game.Advance(0.5);

        game.Tap("Answer");
        game.Tap("Answer");
        Assert.Equal([retry], raised);

        // The next try fails before the popup has gone.
        game.Raise(failure);
        game.Advance(0.5);
        game.Tap("Answer");
        game.Advance(0.5);
        Assert.Equal([retry, retry], raised);
        Assert.False(game.IsLocked);
    }

    /// <summary>
    /// The connection breaks at the game's very first request. The popup that tells the player must come again if his next attempt fails,
    /// and the game must start as soon as one succeeds.
    /// </summary>
    [Fact]
    public void TheGameGoesOnWhereTheConnectionBroke()
    {
        using var client = new ClientGame();
        client.Server.IsConnected = false;
        BistroGame.Start(client.Host, client.Settings);
        client.Advance(5);
        client.Tap("Answer");
        client.Advance(5);
        client.Server.IsConnected = true;
        client.Tap("Answer");
        client.Advance(1);
        client.Tap("GuestButton");
        client.Advance(6);
        Assert.Equal("Main", client.Host.Scenes.Active?.Name);
        Assert.False(client.IsLocked);
    }

    [Fact]
    public void TheWaitingCircleHoldsTapsOffAtOnceAndShowsOnlyAfterAMoment()
    {
        var locks = game.Locks;
        BaseObjectID request = new("request");
        using var quiet = game.Screenshot();

        locks.Lock(request, LockTypes.WebRequest, requestWaitingCircle: true);
        game.Advance(0.2);
        Assert.True(IsOpen<PanelHandlerWaitingCircle>());
        using var waiting = game.Screenshot();
        Assert.Equal(quiet.Bytes, waiting.Bytes);

        game.Advance(1);
        using var late = game.Screenshot();
        Assert.NotEqual(quiet.Bytes, late.Bytes);

        // Another request follows at once, so the waiting circle must stay.
        locks.Unlock(request);
        locks.Lock(request, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        game.Advance(1);
        Assert.True(IsOpen<PanelHandlerWaitingCircle>());
        locks.Unlock(request);
        game.Advance(0.5);
        Assert.False(IsOpen<PanelHandlerWaitingCircle>() || locks.IsAnyObjectIdLocking());
    }

    [Fact]
    public void OneMessageAtATimeAndNoneLater()
    {
        var messages = game.Asset<NotificationControllerLocator>().ObjectHeld!;
        var toast = (ToastPlate)messages.Object.Children[0];
        messages.DisplayNotificationSearchNoResult("<b>x");
        game.Advance(1);
        messages.DisplayNotificationTeamFull();
        Assert.Equal("Nothing found for <\uFEFFb>x", toast.Text);
        game.Advance(1.6);
        Assert.False(toast.IsActive);

        messages.DisplayNotificationTeamFull();
        game.Advance(0.5);
        Assert.True(toast is { IsActive: true, Text: "This team is full!" });
    }

    private bool IsOpen<T>() where T : PanelHandler => layer.GetAll<T>().Any(popup => popup.IsVisible);
}
