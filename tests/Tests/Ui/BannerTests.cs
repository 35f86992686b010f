using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.Wire;
using static Bistro.Wire.EnumVariablesAchievements.Enums;

namespace Bistro.Tests.Ui;

public sealed class BannerTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly InGameNotification banners;

    public BannerTests()
    {
        banners = game.Asset<InGameNotification>();
        game.Put(new GameStateController());
        game.Put(new PanelHandlerPushNotification());
    }

    private string? Message => (game.TryFind("Message") as Text)?.Value;

    public void Dispose() => game.Dispose();

    [Fact]
    public void NewsOfAStateIsShownInTurnOnceThePlayerIsFree()
    {
        Receive(new NewsItemDto { Type = 1 });
        game.Raise("PopupPriorityQueueManagerEnded");
        var asked = game.Hear("RequestNewsFeedRead", "ResponsePlayerState");
        game.Asset<BoolVariable>("IsScreenChangeLocked").Value = true;
        Receive(new() { Data = [12_500], RelevantPlayer = new() { Name = "Mia", Image = "nonsense" } }, new() { Type = 2 });
        game.Advance(2.5);
        Assert.Null(Message);
        Assert.Equal(["RequestNewsFeedRead"], asked);

        // Automatic spins have ended for want of energy, and the player has closed the popup that says so. Then something else opens.
        game.Asset<BoolVariable>("IsScreenChangeLocked").Value = false;
        game.Raise("PopupPriorityQueueManagerEnded");
        game.Asset<BoolVariable>("IsScreenChangeLocked").Value = true;
        game.Advance(2);
        Assert.Null(Message);
        game.Asset<BoolVariable>("IsScreenChangeLocked").Value = false;
        game.Advance(1.2);
        Assert.Contains("12,500", Message);
        game.Tap("Banner");
        game.Advance(0.5);
        Assert.Contains("shield", Message);
        game.Advance(5);
        Assert.Null(game.TryFind("Banner"));
    }

    /// <summary>
    /// An attack has cost the player a star, but automatic spins hold back the banner with the news. The number of his stars must not
    /// change before the banner shows.
    /// </summary>
    [Fact]
    public void AStarThatAnAttackHasCostGoesWithTheNewsOfIt()
    {
        var stars = game.Asset<IntVariable>("PlayerStar");
        stars.Value = 50;
        game.Put(new PanelHandlerTopBar());
        game.Advance(0.1);
        game.Raise("PopupPriorityQueueManagerEnded");
        var isLocked = game.Asset<BoolVariable>("IsScreenChangeLocked");
        isLocked.Value = true;
        banners.AddNews([new() { Type = 1 }]);
        stars.Value = 49;
        game.Raise("ResponsePlayerStateAfterPushNotificationReceived");
        game.Advance(5);
        Assert.Equal((null, "50"), (Message, ((Counter)game.Find("Stars")).Text));

        isLocked.Value = false;
        game.Advance(1.2);
        Assert.Equal((true, "49"), (Message != null, ((Counter)game.Find("Stars")).Text));
    }

    /// <summary>
    /// Something may wait until a banner has been shown, such as the card that a team mate gives. It must also go on if
    /// popups have taken the place of the banner.
    /// </summary>
    [Fact]
    public void WhatWaitsForABannerGoesOnAlsoWhenPopupsHaveTakenItsTime()
    {
        int told = 0;
        banners.Show(new(NotificationEnums.RequestCard) { CardName = "1_2", Told = () => told++ });
        game.Raise("PopupPriorityQueueManagerEnded");
        Assert.Equal(1, told);
        banners.Show(new(NotificationEnums.RequestCard) { CardName = "1_2", Told = () => told++ });
        game.Advance(5);
        Assert.Equal(2, told);
    }

    [Theory]
    [InlineData(NotificationEnums.Contest, true)]
    [InlineData(NotificationEnums.Achievement, false)]
    public void OnlyAContestDoesNotWaitForThePopupsAfterTheLogin(NotificationEnums type, bool isShown)
    {
        Receive(new NewsItemDto { Type = 1 });
        banners.Show(new(type, "Mia", "a:2"));
        game.Advance(1);
        Assert.Equal(isShown, game.TryFind("Banner") != null);
        Assert.Null(Message);
    }

    [Fact]
    public void ABannerNamesTheMissionThatIsComplete_AndNoneComesForWhatIsSaidWithIt()
    {
        game.Raise("PopupPriorityQueueManagerEnded");
        foreach (var (action, goal) in new[] { (Heist_X_Times, 3), (Sabotage_X_Times, 2), (Heist_X_Times, 5), (Heist_X_Times, 3) })
            banners.NotificationQueue.Add(new(NotificationEnums.Achievement) { AchievementType = (int)action, AchievementVarX = goal });
        game.Raise("InGameNotificationQueued");
        foreach (string mission in (string[])["Pull off 5 heists", "Attack 2 times"])
        {
            game.Advance(1);
            Assert.Equal(mission, ((Text)game.Find("Mission")).Value);
            game.Tap("Banner");
            game.Advance(0.5);
        }
        Assert.Null(game.TryFind("Banner"));
    }

    [Fact]
    public void ABannerWaitsUntilTheSystemsQuestionIsAnswered()
    {
        ServiceSheet.Show(game.Host, new PermissionSheet(static _ => { }));
        game.Advance(1);
        banners.Show(new(NotificationEnums.Contest, "Mia", "a:2"));
        game.Advance(2);
        game.Tap(new Vector2(320, 300));
        game.Advance(2);
        Assert.Null(game.TryFind("Banner"));

        game.Tap("DenyNotifications", 2);
        Assert.NotNull(game.TryFind("Banner"));
    }

    private void Receive(params NewsItemDto[] news) =>
        game.Asset<PlayerStateHandler>().Apply(new StateDto { UnreadNews = [.. news] });
}
