using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>This part moves the piles of gold to the current points, and plays the chefs' fight at the end of a match.</summary>
public sealed partial class PanelHandlerContest
{
    private const float GoldPileStartPosY = -400, GoldPileEndPosY = -40, GoldPilePosX = 170;
    private const float PileMoveDuration = 0.66f, PileMoveDurationEnd = 2;

    /// <summary>How far above the middle of the contest's stage the piles of gold begin.</summary>
    private const float PileOrigin = 122;

    public AudioClip DuelPilesSFX = null!, DuelChargeSFX = null!, DuelLightningSFX = null!, DuelStunnedSFX = null!, DuelLostSFX = null!;
    public AudioClip WinPopupSFX = null!;

    private bool isPlayerWon, starsCanBeEnabled;
    private Sequence? gameEndSequence;

    /// <summary>The words that tell who has won the match.</summary>
    private SceneObject[] TextsOfResult => field ??= [TextTitle, TextYourReward];

    private ContestChefInfo Winner => isPlayerWon ? PlayerChefInfo : OpponentChefInfo;
    private ContestChefInfo Loser => isPlayerWon ? OpponentChefInfo : PlayerChefInfo;

    public void ObserveStaticCharge()
    {
        Winner.EnableStaticCharge();
        AudioSourceHolder.PlaySFX(DuelChargeSFX);
    }

    public void ObserveStaticChargeFail() => Loser.EnableStaticChargeFail();

    public void ObserveLightningStart() => Winner.EnableLightningStart();

    public void ObserveLightningStrike()
    {
        Loser.EnableLightningStrike();
        Loser.SetGoldPileSprite(GoldPileDamagedAsset);
        AudioSourceHolder.PlaySFX(DuelLightningSFX);
    }

    public void ObserveStunnedStars()
    {
        if (!starsCanBeEnabled) return;
        Loser.EnableStunnedStars();
        AudioSourceHolder.PlaySFX(DuelStunnedSFX);
    }

    private void ObserveChefEvent(string name)
    {
        switch (name)
        {
            case "StaticCharge": ObserveStaticCharge(); break;
            case "StaticChargeFail": ObserveStaticChargeFail(); break;
            case "LightningStart": ObserveLightningStart(); break;
            case "LightningStrike": ObserveLightningStrike(); break;
            case "StunnedStars": ObserveStunnedStars(); break;
        }
    }

    private void HideStunnedStars()
    {
        starsCanBeEnabled = false;
        PlayerChefInfo.DisableStunnedStars();
        OpponentChefInfo.DisableStunnedStars();
    }

    private void PlayEndAnimation(bool hasWon)
    {
        isPlayerWon = hasWon;
        AudioSourceHolder.PlaySFX(DuelPilesSFX);
        CountPointsUp();
        foreach (var part in TextsOfResult) ShowWhenDecided(part);
        if (IsCoinRace) Array.ForEach([Winner, Loser], static side => side.SetTrigger("CoinRaceBalance"));
        gameEndSequence = NewSequence()
            .Call(PileMoveDurationEnd, () =>
            {
                Winner.SetTrigger(IsCoinRace ? "CoinRaceWin" : "ArenaWin");
                Loser.SetTrigger(IsCoinRace ? "CoinRaceLose" : "ArenaLose");
                Loser.LoseHeart();
                SetPrizeMissed(!hasWon);
                if (hasWon) confetti.Restart();
            })
            .Call(PileMoveDurationEnd + (IsCoinRace ? 0 : 1.8), () => AudioSourceHolder.PlaySFX(hasWon ? WinPopupSFX : DuelLostSFX));
    }

    /// <summary>Fills both players' bars side by side, at the same speed. The bar that stops first has fewer points.</summary>
    private void CountPointsUp()
    {
        var contest = currentContestConfig;
        long goal = Math.Max(1, contest.CurrentPointGoalContest()), own = contest.Points, others = contest.Opponent?.Points ?? 0;
        Count(ProgressBarPlayer, IsCoinRace ? own : others);
        Count(ProgressBarOpponent, IsCoinRace ? others : own);

        // In the arena of power they count down.
        void Count(ProgressBar bar, long points)
        {
            float seconds = PileMoveDurationEnd * points / Math.Max(1, Math.Max(own, others));
            long start = IsCoinRace ? 0 : goal, end = IsCoinRace ? points : Math.Max(0, goal - points);
            bar.Value = (float)start / goal;
            bar.FillTo((float)end / goal, seconds).Ease(Ease.Linear);
            bar.Label.UpdateTextFieldWithIncrementalScrambleEffect(start, end, seconds).Ease(Ease.Linear);
        }
    }

    private static void ShowWhenDecided(SceneObject part)
    {
        part.Scale = Vector2.Zero;
        part.ScaleTo(1, 0.35f).Delay(PileMoveDurationEnd).Ease(Ease.OutBack);
    }

    private static void ShowAtOnce(SceneObject part)
    {
        part.KillTweens();
        part.Scale = Vector2.One;
    }

    private void MovePiles(float playerShare, float opponentShare, float seconds)
    {
        MovePile(PlayerChefInfo, -GoldPilePosX, KeyOf("PositionGoldPilePlayer"), playerShare);
        MovePile(OpponentChefInfo, GoldPilePosX, KeyOf("PositionGoldPileOpponent"), opponentShare);

        void MovePile(ContestChefInfo side, float x, string key, float share)
        {
            float target = float.Lerp(GoldPileStartPosY, GoldPileEndPosY, Math.Clamp(share, 0, 1));
            side.KillTweens();
            side.SetGoldPileSprite(GoldPileAsset);
            side.Position = PlaceOfPile(x, Game.Preferences.Get(key, GoldPileStartPosY));
            side.MoveTo(PlaceOfPile(x, target), seconds).Ease(Ease.InCubic);
            Game.Preferences.Set(key, target);
        }
    }

    private static Vector2 PlaceOfPile(float x, float y) => YUp.Canvas(x, y + PileOrigin);

    private void ForgetPiles()
    {
        Game.Preferences.Set(KeyOf("PositionGoldPilePlayer"), GoldPileStartPosY);
        Game.Preferences.Set(KeyOf("PositionGoldPileOpponent"), GoldPileStartPosY);
    }
}
