using Bistro.Wire;

namespace Bistro.Tests.GameServer;

public class FeatureRequestTests
{
    [Fact]
    public void AChefEatsFreeOnceADayAndAnythingElseIsRefused()
    {
        using var player = new ServerPlayer();
        var fed = player.Get<ChefFeedResponse>("chefs/1/feed-free", 1);
        Assert.True(fed is { IsSuccess: true, Player: { FreeFoodAvailable: false, Chef: { BoostActive: true, TotalExp: > 0 } } });

        string[] refusals = ["chefs/1/feed-free", "chefs/1/feed-food", "chefs/1/use-exp", "chefs/2/feed-free", "chefs/x/feed-free"];
        foreach (string path in refusals)
        {
            var refused = player.Get<ChefFeedResponse>(path, 1);
            Assert.False(refused.IsSuccess);
            Assert.NotNull(refused.State);
        }
        player.Clock.Now += TimeSpan.FromDays(1);
        Assert.True(player.Get<ChefConfigFull>("chefs", 1).Player is { FreeFoodAvailable: true, Chefs: [{ BoostActive: false }] });

        bool Wear(int chef, int skin) => player.Post<SetChefSkinResponse>(
            "chefs/set-chef-skin", 1, new RequestSetChefSkin { ChefId = chef, SkinId = skin }).IsSuccess;
        Assert.True(Wear(1, 1001));
        Assert.False(Wear(2, 2001));

        // Food goes to the chosen chef, not to the one who cooks.
        player.Act(turn =>
        {
            turn.Player.Chefs.Owned.Add(new() { Id = 2, Skins = [2001], SelectedSkin = 2001 });
            turn.Player.Wallet.ChefFood = 1;
        });
        Assert.True(player.Get<ChefFeedResponse>("chefs/2/feed-food", 1).IsSuccess);
        Assert.Equal([false, true], player.Get<ChefConfigFull>("chefs", 1).Player!.Chefs!.Select(chef => chef.BoostActive));
    }

    [Fact]
    public void AGiftCodeWorksOnce()
    {
        using var player = new ServerPlayer();
        Assert.False(player.Get<RedeemCodeResponse>("redeem-code/a%2Fb%20c", 1).IsSuccess);
        Assert.True(player.Get<RedeemCodeResponse>("redeem-code/BonAppetit", 1).IsSuccess);
        Assert.False(player.Get<RedeemCodeResponse>("redeem-code/BONAPPETIT", 1).IsSuccess);
        var waiting = Assert.Single(player.State.PendingRewards!);
        Assert.Equal((5, "energy", 25), (waiting.RewardTrigger, waiting.Value[0].Name, waiting.Value[0].Value));
    }

    [Theory]
    [InlineData("register-fcm", """{"fcmToken":"x","languageCode":"en"}""")]
    [InlineData("register-appsflyer", """{"appsflyerId":"x"}""")]
    [InlineData("appsflyer-conversion-data", "not even JSON")]
    public void BackgroundRegistrationsAreAlwaysAccepted(string path, string body)
    {
        using var player = new ServerPlayer();
        Assert.Equal(200, player.Send("POST", path, 1, body).Status);
    }
}
