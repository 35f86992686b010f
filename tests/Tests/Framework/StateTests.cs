using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Tests.Framework;

public sealed class StateTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly StateVariableHolder states;

    public StateTests() => states = game.Asset<StateVariableHolder>("CurrentGameState");

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("Core MetaBuilding Heist", "MetaBuilding", "Core")]
    [InlineData("Core ShellGame Wild", "Core", "ShellGame")]
    [InlineData("ShellGame DefaultEmpty Wild", "Core", "Core")]
    public void AReturnLeadsToTheLastStateThatCanBeReturnedTo(string visited, string current, string previous)
    {
        foreach (string name in visited.Split(' ')) states.Value = game.Asset<EnumVariable>("GameState" + name);
        states.ReturnToPreviousState();
        Assert.Equal(("GameState" + current, "GameState" + previous), (states.GetCurrentStateName(), states.PreviousValue?.Name));
    }

    [Fact]
    public void AChangeRaisesExitEnterAndItsOwnEventAlsoWhenAListenerFails()
    {
        using var paged = new TestGame();
        var pages = paged.Asset<StateVariableHolder>("Pages");
        pages.Enums = [paged.Asset<EnumVariable>("Slot"), paged.Asset<EnumVariable>("Chefs")];
        pages.Value = pages.Enums[0];
        pages.Disabled[pages.Enums[0]] = paged.Asset<GameEvent>("SlotLeft");
        pages.Enabled[pages.Enums[1]] = paged.Asset<GameEvent>("ChefsEntered");
        new GameEventListener(paged.Asset<GameEvent>("SlotLeft"), () => throw new FormatException()).Enable();
        var heard = paged.Hear("SlotLeft", "ChefsEntered", "Pages.GameStateChanged", "GameStateChanged");

        pages.Value = pages.Enums[1];

        Assert.Equal(["SlotLeft", "ChefsEntered", "Pages.GameStateChanged"], heard);
        Assert.Single(paged.TakeFailures());
    }

    [Fact]
    public void APopupShowsByItselfAsOftenAsTheServerAllows()
    {
        var caps = game.Asset<PopupQueueVariable>();
        var id = new StringVariable { Value = "offer" };
        var config = game.Asset<ArenaConfig>();
        config.ConfigId = "spring";
        caps.StringVariableConfigDictionary.Elements[id] = config;
        caps.Value[id] = new Popup { Id = "offer", ShouldShowOnce = true, DailyLimit = 2 };

        Assert.True(caps.CanShowPopup(id));
        caps.MarkPopupShown(id);
        Assert.False(caps.CanShowPopup(id));
        config.ConfigId = "summer";
        Assert.True(caps.CanShowPopup(id));
        caps.MarkPopupShown(id);
        config.ConfigId = "autumn";
        Assert.False(caps.CanShowPopup(id));
        caps.ResetDailyCounts();
        Assert.True(caps.CanShowPopup(id));
    }

    [Fact]
    public void FeaturesOpenWithTheLevelOrAllAtOnceOnTheArena()
    {
        var gates = game.Asset<FeatureUnlockController>();
        gates.PlayerEnergyConfig.LevelToUnlock = 7;
        gates.PlayerLevel.Value = 9;
        Assert.True(gates.IsWardrobeEnabled() && gates.IsExtraEnergyUnlocked());
        Assert.False(gates.IsTournamentEnabled() || gates.IsExtraShieldUnlocked());

        gates.PlayerLevel.Value = 1;
        Assert.False(gates.IsRewardCalendarEnabled() || gates.IsExtraEnergyUnlocked());
        gates.CurrentArenaStatus.Value = gates.ArenaStatusOnCurrentArena;
        Assert.True(gates.IsTournamentEnabled() && gates.IsExtraEnergyUnlocked() && gates.IsExtraShieldUnlocked());
        Assert.False(gates.IsTopBarHamburgerMenuEnabled());
    }
}
