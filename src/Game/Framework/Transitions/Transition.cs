namespace Bistro.Game.Framework;

/// <summary>A way to another screen. A curtain closes, waits for a number of confirmations, raises CoveredEvent and opens.</summary>
public sealed class Transition(TransitionType type, TransitionGroups groups, TransitionCurtainType curtain, int confirmations)
{
    private Func<string?>? seasonalLabel;

    public TransitionType Type => type;
    public TransitionGroups Groups => groups;
    public TransitionCurtainType Curtain => curtain;
    public int Confirmations => confirmations;

    /// <summary>Whether the transition leads back from a side screen.</summary>
    public bool IsReturn { get; init; }

    /// <summary>The name of the mini-game's scene; null if the transition doesn't lead to a mini-game.</summary>
    public string? Scene { get; init; }
    public string? Label { get => seasonalLabel?.Invoke() ?? field; init; }
    public Transition? WayBack { get; init; }

    /// <summary>The event that is raised when the curtain is closed and the next screen is ready. The screens are changed then.</summary>
    public string CoveredEvent => $"{type}Covered";

    public List<string> StartEvents { get; } = [];
    internal List<string> ConfirmationEvents { get; } = [];
    internal List<string> RequestEvents { get; } = [];

    public Transition StartsOn(params string[] events) => With(StartEvents, events);

    /// <summary>Names events that say that a part of the next screen is ready. The curtain waits for a certain number of them.</summary>
    public Transition ConfirmedBy(params string[] events) => With(ConfirmationEvents, events);

    /// <summary>Names events that are raised when the curtain has closed. They ask for what the next screen needs.</summary>
    public Transition Requests(params string[] events) => With(RequestEvents, events);

    /// <summary>Names the events that start the way back from the mini-game.</summary>
    public Transition ReturnsOn(params string[] events) => With(WayBack!.StartEvents, events);

    /// <summary>
    /// Chooses the downloaded pictures of the next screen by the season. If the function returns null, the usual ones are downloaded.
    /// </summary>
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
