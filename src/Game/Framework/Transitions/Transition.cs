namespace Bistro.Game.Framework;

/// <summary>One way to another screen: the curtain closes, waits for its number of confirmations, raises CoveredEvent and opens.</summary>
public sealed class Transition(TransitionType type, TransitionGroups groups, TransitionCurtainType curtain, int confirmations)
{
    private Func<string?>? seasonalLabel;

    public TransitionType Type => type;
    public TransitionGroups Groups => groups;
    public TransitionCurtainType Curtain => curtain;
    public int Confirmations => confirmations;

    /// <summary>Leads back from a side screen.</summary>
    public bool IsReturn { get; init; }

    /// <summary>The scene of a mini-game, the content that is downloaded for it, and the transition that leaves it.</summary>
    public string? Scene { get; init; }
    public string? Label { get => seasonalLabel?.Invoke() ?? field; init; }
    public Transition? WayBack { get; init; }

    /// <summary>Raised when the screen is covered and all is confirmed: the moment to swap what is shown.</summary>
    public string CoveredEvent => $"{type}Covered";

    public List<string> StartEvents { get; } = [];
    internal List<string> ConfirmationEvents { get; } = [];
    internal List<string> RequestEvents { get; } = [];

    public Transition StartsOn(params string[] events) => With(StartEvents, events);

    /// <summary>Each of these events counts as one confirmation while this transition runs.</summary>
    public Transition ConfirmedBy(params string[] events) => With(ConfirmationEvents, events);

    /// <summary>Raised once the curtain has closed, to ask for what the next screen needs.</summary>
    public Transition Requests(params string[] events) => With(RequestEvents, events);

    /// <summary>The events that leave the mini-game.</summary>
    public Transition ReturnsOn(params string[] events) => With(WayBack!.StartEvents, events);

    /// <summary>A label that takes the place of the usual one whenever there is one.</summary>
    public Transition WithSeasonalLabel(Func<string?> label)
    {
        seasonalLabel = label;
        return this;
    }

    private Transition With(List<string> list, string[] events)
    {
        list.AddRange(events);
        return this;
    }
}
