using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>A row of slots in the token wheel game. Each spin fills one. A full row raises the jackpot and is emptied.</summary>
public sealed class TokenWheelJackpotArea : Component
{
    private const float TokenOffset = 0.7f * YUp.Unit, PopSeconds = 0.075f, Gap = 0.033f;

    public TokenWheelAudioManager TokenWheelAudioManager = null!;
    public LocalizationManager LocalizationManager = null!;

    /// <summary>The slots of the row, including those that are hidden because the current jackpot needs fewer.</summary>
    private readonly List<TokenWheelJackpotTokenHolder> tokenItems = [];
    private readonly SceneObject center = new() { Position = new(-42, 0), Scale = new(0.88f) };
    private readonly Picture upgradeIcon = new()
    {
        Source = "Rewards_crown", Size = new(92),
        Children = { new Picture { Source = "wheel/TokenWheelUpgrade", Position = new(28, 20), Size = new(52) } },
    };
    private readonly Title maxLevelText = new() { Size = new(480, 70), FontSize = 46, IsActive = false };

    /// <summary>How many slots the row shows. CollectedTokenCount says how many of them are full.</summary>
    public int CurrentTokenCount { get; private set; }
    public int CollectedTokenCount { get; private set; }

    public void SetActiveTokenCount(int points, int goal)
    {
        (CurrentTokenCount, CollectedTokenCount) = (goal, points);
        while (tokenItems.Count < goal)
        {
            tokenItems.Add(new() { IsActive = false });
            center.Children.Add(tokenItems[^1]);
        }
    }

    public void PlaceTokens()
    {
        foreach (var (i, slot) in tokenItems.Index())
        {
            (slot.IsActive, slot.Position) = (i < CurrentTokenCount, PlaceOf(i));
            if (i < CollectedTokenCount) slot.SetTokenCollected();
            else slot.ResetToken();
        }
        (maxLevelText.IsActive, upgradeIcon.IsActive) = (CurrentTokenCount == 0, CurrentTokenCount > 0);
        upgradeIcon.Position = PlaceOf(CurrentTokenCount);

        Vector2 PlaceOf(int slot) => new(TokenOffset * (slot - (CurrentTokenCount - 1) / 2f), 0);
    }

    /// <summary>
    /// Fills the next slot. If it was the last one, a new row appears: it has "goal" slots, and "points" of them are full.
    /// </summary>
    public void CollectToken(int points, int goal, Action done)
    {
        if (CollectedTokenCount >= CurrentTokenCount)
        {
            done();
            return;
        }
        TokenWheelAudioManager.PlayJackpotTokenSfx();
        tokenItems[CollectedTokenCount].CollectToken().AppendCall(() =>
        {
            if (++CollectedTokenCount < CurrentTokenCount)
            {
                done();
                return;
            }
            SetActiveTokenCount(points, goal);
            TokenWheelAudioManager.PlayJackpotUpgradeSfx();
            ResetTokenLevel(done);
        });
    }

    /// <summary>Makes the slots disappear one after the other, and shows as many as the new goal needs.</summary>
    public void ResetTokenLevel(Action done)
    {
        maxLevelText.IsActive = false;
        var sequence = NewSequence();
        double at = 0.1;
        foreach (var slot in tokenItems) Pop(slot, 0).OnComplete(slot.ResetToken);
        Pop(upgradeIcon, 0);
        sequence.Call(at, PlaceTokens);
        if (CurrentTokenCount == 0)
        {
            done();
            return;
        }
        foreach (var slot in tokenItems) Pop(slot, 1);
        Pop(upgradeIcon, 1);
        sequence.Call(at, done);

        Tween Pop(SceneObject part, float scale)
        {
            var pop = part.ScaleTo(scale, PopSeconds);
            sequence.Insert(at, pop);
            at += PopSeconds + Gap;
            return pop;
        }
    }

    protected override void Layout()
    {
        maxLevelText.Value = LocalizationManager.TokenWheelMaxLevel();
        center.Children.Add(upgradeIcon);
        Object.Children.Add(new Panel { Color = PanelColor.Night, Size = new(570, 104), EdgeDepth = 5, Radius = 48 }, center, maxLevelText);
    }
}

/// <summary>A slot in the row that leads to the next level of the jackpot. A spin fills it with a token.</summary>
public sealed class TokenWheelJackpotTokenHolder : SceneObject
{
    private readonly Picture uncollectedToken = new() { Source = "wheel/TokenWheelSlot", Size = new(88) };
    private readonly Picture collectedToken = new() { Source = "wheel/TokenWheelCoin", Size = new(88), Scale = Vector2.Zero, IsActive = false };
    private Sequence? sequence;

    public TokenWheelJackpotTokenHolder() => Children.Add(uncollectedToken, collectedToken);

    public void SetTokenCollected() =>
        (collectedToken.Scale, collectedToken.IsActive, uncollectedToken.IsActive) = (Vector2.One, true, false);

    public Sequence CollectToken()
    {
        collectedToken.IsActive = true;
        sequence?.Kill();
        return sequence = this.NewSequence()
            .Append(collectedToken.ScaleTo(1.2f, 0.25f).Delay(0.1f).Ease(Ease.OutQuad))
            .Append(collectedToken.ScaleTo(1, 0.25f).Delay(0.1f).Ease(Ease.OutQuad))
            .AppendCall(() => uncollectedToken.IsActive = false);
    }

    public void ResetToken()
    {
        sequence?.Kill();
        collectedToken.Scale = Vector2.Zero;
        collectedToken.IsActive = false;
        uncollectedToken.IsActive = true;
    }
}
