using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// Counts a read-out up or down to each new amount, one change after the other, so that none is missed.
/// It shows every number on the way, and ends with its owner.
/// </summary>
public sealed class CountingQueue(SceneObject owner, Action<long> show)
{
    public const float UsualSeconds = 0.4f;

    private readonly Queue<long> currencyUpdateQueue = new();
    private long lastAddedElementToQueue = -1, oldCurrencyAmountForAnimation;
    private Tween? step;

    public Easing Easing { get; init; } = Ease.Linear;

    /// <summary>How long an amount takes that had to wait its turn.</summary>
    public float QueuedSeconds { get; init; } = UsualSeconds;

    /// <summary>Told when a count begins, and when nothing is left to count.</summary>
    public Action? Started { get; init; }
    public Action? Ended { get; init; }

    public bool IsScrambleAnimationRunning => step is { IsEnded: false };

    /// <summary>Counts to the amount. The seconds hold when nothing is being counted.</summary>
    public void UpdateVar(long amount, float seconds = UsualSeconds)
    {
        if (amount == lastAddedElementToQueue) return;
        lastAddedElementToQueue = amount;
        currencyUpdateQueue.Enqueue(amount);
        if (!IsScrambleAnimationRunning) StartStep(seconds);
    }

    /// <summary>Shows the amount at once. What was still to be counted is forgotten.</summary>
    public void UpdateVariableInstant(long amount)
    {
        currencyUpdateQueue.Clear();
        step?.Kill();
        lastAddedElementToQueue = amount;
        Show(amount);
    }

    private void StartStep(float seconds)
    {
        Started?.Invoke();
        step = owner.Count(oldCurrencyAmountForAnimation, currencyUpdateQueue.Dequeue(), seconds, Show).Ease(Easing).OnComplete(() =>
        {
            if (currencyUpdateQueue.Count > 0) StartStep(QueuedSeconds);
            else Ended?.Invoke();
        });
    }

    private void Show(long amount)
    {
        oldCurrencyAmountForAnimation = amount;
        show(amount);
    }
}
