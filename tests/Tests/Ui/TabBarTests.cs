using Bistro.Game.DevTools;

namespace Bistro.Tests.Ui;

public sealed class TabBarTests
{
    [Fact]
    public void TheSwitcherLeadsToTheTabsOfWhichTheFirstTwoStayLocked()
    {
        using var game = new TestGame();
        var switcher = game.Put(new TabBarShowcase()).Object.GetAll<UIController>().Single();
        foreach (string button in new[] { "ToMenu", "ToGame", "Tab1" }) Tap(button);
        Assert.True(switcher.IsCurrentlyOnGameScreen && !switcher.PanelMainMenu.IsActive);
        Assert.Equal(0, game.Find("TabPages").Position.X);

        Tap("Tab3");
        Assert.Equal((-640, 115), (game.Find("TabPages").Position.X, game.Find("Highlight").Position.X));
        Assert.Equal((160, 100), (game.Find("Tab3").Size.X, game.Find("Tab2").Size.X));

        void Tap(string name)
        {
            game.Tap(name);
            game.Advance(0.6);
        }
    }
}
