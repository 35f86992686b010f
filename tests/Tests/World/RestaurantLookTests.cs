using Bistro.Game.Framework;
using Bistro.GameServer.Calendar;
using Bistro.Tests.GameServer;

namespace Bistro.Tests.World;

public class RestaurantLookTests
{
    private readonly MetaLevelMapDictionary looks = new();

    [Fact]
    public void ALookComesBackInAnotherLightAndNotWithinEightLevels()
    {
        int[] shown = [.. Enumerable.Range(1, 80).Select(looks.ArtLevelOf)];
        Assert.All(Enumerable.Range(0, 72), first => Assert.Equal(9, shown.Skip(first).Take(9).Distinct().Count()));
        Assert.Equal(80, Enumerable.Range(1, 80).Select(level => (shown[level - 1], looks.LightOf(level))).Distinct().Count());
        Assert.Equal(Enumerable.Range(1, 16), shown.Distinct());
        Assert.Equal(61, Array.IndexOf(shown, 13) + 1);
    }

    [Fact]
    public void NoTwoRestaurantsOfTheArenaLookAlike()
    {
        using var player = new ServerPlayer(new() { Level = 81, Events = [EventKind.ArenaSeason] });
        Assert.Distinct(player.State.Arena!.AvailableRestaurants!.Select(looks.ArtLevelOf));
    }
}
