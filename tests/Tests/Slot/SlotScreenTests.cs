using Bistro.Game.Framework;

namespace Bistro.Tests.Slot;

public sealed class SlotScreenTests
{
    [Fact]
    public void FirefliesDanceOnlyByMoonlight()
    {
        using var game = new SlotGame();
        var looks = game.Asset<MetaLevelMapDictionary>();
        foreach (int level in Enumerable.Range(1, 80))
        {
            game.Asset<IntVariable>("PlayerLevel").Value = level;
            game.Raise("ResponsePlayerState");
            Assert.Equal(looks.LightOf(level).Sky == "moonlight", game.TryFind("Fireflies") != null);
        }
    }
}
