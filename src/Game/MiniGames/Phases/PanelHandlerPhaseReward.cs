/*
 * Runs the popup for a won phase, from its opening to the claim. CreatePanel builds the parts and
 * hooks up the other steps: ResetContents shrinks all parts to nothing and fills the grid,
 * PostOpenEvent lets them grow, and TapToClaim plays the flights and then hides the popup. The
 * button is interactable only between the opening and the first tap. Subclasses supply the config,
 * the places to fly to and the events that are raised on arrival.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Celebrates a pearl or an idol that the player has found. At a tap, the prize flies into the bag and the find to the progress bar.
/// </summary>
public abstract class PanelHandlerPhaseReward : PanelHandler
{
    private const float PopSeconds = 0.3f, Stagger = 0.15f, FlightSeconds = 0.5f;
    private static readonly Vector2 FindPosition = new(0, -130);

    public LocalizationManager LocalizationManager = null!;

    private readonly Title title = new() { Position = new(0, -400), Size = new(600, 100), Arch = 18 };
    private readonly Text text = Words(y: 130), tapToClaim = Words(y: 470);
    private readonly UIRewardBackground grid = new()
    {
        Name = "PhaseWinnings", Position = new(0, 270), Size = new(600, 170), ColumnCount = 7, HaloSkin = "Yellow",
    };
    /// <summary>
    /// As large as the panel, so the player can tap anywhere to claim.
    /// </summary>
    private readonly FlatButton button = new() { Name = "ClaimPhase", RelativeSize = Vector2.One, Components = { new BackTap() } };

    protected Picture HaloImage { get; } = new() { Position = FindPosition, Size = new(620) };
    protected Picture FindImage { get; } = new() { Size = new(300) };

    protected abstract PhaseGameConfig Config { get; }
    protected abstract string TitleText { get; }
    protected abstract float ScaleOnBar { get; }
    protected abstract (GameObjectLocator Bag, GameObjectLocator BarIcon) Targets { get; }
    protected abstract (GameEvent BagBounce, GameEvent BagCount, GameEvent MovementDone) Events { get; }

    /// <summary>Whether the back key closes the popup. It doesn't, because the next phase begins with the claim.</summary>
    protected internal override bool IsBackButtonFunctional => false;
    protected override byte BackgroundImageMaxAlphaValue => Dark;
    protected override bool ScaleAnimation => false;

    public void ResetContents()
    {
        // Stays off until PostOpenEvent turns it on, so a tap can't start the claim while the
        // parts are still growing.
        button.IsInteractable = false;
        SetInitialScales();
        // The last claim left the picture at the progress bar, so it has to be put back.
        FindImage.Position = FindPosition;
        // When a pick wins a phase, CurrentPhaseGrandPrize already holds the next phase's prize,
        // so the prize just won is in PreviousPhaseGrandPrize.
        SetRewardsCellSize(Config.PreviousPhaseGrandPrize.ContainedRewards.Count);
        grid.SetRewards(Config.PreviousPhaseGrandPrize);
    }

    public void PostOpenEvent()
    {
        // The last parts are full size after 0.15 + 0.3 = 0.45 s, just before taps count.
        var opening = NewSequence().Call(0.5, () => button.IsInteractable = true);
        Scale(opening, 0, 1, title, HaloImage, FindImage);
        Scale(opening, Stagger, 1, text, tapToClaim, grid);
    }

    public void TapToClaim()
    {
        // A second tap would start a second claim and raise the bag events twice.
        button.IsInteractable = false;
        var claim = NewSequence();
        Scale(claim, 0, 0, tapToClaim);
        // The find leaves 0.1 s after the last prize has landed. With 3 prizes, the last starts at
        // 0.45 s and lands at 0.75 s, and this is 3 * 0.15 + 0.4 = 0.85 s.
        float at = FlyPrizeToBag(claim) * Stagger + 0.4f;
        Scale(claim, at, 0, title, HaloImage, text);
        claim.Insert(at, ((Backdrop)PanelBase).DimTo(0, PopSeconds))
            .Insert(at, FindImage.ScaleTo(ScaleOnBar, FlightSeconds).Ease(Ease.OutQuad))
            .Insert(at, FindImage.MoveToCanvas(PlaceOf(Targets.BarIcon), FlightSeconds).Ease(Ease.OutQuad))
            .Call(at + FlightSeconds, () =>
            {
                // Raised as the find reaches the bar, 0.2 s after the title has shrunk and the
                // backdrop has cleared.
                Events.MovementDone.Raise();
                HidePanelInstant();
            });
    }

    protected override void Update()
    {
        if (IsVisible) HaloImage.Rotation += 12 * Game.Time.Delta;
    }

    protected override SceneObject CreatePanel()
    {
        (title.Value, text.Value) = (TitleText, LocalizationManager.PearlGameYouWon());
        tapToClaim.Value = LocalizationManager.PopupGeneralTapToCollect();
        tapToClaim.Components.Add(new SpaceTap());
        PanelPreOpenEvent = ResetContents;
        PanelPostOpenEvent = PostOpenEvent;
        button.Clicked = TapToClaim;
        return new SceneObject { RelativeSize = Vector2.One, Children = { HaloImage, title, text, grid, FindImage, tapToClaim, button } };
    }

    /// <summary>
    /// Adds one flight for each active cell to the claim and returns their number, from which
    /// TapToClaim works out when the find may leave.
    /// </summary>
    private int FlyPrizeToBag(Sequence claim)
    {
        SceneObject[] prizes = [.. grid.RewardObjectParent.Children.Where(static cell => cell.IsActive)];
        for (int i = 0; i < prizes.Length; i++)
        {
            float at = Stagger * (i + 1);
            claim.Insert(at, prizes[i].MoveToCanvas(PlaceOf(Targets.Bag), PopSeconds).Ease(Ease.OutQuad));
            Scale(claim, at, 0, prizes[i]);
            // The bag bounces only for the first prize, but its count is raised at each landing:
            // at 0.45, 0.6 and 0.75 s for three prizes.
            if (i == 0) claim.Call(at + PopSeconds, Events.BagBounce.Raise);
            claim.Call(at + PopSeconds, Events.BagCount.Raise);
        }
        return prizes.Length;
    }

    private void SetInitialScales() =>
        title.Scale = text.Scale = tapToClaim.Scale = FindImage.Scale = HaloImage.Scale = grid.Scale = Vector2.Zero;

    /// <summary>
    /// Keeps a single row within the grid's width of 600: four cells take 4 * 110 + 3 * 5 = 455,
    /// and seven take 7 * 80 = 560.
    /// </summary>
    private void SetRewardsCellSize(int rewardAmount)
    {
        (float side, float gap) = rewardAmount switch { 1 => (130, 0), 2 or 3 => (130, 30), 4 => (110, 5), _ => (80, 0) };
        (grid.CellSize, grid.CellSpacing) = (new Vector2(side), new Vector2(gap, 0));
    }

    /// <summary>
    /// The place is read when the claim is built, not when the flight starts, so the locator must
    /// hold its object at the tap.
    /// </summary>
    private static Vector2 PlaceOf(GameObjectLocator locator) => locator.ObjectHeld!.CanvasPosition;

    private static void Scale(Sequence sequence, float at, float scale, params ReadOnlySpan<SceneObject> parts)
    {
        foreach (var part in parts) sequence.Insert(at, part.ScaleTo(scale, PopSeconds).Ease(Ease.OutQuad));
    }

    private static Text Words(float y) =>
        new() { Position = new(0, y), Size = new(560, 60), FontSize = 40, MaxLines = 1, Style = PanelColor.Night.TextStyle };
}
