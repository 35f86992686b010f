using Bistro.GameServer;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Players;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

/// <summary>Tests what the server does for all features alike, with features that are made up for the tests.</summary>
public class RulebookTests
{
    private static ServerPlayer With(Action<Rulebook> feature) => new(new() { Level = 3 }, rules: new([Spins.Register, feature]));

    [Theory]
    [InlineData("GET", "club/leave", "left")]
    [InlineData("GET", "club/a%2Fb", "club a/b")]
    [InlineData("GET", "club/search?x=1&q=caf%C3%A9%20%26", "search café &")]
    [InlineData("GET", "club/search", "search ")]
    [InlineData("GET", "club/a/kick/b", "a kicks b")]
    [InlineData("POST", "club/a/bet", "a 3")]
    public void ARouteGetsItsVariablePartsAndAFixedWordWins(string method, string path, string answer)
    {
        using var player = With(rules =>
        {
            rules.Get("club/{id}", 1, (_, id) => $"club {id}");
            rules.Get("club/leave", 1, _ => "left");
            rules.Get("club/search?q={text}", 1, (_, text) => $"search {text}");
            rules.Get("club/{id}/kick/{member}", 1, (_, id, member) => $"{id} kicks {member}");
            rules.Post<RequestSpinData>("club/{id}/bet", 1, (_, id, body) => $"{id} {body.Bet}");
            Assert.Throws<InvalidOperationException>(() => rules.Get("club/{name}", 1, _ => ""));
        });
        Assert.Equal(answer, WireJson.Read<string>(player.Send(method, path, 1, """{"bet":3}""").Body));
    }

    [Fact]
    public void ASharedRecordChangesOnceForARepeatedRequestAndNotAtAllForAFailedOne()
    {
        int told = 0;
        using var player = With(rules => rules.Get("club/join/{name}", 1, (turn, name) =>
        {
            var club = turn.Shared.FindOrAdd<Club>("first");
            club.Members.Add(name);
            turn.Shared.AfterSaving += () => told++;
            return name == "thief" ? throw new RefusedException(400) : club.Members;
        }));
        string Join(string name, string requestId) => player.Send("GET", $"club/join/{name}", 1, requestId: requestId).Body;

        Assert.Equal("""["ann"]""", Join("ann", "a"));
        Assert.Equal("", Join("thief", "b"));
        Assert.Equal("""["ann","bob"]""", Join("bob", "a"));
        Assert.Equal("""["ann"]""", Join("ann", "a"));
        Assert.Equal(["ann", "bob"], Assert.Single(player.Act(turn => turn.Shared.All<Club>())).Members);
        Assert.Equal(2, told);

        player.Act(turn => turn.Shared.Remove<Club>("first"));
        Assert.Empty(player.Act(turn => turn.Shared.All<Club>()));
    }

    /// <summary>
    /// Other players see only a sketch of a player, which the server keeps in memory. It must always agree with what is saved of him: after
    /// requests that succeed or fail, after a deleted account, and after a restart.
    /// </summary>
    [Fact]
    public void APlayerLooksToOthersAsHeWasSavedWhateverBecomesOfARequest()
    {
        string folder = Directory.CreateTempSubdirectory("bistro-test-").FullName;
        bool isRefused = false;
        using (var player = Open())
        {
            string[] others = [LogIn(player, "ann"), LogIn(player, "bob")];
            Assert.Equal(400, player.Send("GET", $"rob/{others[1]}/caught", 1).Status);
            AssertAllAreAsSaved(player, coins: 20_000);
            Assert.Equal(200, player.Send("GET", $"rob/{others[1]}/unseen", 1).Status);
            AssertAllAreAsSaved(player, coins: 7);

            // Ann's next login deletes her old game, and then begins a new one or fails.
            player.Api.Act(others[0], turn => turn.Player.Profile.IsDeletionRequested = true);
            player.Clock.Now += TimeSpan.FromMinutes(1);
            isRefused = true;
            Assert.Equal(400, player.Before("login/guest", 2, """{"deviceId":"ann"}""").Status);
            isRefused = false;
            player.LogInAgain();
            AssertAllAreAsSaved(player, coins: 7);
            Assert.NotEqual(others[0], LogIn(player, "ann"));
            AssertAllAreAsSaved(player, coins: 7);
        }
        using (var player = Open()) AssertAllAreAsSaved(player, coins: 7);
        Directory.Delete(folder, recursive: true);

        ServerPlayer Open() => new(Scenario.Real, folder, rules: new([.. Features.All, rules =>
        {
            rules.Get("rob/{id}/{end}", 1, (turn, id, end) =>
            {
                Rivals.Find(turn, id)!.Structures.Farm = 11;
                turn.Of(id)!.Player.Wallet.Coin = 7;
                return end == "caught" ? throw new RefusedException(400) : new { };
            });
            rules.OnLogin += (_, _) =>
            {
                if (isRefused) throw new RefusedException(400);
            };
        }]));

        static string LogIn(ServerPlayer player, string device) =>
            player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = device }).Player!.Id!;
    }

    private static void AssertAllAreAsSaved(ServerPlayer player, long coins) => player.Act(turn =>
    {
        var saved = turn.Shared.All<PlayerRecord>().ConvertAll(record => new PlayerSketch(record));
        Assert.Equal(saved.Select(WireJson.Write), turn.Shared.Sketches.Select(WireJson.Write));
        Assert.Equal((3, coins), (saved.Count, saved.Min(sketch => sketch.Looks.Coins)));
    });

    [Theory]
    [InlineData("state", 2)]
    [InlineData("init", 5)]
    public void ARepeatedRequestBringsTheNewsOfItsLostReplyAndThePresentWallet(string path, int version)
    {
        using var player = With(rules => rules.OnState += (turn, state) =>
        {
            var waiting = turn.Shared.FindOrAdd<Club>("news").Members;
            state.UnreadNews!.AddRange(waiting.Select(name => new NewsItemDto { RelevantPlayer = new() { Name = name } }));
            waiting.Clear();
        });
        StateDto AskAfterRaidBy(string name)
        {
            player.Act(turn => turn.Shared.FindOrAdd<Club>("news").Members.Add(name));
            player.Act(turn => turn.Player.Wallet.Coin = name.Length);
            string reply = player.Send("GET", path, version, requestId: "a").Body;
            return path == "init" ? WireJson.Read<InitV5Dto>(reply).State : WireJson.Read<StateDto>(reply);
        }

        AskAfterRaidBy("ann");
        var repeat = AskAfterRaidBy("bobby");
        Assert.Equal(["ann", "bobby"], repeat.UnreadNews!.Select(item => item.RelevantPlayer!.Name));
        Assert.Equal(5, repeat.Wallet!.Coin);
        Assert.Empty(player.State.UnreadNews!);
    }

    [Fact]
    public void EveryBalanceAndAFeaturesOwnRewardAreCredited()
    {
        var hats = new List<(long, Trigger)>();
        using var player = With(rules => rules.Reward("hat", (_, value, trigger) => hats.Add((value, trigger))));
        string[] balances =
        [
            "coin", "star", "energy", "shield", "crown", "arcade_token", "trail_item", "diamond", "chef_food", "chef_exp", "trident",
            "wheel_token", "egypt_key", "merchant_token",
        ];
        foreach (string name in balances)
        {
            player.Act(turn => turn.Player.Wallet = new());
            player.Act(turn => Prizes.Credit(turn, Trigger.Calendar, new RewardDataObject(name, 2)));
            var wallet = WireJson.Read<Dictionary<string, long>>(WireJson.Write(player.Act(turn => turn.Player.Wallet)));
            Assert.Equal(name.Replace("_", ""), Assert.Single(wallet, balance => balance.Value == 2).Key, ignoreCase: true);
        }
        player.Act(turn => Prizes.Credit(turn, Trigger.Calendar, new RewardDataObject("hat", 7)));
        Assert.Equal([(7, Trigger.Calendar)], hats);
    }

    [Fact]
    public void SpinsAreCountedAndOnlyThoseWithoutCoinsAreQuiet()
    {
        var counts = new Dictionary<PlayerAction, long>();
        int quiet = 0;
        using var player = With(rules =>
        {
            rules.OnCount += (_, action, amount) => counts[action] = counts.GetValueOrDefault(action) + amount;
            rules.OnQuietMoment += _ => quiet++;
        });
        long coins = player.Act(turn => turn.Player.Wallet.Coin);
        int withoutCoins = 0;
        for (int i = 0; i < 20; i++)
        {
            // Removes a raid that the last spin may have started, as the next spin would pay for it.
            player.Act(turn => turn.Player.Raids = new());
            long before = player.Act(turn => turn.Player.Wallet.Coin);
            if (player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 2 }).State!.Wallet!.Coin == before) withoutCoins++;
        }
        Assert.Equal(withoutCoins, quiet);
        Assert.Equal((40, player.State.Wallet!.Coin - coins), (counts[PlayerAction.SpendEnergy], counts[PlayerAction.WinCoins]));
    }

    [Fact]
    public void APlayerSavedBeforeAnyFeaturePlaysOn()
    {
        using var player = new ServerPlayer(Scenario.Real);
        string old = """{"id":"ID","restaurant":{"level":12},"profile":{"tutorialCompleted":true},"gone":{"x":1}}""";
        player.Act(turn => turn.Shared.Put(turn.Player.Id, WireJson.Read<PlayerRecord>(old.Replace("ID", turn.Player.Id))));
        Assert.Equal(12, player.Get<InitV5Dto>("init", 5).State.Restaurant!.Level);
        Assert.True(player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 1 }).IsSuccess);
    }

    [Theory]
    [InlineData("  Ann ", "Ann", "Ann")]
    [InlineData("A\nnn\0", null, "Ann")]
    [InlineData("Annabel", null, "Annab")]
    [InlineData("Anna😀", null, "Anna")]
    [InlineData("\u200B\u3164", null, "")]
    [InlineData("\u202EAnn", null, "Ann")]
    [InlineData(null, null, "")]
    public void APlayersNameIsRefusedOrFitted(string? text, string? accepted, string fitted) =>
        Assert.Equal((accepted, fitted), (PlayerText.CheckedName(text, 5), PlayerText.Fitted(text, 5)));

    private sealed class Club
    {
        public List<string> Members { get; set; } = [];
    }
}
