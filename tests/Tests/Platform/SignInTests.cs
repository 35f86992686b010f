using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Shop;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Tests.Ui;

namespace Bistro.Tests.Platform;

public sealed class SignInTests : IDisposable
{
    private readonly ServicesGame game = new(new() { Level = 2 });

    public void Dispose() => game.Dispose();

    [Fact]
    public void ANewPlayerAnswersOnceSignsInAndIsKnownAtTheNextStart()
    {
        game.Asset<PushService>().IsPermitted = null;
        game.ConfirmsGuest = false;
        game.StartAnew();
        game.Choose("FacebookButton");
        game.Choose("CancelSheet");
        Assert.False(game.IsLocked);

        game.Choose("GuestButton");
        game.Choose("ConfirmFacebook");
        game.Choose("Account_otto");
        game.WaitForMainScene();
        // The player isn't asked about notifications before he has played.
        Assert.Null(game.TryFind("DenyNotifications"));
        Assert.Single(game.Journal, entry => entry.Name == "uninstall_token");
        game.Asset<PushService>().IsPermitted = false;
        string id = game.PlayerId;
        game.StartAnew();
        game.WaitForMainScene();
        game.Advance(5);

        Assert.Equal((id, "Otto"), (game.PlayerId, game.ValueOf("FullName")));
        Assert.Equal(["auto_login type=facebook"], game.Reported("auto_login"));
        Assert.Equal(2, game.Journal.Count(entry => entry.Name == "activate_app"));
        Assert.Contains("user_property login_type=fb", game.Reported("user_property"));
        game.Server.Act(turn =>
        {
            Assert.Equal(game.ValueOf("FcmToken"), turn.Player.Registrations.PushToken);
            Assert.Equal(game.Asset<AttributionService>().InstallationId, turn.Player.Registrations.AttributionId);
            Assert.Contains("Organic", turn.Player.Registrations.AttributionData);
        });
        game.Asset<EventJournal>().Write();
        string journal = File.ReadAllText(game.Asset<EventJournal>().FilePath);
        var login = game.Asset<DeviceLogins>();
        string[] secrets =
            [game.ValueOf("Jwt"), game.ValueOf("FcmToken"), game.ValueOf("FBAccessToken"), login.DeviceId, login.RefreshToken];
        Assert.DoesNotContain(secrets, journal.Contains);
    }

    /// <summary>
    /// The game may ask whether it can send notifications only after the player has run out of energy. A newcomer taps quickly to reach his
    /// first spin, and would answer the question without having read it.
    /// </summary>
    [Fact]
    public void NotificationsAreAskedForWhenTheEnergyIsGone_AndTheSettingsKnowTheAnswer()
    {
        game.StartAsGuest();
        game.Asset<PushService>().IsPermitted = null;
        game.Advance(10);
        Assert.Null(game.TryFind("AllowNotifications"));

        game.Energy = 0;
        game.Tap("SpinButton", 2);
        Assert.IsType<PanelHandlerOutOfOffer>(game.Top);
        game.PressKey(Key.Back);
        game.Advance(2);
        Assert.Null(game.TryFind("AllowNotifications"));
        game.Tap("SpinButton", 2);
        game.Choose("DenyNotifications");
        Assert.Equal((false, false), (game.IsLocked, game.Asset<PushService>().IsPermitted));
        game.Choose("Menu");
        game.Choose("MenuSettings");
        Assert.Equal([true, false, false], new[] { "Sound", "Chat", "Bell" }.Select(name => ((ToggleSwitch)game.Find(name)).IsOn));
    }

    [Fact]
    public void AGuestWhoConnectsKeepsTheGameAndIsPromisedAndGivenNamePortraitAndEnergyOnce()
    {
        game.StartAsGuest();
        string guest = game.PlayerId;
        long before = EnergyOwnedAndWaiting();
        Assert.Equal(50, game.Asset<RewardDataVariable>("RewardDataConnectWithFacebook").Value.GetEnergyReward());
        game.Choose("Menu");
        game.Choose("MenuConnect");
        game.Choose("Account_mara");
        game.WaitForMainScene();
        game.StartAnew();
        game.WaitForMainScene();

        Assert.Equal((guest, "Mara", before + 50), (game.PlayerId, game.ValueOf("FullName"), EnergyOwnedAndWaiting()));
        foreach (string image in (string[])[game.ValueOf("Image"), "b:yuna"])
        {
            var face = new Picture();
            game.Asset<PlayerPictures>().SetSpriteToImage(face, image);
            game.Advance(0.2);
            Assert.True(File.Exists(face.Source));
        }

        game.Asset<DeviceLogins>().LogOut();
        game.StartAsGuest();
        long owned = EnergyOwnedAndWaiting();
        Assert.False(game.Asset<FeatureUnlockController>().IsFacebookLoginButtonEnabled());
        game.Choose("Menu");
        Assert.DoesNotContain("+50", game.Find("MenuConnect").Words());
        game.Choose("MenuConnect");
        Assert.DoesNotContain(game.Asset<LocalizationManager>().SignInReplaces(), game.Top!.Object.Words());
        game.Choose("Account_yuna");
        game.WaitForMainScene();
        Assert.Equal((guest, "Mara", owned), (game.PlayerId, game.ValueOf("FullName"), EnergyOwnedAndWaiting()));
    }

    /// <summary>
    /// A player has logged out, and comes back with an account that his brother has used for a game of his own. He must be able to say
    /// which game is his, by the name and level of each.
    /// </summary>
    [Fact]
    public void WhoComesBackSaysByNameAndLevelWhichGameIsHis()
    {
        game.StartAsGuest();
        var (his, name) = (game.PlayerId, game.ValueOf("FullName"));
        game.Server.Act(turn => turn.Player.Restaurant.Level = 34);
        game.StartAnew();
        game.WaitForMainScene();

        string brothers = ComeBack("Account_otto", "NewGame", isNameAtStake: true);
        Assert.NotEqual(his, brothers);
        Assert.Equal(brothers, ComeBack("Account_otto", "Game_2"));
        Assert.Equal(his, ComeBack("Account_otto", "Game_34"));

        game.PassGreetings();
        game.Choose("Menu");
        game.Choose("MenuConnect");
        game.Choose("Account_otto");
        game.Choose("Game_34");
        Assert.Equal((his, false), (game.PlayerId, game.IsOn("IsFBLoggedIn")));
        Assert.Equal(his, ComeBack("Account_yuna", "Game_34", isNameAtStake: true));
        Assert.Equal("Yuna", game.ValueOf("FullName"));

        string ComeBack(string account, string choice, bool isNameAtStake = false)
        {
            game.ConfirmsGuest = false;
            game.Asset<DeviceLogins>().LogOut();
            game.StartAnew();
            game.Advance(1);
            Assert.Contains(name, game.Top!.Object.Words());
            game.Choose("ConfirmFacebook");
            game.Choose(account);
            Assert.Contains(name, game.Find("Game_34").Words());
            Assert.Equal(isNameAtStake, game.Top!.Object.Words().Contains(game.Asset<LocalizationManager>().GameChoiceReplaces()));
            game.Choose(choice);
            game.WaitForMainScene();
            return game.PlayerId;
        }
    }

    /// <summary>
    /// Brother and sister share a device, and each is greeted as the other one, who has played last. Both must still find their own games.
    /// </summary>
    [Fact]
    public void BrotherAndSisterEachGetTheirOwnGameWhoeverPlayedLast()
    {
        game.StartAsGuest();
        string his = game.PlayerId;
        game.Server.Act(turn => turn.Player.Restaurant.Level = 34);
        game.Asset<DeviceLogins>().LogOut();
        game.Host.Preferences.DeleteAll();
        game.ConfirmsGuest = false;
        game.StartAnew();
        game.Choose("GuestButton");
        game.Choose("ConfirmGuest");
        game.Choose("NewGame");
        game.WaitForMainScene();
        string hers = game.PlayerId;
        Assert.NotEqual(his, hers);

        Assert.Equal(his, ComeBackTo("Game_34"));
        Assert.Equal(hers, ComeBackTo("Game_2"));
        // The third login is automatic.
        game.StartAnew();
        game.WaitForMainScene();
        Assert.Equal(hers, game.PlayerId);

        string ComeBackTo(string choice)
        {
            game.StartAnew();
            game.Advance(1);
            game.Choose("OtherGame");
            game.Choose(choice);
            game.WaitForMainScene();
            return game.PlayerId;
        }
    }

    /// <summary>
    /// The player has chosen a new game that begins with a tutorial, which has no menu yet. A button must lead him back to the choice of
    /// all games. If he had begun a tutorial in his own game, he must find it where he left it.
    /// </summary>
    [Fact]
    public void TheTutorialOfSomebodyElsesGameLeadsBackToAllGames()
    {
        using var played = new ServicesGame(new() { HasTutorial = true });
        Begin("GuestButton");
        string first = played.PlayerId;
        InScene<FirstPlay>().SoftSkipTutorial();
        played.Advance(0.1);
        played.Server.Act(static turn => turn.Player.Restaurant.Level = 5);
        Assert.Null(played.TryFind("OtherGame"));
        played.ConfirmsGuest = false;
        played.Asset<GameChoice>().AskAnew();
        played.Advance(1.5);
        Begin("NewGame");
        Assert.NotEqual(first, played.PlayerId);
        played.Tap("StartTutorial", 1);
        played.Tap("OtherGame", 1.5);
        Begin("Game_5");
        Assert.Equal((first, "restaurant_complete"), (played.PlayerId, InScene<TutorialController>().CurrentTutorialStep?.StepEventName));

        T InScene<T>() where T : Component => played.Host.Scenes.Loaded.SelectMany(static scene => scene.GetAll<T>()).First();

        void Begin(string button)
        {
            if (button == "GuestButton") played.StartAnew();
            played.Tap(button);
            played.WaitForMainScene();
            played.Advance(2);
        }
    }

    /// <summary>
    /// The player chooses to begin a new game, and a request gets lost on the way there. He must not end up in his brother's game, and that
    /// game must not get his name.
    /// </summary>
    [Theory]
    [InlineData("login/games")]
    [InlineData("login/facebook")]
    public void ANewGameIsOnesOwnAlsoAfterALostRequest(string lost)
    {
        game.StartAsGuest();
        var (brother, name) = (game.PlayerId, game.ValueOf("FullName"));
        game.ConfirmsGuest = false;
        game.StartAnew();
        game.Advance(1);
        game.Choose("ConfirmFacebook");
        game.Server.Script = path => path == lost ? new(200, "") { IsCut = true } : null;
        game.Asset<BaseRequestList>().LastLoss = ServerCallEnd.Distrust;
        game.Choose("Account_otto");
        if (lost == "login/facebook") game.Choose("NewGame");
        game.Advance(4);
        Assert.IsType<PanelHandlerNoInternet>(game.Top);
        Assert.Contains(game.Asset<LocalizationManager>().PopupNoInternetInfo(), game.Top.Object.Words());

        game.Server.Script = static _ => null;
        if (lost == "login/facebook") game.StartAnew();
        else ((PanelHandlerNoInternet)game.Top).RetryConnectionClicked();
        game.Advance(1);
        if (lost == "login/games") game.Choose("NewGame");
        game.WaitForMainScene();
        Assert.NotEqual(brother, game.PlayerId);
        Assert.Equal(name, game.Server.Api.Act(brother, turn => turn.Player.Profile.FullName.Split(' ')[0]));
    }

    [Fact]
    public void ATokenThatIsRefusedTwiceLeadsBackToThePanel()
    {
        game.Server.Api.Faults.Always = new Fault { Status = 401, Path = "login/facebook" };
        game.StartAnew();
        game.Choose("FacebookButton");
        game.Choose("Account_mara");
        game.Choose("Account_mara");
        game.Advance(2);

        Assert.Equal(2, game.Server.Requests.Count(path => path == "login/facebook"));
        Assert.False(game.IsLocked || game.Asset<DeviceLogins>().IsFacebookLoggedIn);
        game.Tap("GuestButton");
        game.WaitForMainScene();
    }

    [Fact]
    public void TheGameStartsWithoutSocialNetworkAndAnalytics()
    {
        game.Faults.UnionWith([ServiceFault.SocialStart, ServiceFault.AnalyticsStart]);
        game.StartAnew();
        Assert.Null(game.TryFind("GuestButton"));
        game.Advance(2);
        Assert.DoesNotContain(game.Journal, entry => entry.Name == "activate_app");
        game.Choose("FacebookButton");
        game.Tap("GuestButton");
        game.WaitForMainScene();
        Assert.Empty(game.Reported("login"));
    }

    [Fact]
    public void TheDeveloperSceneReachesWhatTheGameHasNoButtonFor()
    {
        BistroGame.Start(game.Host, game.Settings with { ImpersonationAuthToken = InProcessServer.DeveloperToken }, "Services");
        game.Advance(1.5);
        string guest = game.PlayerId;
        game.Choose("coin_shop");
        game.Advance(5);
        game.Choose("CloseAd");
        Assert.Equal("coin_shop: paid", game.TextOf("Status"));

        game.Asset<DeviceLogins>().LogOut();
        game.Host.Secrets.Set("DeviceId", "another");
        game.Choose("Platform login");
        game.Choose("Account_yuna");
        Assert.Equal(2, game.Asset<IntVariable>("LoginType").Value);
        Assert.NotEqual(guest, game.PlayerId);
        game.Choose("Delete account");
        game.Choose("YesButton");
        Assert.Contains("apple-account/delete", game.Server.Requests);

        ((TextField)game.Find("Player id")).Value = guest;
        game.Choose("Developer login");
        Assert.StartsWith("Guest", game.TextOf("Status"));
    }

    private long EnergyOwnedAndWaiting()
    {
        long energy = 0;
        game.Server.Act(turn => energy = turn.Player.Wallet.Energy + turn.Player.Rewards.Pending.Sum(gift => gift.GetTotalEnergyReward()));
        return energy;
    }
}
