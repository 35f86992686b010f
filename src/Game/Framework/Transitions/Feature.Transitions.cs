using Bistro.Game.Framework;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// The feature's way to another screen: Transition(type).StartsOn("…").ConfirmedBy("…").
    protected Transition Transition(TransitionType type) => Assets.Get<Transitions>()[type];

    /// The same for a mini-game, whose scene is loaded behind the curtain and unloaded on the way back; add ReturnsOn("…").
    protected Transition MiniGame<T>(TransitionType type) where T : MiniGameScene, new()
    {
        var transition = Transition(type);
        Scene(transition.Scene!, () => new T { WayBack = transition.WayBack!.Type });
        return transition;
    }
}
