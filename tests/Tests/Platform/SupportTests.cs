using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Tests.Ui;

namespace Bistro.Tests.Platform;

public sealed class SupportTests : IDisposable
{
    private readonly ServicesGame game = new();

    private int Unread => game.Asset<IntVariable>("HelpshiftUnreadMessageCount").Value;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AnAnswerComesAlsoAfterARestartToThatPlayerAndIsUnreadUntilSeen()
    {
        StartAs("ann");
        game.Raise("OpenHelpshift");
        game.Advance(0.6);
        game.Host.Input.Type("My oven is cold, and the corgi has eaten all the pizza");
        game.Choose("SendToSupport");
        game.Choose("CloseSupport");

        StartAs("bob");
        game.Advance(3);
        StartAs("ann");
        Assert.Equal(0, Unread);
        game.Advance(4);
        Assert.Equal(1, Unread);
        StartAs("bob");
        Assert.Equal(0, Unread);

        StartAs("ann");
        game.Raise("OpenHelpshift");
        game.Advance(1);
        Assert.Equal(0, Unread);
        var lines = game.Host.Scenes.Persistent.GetAll<SupportSheet>().Single().Object.Find("SupportChat")!.Children[0].Children;
        Assert.Equal((4, "Hello"), (lines.Count, lines[0].Words().Single()));
        // Nobody may believe that a person has read about his sorrows.
        Assert.All([lines[1], lines[3]], answer => Assert.Contains("I can't read", answer.Words().Single()));
    }

    private void StartAs(string playerId)
    {
        game.Host.Clear();
        game.Asset<StringVariable>("PlayerId").Value = playerId;
        game.Put(new HelpshiftManager());
        game.Advance(0.1);
    }
}
