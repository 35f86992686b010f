namespace Bistro.Game.Framework;

/// One way to another screen: the curtain closes, waits for its number of confirmations, raises CoveredEvent and opens.
public sealed class Transition(TransitionType type, TransitionGroups groups, TransitionCurtainType curtain, int confirmations)
{
    private Func<string?>? seasonalLabel;

    public TransitionType Type => type;
    public TransitionGroups Groups => groups;
    public TransitionCurtainType Curtain => curtain;
    public int Confirmations => confirmations;

    /// Leads back from a side screen.
    public bool IsReturn { get; init; }

    /// The scene of a mini-game, the content that is downloaded for it, and the transition that leaves it.
    public string? Scene { get; init; }
    public string? Label { get => seasonalLabel?.Invoke() ?? field; init; }
    public Transition? WayBack { get; init; }

    /// Raised when the screen is covered and all is confirmed: the moment to swap what is shown.
    public string CoveredEvent => $"{type}Covered";

    public List<string> StartEvents { get; } = [];
    internal List<string> ConfirmationEvents { get; } = [];
    internal List<string> RequestEvents { get; } = [];

    public Transition StartsOn(params string[] events) => With(StartEvents, events);

    /// Each of these events counts as one confirmation while this transition runs.
    public Transition ConfirmedBy(params string[] events) => With(ConfirmationEvents, events);

    /// Raised once the curtain has closed, to ask for what the next screen needs.
    public Transition Requests(params string[] events) => With(RequestEvents, events);

    /// The events that leave the mini-game.
    public Transition ReturnsOn(params string[] events) => With(WayBack!.StartEvents, events);

    /// A label that takes the place of the usual one whenever there is one.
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
