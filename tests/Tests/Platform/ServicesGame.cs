using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.GameServer;

namespace Bistro.Tests.Platform;

/// The whole game, for tests of what it does with the outside services.
public sealed class ServicesGame(Scenario? scenario = null) : ClientGame(scenario)
{
    public HashSet<ServiceFault> Faults => Get<ServiceFaults>().Switched;
    public bool IsLocked => Get<LockStateController>().IsAnyObjectIdLocking();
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

    public void Send(string address) => AddressInbox.Send(Host.Options.DataFolder, address);
}
