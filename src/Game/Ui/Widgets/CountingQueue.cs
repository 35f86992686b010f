using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Counts a number on the screen to each of its new values, one after the other, so that no change is missed.</summary>
public sealed class CountingQueue(SceneObject owner, Action<long> show)
{
    public const float UsualSeconds = 0.4f;

    private readonly Queue<long> currencyUpdateQueue = new();
    private long lastAddedElementToQueue = -1, oldCurrencyAmountForAnimation;
    private Tween? step;

    public Easing Easing { get; init; } = Ease.Linear;

    /// <summary>How many seconds the count takes to a value that had to wait for the one before.</summary>
    public float QueuedSeconds { get; init; } = UsualSeconds;

    /// <summary>Called when the counting begins. Ended is called when there is nothing left to count.</summary>
    public Action? Started { get; init; }
    public Action? Ended { get; init; }

    public bool IsScrambleAnimationRunning => step is { IsEnded: false };

    /// <summary>Counts to this amount, after those that still wait. "seconds" is used only if nothing is being counted.</summary>
    public void UpdateVar(long amount, float seconds = UsualSeconds)
    {
        if (amount == lastAddedElementToQueue) return;
        lastAddedElementToQueue = amount;
        currencyUpdateQueue.Enqueue(amount);
        if (!IsScrambleAnimationRunning) StartStep(seconds);
    }

    /// <summary>Shows this amount at once, and forgets those that still wait.</summary>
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
