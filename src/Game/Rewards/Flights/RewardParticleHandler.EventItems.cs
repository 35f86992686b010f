/*
 * Builds the flights of event items on one timeline each. An event starts a Play method,
 * FlyEventItems adapts the preset for the key, and StartSpecialItemParticleAnimation takes tokens,
 * sends them along curves and raises the end event. All flights share one halo and one text, which
 * are made at first use. The tournament's picture is loaded ahead by SetTournamentIconSprite, and
 * until it is there the preset's picture flies.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Raids;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

/// <summary>The flights of items for an event. They are shown large in the middle of the screen, and then fly to its icon.</summary>
public sealed partial class RewardParticleHandler
{
    private const int SpecialItemPoolSize = 8, TournamentItems = 5;
    private const float AnimationSpeed = 1.5f, SpecialItemParticlePathDelay = 0.1f, SpecialItemPathDurationDefault = 1;
    private const float SpecialSoundDelay = 0.8f;

    /// <summary>How many times larger than a token an item is at scale 1.</summary>
    private const float ItemScale = 3;

    public LiveEventSpriteDataHolder LiveEventSpriteDataHolder = null!;
    public TournamentConfig TournamentConfig = null!;
    public ContentStore ContentStore = null!;
    public IntVariable SpinEventItemAmount = null!;
    public BoolVariable IsWaitingForRewardAnimation = null!;
    public GameEvent AnimationEndLiveEventParticle = null!, AnimationEndTournamentEventParticle = null!;
    public GameEvent AnimationEndTeamTournamentEventParticle = null!;

    private Skeleton? specialItemHalo;
    private Title? specialItemAmountText;
    private string? tournamentParticleSprite;
    /// <summary>
    /// The type whose picture is loaded or being loaded, or -1 if there is none.
    /// </summary>
    private int currentlySetTournamentSprite = -1;

    /// <summary>
    /// At most 8 items fly, however many were won. With none, there is no sound and no item, but
    /// the end event still comes.
    /// </summary>
    [Hears("PlayLiveEventParticleAnimation")]
    public void PlayLiveEventItemAnimation() => FlyEventItems("live_event", AnimationEndLiveEventParticle, preset => preset with
    {
        Views = [LiveEventSpriteDataHolder.IconBig],
        ParticleCount = Math.Min(SpecialItemPoolSize, SpinEventItemAmount.Value),
    });

    /// <summary>Flies a tournament's items. The end event comes twice: with the first token, to move the bar, and with the last.</summary>
    [Hears("PlayTournamentEventParticleAnimation")]
    public void PlayTournamentEventItemAnimation()
    {
        IsWaitingForRewardAnimation.Value = true;
        FlyEventItems("tournament", AnimationEndTournamentEventParticle, preset => preset with
        {
            Views = [tournamentParticleSprite ?? preset.Views[0]],
            ParticleCount = TournamentItems,
            StartOffset = Vector2.UnitY,
            SpecialTriggerEvent = AnimationEndTournamentEventParticle,
        });
    }

    [Hears("PlayTeamTournamentEventParticleAnimation")]
    public void PlayTeamTournamentEventItemAnimation()
    {
        IsWaitingForRewardAnimation.Value = true;
        // The path duration is 2 here instead of 1, so the last item flies for 1.2 seconds of the
        // timeline instead of 0.6.
        FlyEventItems("team_tournament", AnimationEndTeamTournamentEventParticle,
            static preset => preset with { ParticleCount = TournamentItems, StartOffset = Vector2.UnitY },
            SpecialItemPathDurationDefault + 1);
    }

    [Hears("ResponseInitialConfig")]
    [Hears("ResponseTournament")]
    public void SetTournamentIconSprite()
    {
        int type = TournamentConfig.Type;
        if (!TournamentConfig.IsAvailable || type == currentlySetTournamentSprite) return;
        // Set before the load, so that a second event in the meantime doesn't load the same
        // picture again. If no picture comes, -1 lets the next event try once more.
        currentlySetTournamentSprite = type;
        ContentStore.LoadAssetAsync(TournamentConfig.PictureOf(type, "Icon"), sprite =>
        {
            if (sprite != "") tournamentParticleSprite = sprite;
            else currentlySetTournamentSprite = -1;
        });
    }

    /// <summary>Flies items to a target. The last one stays large until the others have left, with a text below it.</summary>
    public void StartSpecialItemParticleAnimation(
        ParticleHandler flight, SceneObject? target, GameEvent? end, float pathDuration = SpecialItemPathDurationDefault, string text = "")
    {
        // Counts this flight and locks the input. The call of EndOfParticleAnimations at the end
        // of the timeline must match it, or the lock would stay.
        BeginFlight();
        var timeline = NewSequence();
        timeline.TimeScale = flight.AnimationSpeed;
        Vector2 offset = YUp.World(flight.StartOffset.X, flight.StartOffset.Y), middle = TokenFlights.Middle;
        Vector2 place = TokenFlights.PlaceOf(target), way = place - middle;
        // The curve's control points lie at fractions of the way. For a way of (300, -600), the
        // first is (150, -100) from the middle, and the second (200, -150) plus the offset.
        Vector2 first = middle + way / new Vector2(2, 6), second = middle + offset + way * new Vector2(2 / 3f, 1 / 4f);
        float scale = flight.ParticleScale * ItemScale;
        for (int i = 0; i < flight.ParticleCount; i++)
        {
            bool isLast = i == flight.ParticleCount - 1, tells = i == flight.ParticleIndexToTriggerSpecialEvent;
            var item = tokens.Take(flight, middle + offset, scale * (isLast ? 0.4f : 0.25f));
            item.BringToFront();
            // Of 5 items, the first four leave at 0.55 to 0.85 and the last at 1.1. With a path
            // duration of 1, the fourth lands at 1.55 and the last at 1.7. From a path duration of
            // 2.5 on, the last would no longer land after the fourth.
            float leaves = SpecialItemParticlePathDelay * i + (isLast ? 0.7f : 0.55f), seconds = pathDuration * (isLast ? 0.6f : 0.7f);
            // A single item gets no text.
            if (isLast) ShowLarge(timeline, item, scale, leaves, i > 0 ? text : "");
            timeline.Insert(leaves, item.CurveTo(first, second, place, seconds).Ease(Ease.InQuad)).Call((double)leaves + seconds, () =>
            {
                tokens.Land(item, target);
                if (tells) flight.SpecialTriggerEvent?.Raise();
            });
        }
        // The end event comes while this flight still counts, so a listener that starts another
        // flight at once keeps the input locked without a gap.
        timeline.AppendCall(() =>
        {
            end?.Raise();
            EndOfParticleAnimations();
        });
    }

    private void FlyEventItems(
        string key, GameEvent end, Func<ParticleHandler, ParticleHandler> vary, float pathDuration = SpecialItemPathDurationDefault)
    {
        var preset = RewardFlights.StringAnimationDataHolder[key];
        // The speed is set after vary, from the preset, so a speed chosen in vary has no effect.
        var flight = vary(preset) with { AnimationSpeed = preset.AnimationSpeed * AnimationSpeed };
        // The sound's delay isn't on the timeline, so the flight's speed doesn't shorten it.
        if (flight.ParticleCount > 0) Invoke(tokens.PlaySFXWithDelay, SpecialSoundDelay);
        StartSpecialItemParticleAnimation(flight, RewardFlights.Shown(RewardFlights.Targets[key]), end, pathDuration);
    }

    /// <summary>
    /// Grows the item to 0.7 of its scale with the halo behind it, and takes both back when it
    /// leaves. The item shrinks for 0.59 seconds, just less than the 0.6 of its default flight, so
    /// it has its final size before it lands.
    /// </summary>
    private void ShowLarge(Sequence timeline, SceneObject item, float scale, float leaves, string text)
    {
        if (specialItemHalo == null) AddHaloAndText();
        var (halo, amount) = (specialItemHalo!, specialItemAmountText!);
        (halo.IsActive, halo.Scale, halo.CanvasPosition) = (true, Vector2.Zero, item.CanvasPosition);
        (amount.Value, amount.Scale, amount.CanvasPosition) = (text, new Vector2(0.6f), item.CanvasPosition + YUp.World(0, -1.1f));
        timeline
            .Insert(0, halo.ScaleTo(1, 0.3f).Ease(Ease.OutQuart))
            .Insert(0, item.ScaleTo(0.7f * scale, 0.3f).Ease(Ease.OutQuart))
            .Insert(0.55f, amount.ScaleTo(1, 0.3f).Ease(Ease.OutQuad))
            .Call(leaves, () => amount.Value = "")
            .Insert(leaves, halo.ScaleTo(0, 0.35f).OnComplete(() => halo.IsActive = false))
            .Insert(leaves, item.ScaleTo(0.25f * scale, 0.59f));
    }

    private void AddHaloAndText()
    {
        specialItemHalo = new Skeleton("Halo") { Size = new(440, 440), Skin = "Yellow", Animation = "Loop" };
        Object.Children.Add(specialItemHalo, specialItemAmountText = new Title());
        // As the first child, the halo is drawn behind the tokens.
        Object.Children.Move(specialItemHalo, 0);
    }
}
