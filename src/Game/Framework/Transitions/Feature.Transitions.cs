using Bistro.Game.Framework;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>
    /// The transition to one of the feature's screens. Use it like this: Transition(type).StartsOn("…").ConfirmedBy("…").
    /// </summary>
    protected Transition Transition(TransitionType type) => Assets.Get<Transitions>()[type];

    /// <summary>
    /// The transition to a mini-game, whose scene is loaded behind the curtain and unloaded on the way back. Add ReturnsOn("…") to it.
    /// </summary>
    protected Transition MiniGame<T>(TransitionType type) where T : MiniGameScene, new()
    {
        var transition = Transition(type);
        Scene(transition.Scene!, () => new T { WayBack = transition.WayBack!.Type });
        return transition;
    }
}
