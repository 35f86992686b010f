using Bistro.Game.Framework;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>The feature's way to another screen: Transition(type).StartsOn("…").ConfirmedBy("…").</summary>
    protected Transition Transition(TransitionType type) => Assets.Get<Transitions>()[type];

    /// <summary>
    /// The same for a mini-game, whose scene is loaded behind the curtain and unloaded on the way back; add ReturnsOn("…").
    /// </summary>
    protected Transition MiniGame<T>(TransitionType type) where T : MiniGameScene, new()
    {
        var transition = Transition(type);
        Scene(transition.Scene!, () => new T { WayBack = transition.WayBack!.Type });
        return transition;
    }
}
