using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.GameServer;

namespace Bistro.Tests.Platform;

/// The whole game, for tests of what it does with the outside services.
public sealed class ServicesGame(Scenario? scenario = null) : ClientGame(scenario)
{
    public HashSet<ServiceFault> Faults => Get<ServiceFaults>().Switched;
    public bool IsLocked => Get<LockStateController>().IsAnyObjectIdLocking();
    public int Energy => Asset<IntVariable>("PlayerEnergy").Value;
    public string PlayerId => TextOf("PlayerId");

    public T Get<T>() where T : Asset => Asset<T>(typeof(T).Name);

    public string TextOf(string variable) => Asset<StringVariable>(variable).Value;

    public void Restart()
    {
        BistroGame.StartAnew(Host);
        Advance(0.6);
    }

    public void StartAsGuest()
    {
        Restart();
        Tap("GuestButton");
        WaitForMainScene();
        PassGreetings();
    }

    /// Closes the offers that greet a player.
    public void PassGreetings()
    {
        Advance(1.5);
        while (Get<VisiblePanels>().Top != null)
        {
            PressKey(Key.Back);
            Advance(1.5);
            Assert.InRange(Host.Time.Now, 0, 120);
        }
    }

    public void WaitForMainScene() => WaitUntil(() => Host.Scenes.Loaded is [{ Name: SceneNames.Main }]);

    public void WaitUntil(Func<bool> isReached)
    {
        for (int i = 0; i < 100 && !isReached(); i++) Advance(0.2);
        Assert.True(isReached());
    }

    /// Taps, and waits for sheets to come and go.
    public void Choose(string button)
    {
        Tap(button);
        Advance(0.6);
    }

    /// Takes the reward that is shown next, and waits until it has flown to its counter.
    public void ClaimReward()
    {
        WaitUntil(() => TryFind("Claim") != null);
        Advance(1.2);
        Tap("Claim");
        Advance(4);
    }

    public void Send(string address) => AddressInbox.Send(Host.Options.DataFolder, address);
}
