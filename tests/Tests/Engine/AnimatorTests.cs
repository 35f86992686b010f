using System.Numerics;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public class AnimatorTests
{
    private readonly Log log = new();

    private AnimatorController Door => new()
    {
        new("Closed") { Motion = target => target.MoveTo(Vector2.Zero, 0.1f) },
        new("Opening") { On = "Open", Motion = target => target.MoveTo(new Vector2(100, 0), 1), Next = "Opened", Behaviour = log },
        new("Opened") { Exits = { ["Close"] = "Closed" } },
        new("Locked") { When = animator => animator.GetInt("Locks") > 1, Exits = { ["Close"] = "Closed" } },
    };

    [Fact]
    public void TriggersConditionsAndEndsLeadFromStateToState()
    {
        using var game = new TestGame();
        var animator = new Animator { Controller = Door };
        var door = game.Show(new SceneObject { Components = { animator } });

        animator.SetTrigger("Close");
        game.Advance(0.2);
        Assert.True(animator.IsInState("Closed"));

        animator.SetTrigger("Open");
        animator.Speed = 2;
        game.Advance(0.25);
        Assert.True(animator.IsInState("Opening"));
        Assert.Equal(50, door.Position.X, 3f);

        // "Close" was triggered when the door was closed already. It counts as soon as the door is open.
        game.Advance(0.5);
        Assert.True(animator.IsInState("Closed"));

        animator.SetInt("Locks", 2);
        game.Advance(0.1);
        Assert.True(animator.IsInState("Locked"));
        Assert.Equal(["enter", "exit"], log.Calls);
    }

    [Fact]
    public void ItCanBeginWithATriggersWay_WhichWaitsWhileTheObjectIsOff()
    {
        using var game = new TestGame();
        var animator = new Animator { Controller = Door };
        var door = game.Show(new SceneObject { Components = { animator } });
        animator.Rebind("Open");
        Assert.True(animator.IsInState("Opening"));

        door.IsActive = false;
        animator.Rebind("Open");
        door.IsActive = true;
        game.Advance(0.1);
        Assert.True(animator.IsInState("Opening"));
    }

    [Fact]
    public void SwitchingOffAndOnOrRebindingStartsAnew()
    {
        using var game = new TestGame();
        var animator = new Animator { Controller = Door };
        var door = game.Show(new SceneObject { Components = { animator } });
        foreach (var restart in new Action[] { animator.Rebind, () => (door.IsActive, door.IsActive) = (false, true) })
        {
            animator.SetTrigger("Open");
            game.Advance(0.5);
            Assert.True(animator.IsInState("Opening"));
            animator.SetTrigger("Close");
            restart();
            game.Advance(0.5);
            Assert.True(animator.IsInState("Closed"));
            Assert.Equal(0, door.Position.X);
        }
    }

    private sealed class Log : AnimatorBehaviour
    {
        public List<string> Calls { get; } = [];

        protected override void OnStateEnter(Animator animator) => Calls.Add("enter");
        protected override void OnStateExit(Animator animator) => Calls.Add("exit");
    }
}
