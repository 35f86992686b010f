using System.Numerics;
using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Rewards;
using Bistro.Game.Social;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

public sealed class RewardViewTests : IDisposable
{
    private readonly TestGame game = new();

    public RewardViewTests() => game.Asset<ChestConfig>().ParseChestConfig(
    [
        new()
        {
            SkinId = 1, Name = "CommonChest", DisplayType = DisplayType.Default,
            Content = [new() { Name = "card", Value = 4 }, new() { Name = "coin", MinValue = 1000, MaxValue = 2500 },
                new() { Name = "joker", Value = 1 }],
        },
        new() { SkinId = 5, Name = "NoSuchSkin", DisplayType = DisplayType.Pinata },
    ]);

    public void Dispose() => game.Dispose();

    [Fact]
    public void AmountsAddUpInCopies_AndAnOutfitIsWorthMost()
    {
        var items = Bundle("coin 100", "chest 1", "coin 50", "chest 1", "skin 7", "card 101").ContainedRewards;

        Assert.Equal([150, 1, 1, 7, 101], RewardRules.CombineRewards(items).Select(item => item.Value));
        Assert.Equal(100, items[0].Value);
        Assert.Equal(99_000, RewardRules.GetMostValuableRewardValue(items));
        Assert.Equal(0, RewardRules.GetMostValuableRewardValue(Bundle("emote 1").ContainedRewards));
        Assert.Equal(" 100<size=35><sprite name=\"Rewards_coin\"></size> + 1<size=35><sprite name=\"Rewards_chest\"></size>",
            RewardTexts.GetIconTextWithValueForAllRewards(items.Take(2)));
    }

    [Fact]
    public void ATieredPrizeIsTheFirstThingNotYetOwned()
    {
        var config = game.Asset<TieredRewardConfig>();
        game.Asset<TeamConfig>().PlayerEmotesList.Add(new(4));
        RewardData normal = Bundle("coin 5"), tiers = Bundle("emote 4", "card 305", "emote 5");

        Assert.Equal([305], config.GetTieredReward(tiers, normal).ContainedRewards.Select(item => item.Value));
        Assert.Equal([5, 305], config.CombineTieredReward(tiers, normal).ContainedRewards.Select(item => item.Value));
        Assert.Same(normal, config.GetTieredReward(Bundle("emote 4"), normal));
    }

    [Fact]
    public void TheGridShowsTheLastItemFirstAndUsesItsItemsAgain()
    {
        var grid = new UIRewardBackground { Size = new(600, 200) };
        grid.SetRewards(Bundle("coin 1500", "card 100", "chest 5", "chest 99"));
        game.Show(grid);
        var first = grid.Items.ToArray();

        Assert.Equal(first.Reverse(), first.OrderBy(item => item.Position.X));
        Assert.Equal([new("coin"), new("card", "Deck"), new("chest_pinata", "NoSuchSkin"), new RewardLook("chest_default")],
            first.Select(item => item.Figure.Look));
        Assert.Equal([true, true, false, false], first.Select(item => item.RewardText.IsActive));

        grid.SetRewards(Bundle("energy 1", "joker 1"));
        Assert.Same(first[0], Assert.Single(grid.Items));
        Assert.Single(grid.Cards);
    }

    [Fact]
    public void ABundleThatIsShownIsLaidOutAgainOnlyWhenItHasChanged()
    {
        var grid = game.Show(new UIRewardBackground());
        var bundle = new RewardData("bag", null, [new("coin", 1)]);
        grid.SetRewards(bundle);
        grid.EnableTickObjects();
        grid.SetRewards(bundle);
        Assert.True(grid.Items[0].Tick.IsActive);

        bundle.ContainedRewards[0].Value = 2000;
        grid.SetRewards(bundle);
        Assert.Equal("2K", grid.Items[0].RewardText.Value);
    }

    [Fact]
    public void TheWorldHolderSetsOutItemsBeforeCards()
    {
        var holder = game.Show(new WorldRewardHolder());
        holder.SetRewards(Bundle("joker 1", "coin 500", "energy 20"));
        holder.SetScaleForCurrentlyActiveWorldRewardObjectsCount();
        holder.RepositionForCurrentlyActiveWorldRewardObjectsCount(2);

        Assert.Equal([YUp.World(-1.7f, 0), Vector2.Zero], holder.Items.Select(item => item.Position));
        Assert.Equal((YUp.World(1.7f, 0), new Vector2(0.35f * 1.4f)), (holder.Cards[0].Position, holder.Cards[0].Scale));

        holder.SetShowRewardAsGiftbox(true, 7);
        holder.SetRewards(null);
        Assert.Equal(RewardLook.GiftBox(3), Assert.Single(holder.Items).Figure.Look);
    }

    [Fact]
    public void AChestInTheWorldIsExplainedOnTheScreen_AndItsLockGoesWhateverIsTappedNext()
    {
        var panel = new UIRewardContentPanel();
        var holder = new WorldRewardHolder { Position = new(270, -620) };
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { holder, panel } });
        holder.SetRewards(Bundle("chest 1"));
        holder.ToggleClickableComponentOfWorldRewardObjects(true);

        game.Tap(holder);
        game.Advance(0.5);
        var body = panel.ChestContentPanel.PanelBackground;
        Assert.Equal("1K-2.5K", ((UIRewardObject)body.Find("coin")!).RewardText.Value);
        Assert.NotNull(game.TryFind("JokerLine"));
        Assert.True(body.ToCanvas(body.Size).X < 630 && body.ToCanvas(default).Y > holder.CanvasPosition.Y);
        Assert.True(game.IsLocked);

        panel.ChestClicked(1, holder);
        game.Advance(2);
        Assert.False(panel.ChestContentPanel.IsVisible || game.IsLocked);

        game.Tap(holder);
        game.Advance(0.5);
        TapBeside(panel.ChestContentPanel);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void BoostersAndMiniGamesExplainThemselves_UntilTheirRewardGoes()
    {
        game.Asset<BoosterDataDictionary>().AddBoosterDataToStaticMap("ultra_attack",
            new(25, BoosterType.UltraAttack, 0, 3600, 3600, 3));
        game.Show<SceneObject>(new RewardStyleScene());
        var popOut = UIRewardContentPanel.Of(game.Host)!.RewardContentPanel;

        game.Tap("coin");
        Assert.False(popOut.IsVisible);
        foreach (string name in new[] { "shell_game", "eagle_game", "bet_blast", "cards_boom", "village_mania", "ultra_attack" })
        {
            game.Tap(name);
            Assert.True(popOut.IsVisible);
        }
        Assert.Equal(["Every attack hits 3 times!", "Limited time: 1h"],
            new[] { "Value", "Time" }.Select(name => ((Text)popOut.Find(name)!).Value));

        game.Find("Grid").IsActive = false;
        game.Advance(0.4);
        Assert.False(popOut.IsVisible);
    }

    [Fact]
    public void TheBagShowsWhatHasFlownIntoIt()
    {
        game.Show<SceneObject>(new RewardStyleScene());
        var isWorldBlocked = game.Asset<BoolVariable>("IsUISoftBlockWorldObjects");
        game.Tap("Bag");
        Assert.Null(game.TryFind("BagContent"));

        for (int i = 0; i < 4; i++)
        {
            game.Tap("To the bag");
            game.Tap("Tokens");
            game.Advance(0.8);
        }
        game.Tap("Bag");
        game.Advance(0.5);
        var content = (PopOut)game.Find("BagContent");
        Assert.Equal(new Vector2(460, 160), content.PanelBackground.Size);
        Assert.Equal(500_000, ((UIRewardObject)content.Find("coin")!).Reward.Value);
        Assert.True(isWorldBlocked.Value);
        // A closing curtain must cover the bag.
        Assert.InRange(content.Layer, Layers.Flights, Layers.Curtain - 1);

        game.Advance(2);
        Assert.False(content.IsVisible || isWorldBlocked.Value);

        game.Tap("Bag", seconds: 0.5);
        TapBeside(content);
        Assert.False(isWorldBlocked.Value);
    }

    /// <summary>The open panel keeps the player from playing, so it must go as soon as he taps anywhere else, but not if he taps it.</summary>
    private void TapBeside(PopOut panel)
    {
        game.Tap(panel.PanelBackground);
        Assert.False(panel.IsClosing);
        game.Tap(new Vector2(320, 1300));
        game.Advance(0.4);
        Assert.False(panel.IsVisible);
    }

    private static RewardData Bundle(params string[] items) =>
        new(null, null, [.. items.Select(item => item.Split(' ')).Select(words => new RewardDataObject(words[0], long.Parse(words[1])))]);
}
