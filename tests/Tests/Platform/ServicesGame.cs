using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.GameServer;

namespace Bistro.Tests.Platform;

/// <summary>Starts the whole game, for tests of how it works with outside services such as the store, ads and notifications.</summary>
public sealed class ServicesGame(Scenario? scenario = null) : ClientGame(scenario)
{
    public HashSet<ServiceFault> Faults => Asset<ServiceFaults>().Switched;
    public string PlayerId => ValueOf("PlayerId");

    public string ValueOf(string variable) => Asset<StringVariable>(variable).Value;

    public void StartAnew()
    {
        BistroGame.StartAnew(Host);
        Advance(0.6);
    }

    public void StartAsGuest()
    {
        StartAnew();
        if (TryFind("GuestButton") is { } guest) Tap(guest);
        WaitForMainScene();
        PassGreetings();
    }

    /// <summary>Closes all popups that come up, such as the offers that greet the player after the start.</summary>
    public void PassGreetings()
    {
        Advance(1.5);
        while (Top != null)
        {
            PressKey(Key.Back);
            Advance(1.5);
            Assert.InRange(Host.Time.Now, 0, 120);
        }
    }

    public void WaitForMainScene() => Until(() => Host.Scenes.Loaded is [{ Name: SceneNames.Main }]);

    /// <summary>Taps a button, and waits until whatever it opens or closes has come to rest.</summary>
    public void Choose(string button) => Tap(button, 0.6);

    /// <summary>Collects the reward that is shown next, and waits until it has flown to its counter.</summary>
    public void ClaimReward()
    {
        Until(() => TryFind("Claim") != null);
        Advance(1.2);
        Tap("Claim");
        Advance(4);
    }

    public void Send(string address) => AddressInbox.Send(Host.Options.DataFolder, address);
}
