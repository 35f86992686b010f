using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.World;

namespace Bistro.Game.Tutorial;

/// <summary>The objects that a tutorial step lets the player tap, such as build buttons. None of them asks the server.</summary>
public sealed class TutorialObjectsController : Component
{
    private const int Items = MetaData.MetaBuildingCount, Cases = 3;
    private const float BuildButtonEnableDelay = 0.75f;

    public RestaurantViewLocator RestaurantViewLocator = null!;
    public RaidLocator RaidLocator = null!;
    public TutorialRivals TutorialRivals = null!;

    private TutorialCopies metaButtons = null!, heistObjects = null!, sabotageObjects = null!, maskedButton = null!;

    public required TutorialController Tutorial { get; init; }

    private RestaurantScreen Restaurant => RestaurantViewLocator.ObjectHeld!;
    private RaidDirector Raid => RaidLocator.ObjectHeld!;

    public void ToggleAllTutorialObjects(bool isOn) =>
        metaButtons.Object.IsActive = heistObjects.Object.IsActive = sabotageObjects.Object.IsActive = maskedButton.Object.IsActive = isOn;

    public void ToggleMetaObjects(bool isOn) => metaButtons.Object.IsActive = isOn;

    public void ToggleHeistObjects(bool isOn) => heistObjects.Object.IsActive = isOn;

    public void ToggleSabotageObjects(bool isOn) => sabotageObjects.Object.IsActive = isOn;

    public void ToggleAllActualMetaButtons(bool isOn) => metaButtons.Offer(_ => isOn);

    public void ToggleSingleMetaButton(int index)
    {
        ToggleMetaObjects(true);
        metaButtons.Offer(item => item == index);
    }

    /// <summary>Lets the player tap the build buttons of all items that he can pay for.</summary>
    public void ToggleAvailableMetaButtons()
    {
        bool[] availableIndexes = BuildableItems();
        ToggleMetaObjects(true);
        metaButtons.Offer(item => availableIndexes[item]);
    }

    /// <summary>Lets a tap on the target count as a tap on the hole in the dark screen.</summary>
    public void CoverMaskedButton(SceneObject target)
    {
        maskedButton.Actual = _ => target;
        maskedButton.Object.IsActive = true;
    }

    public void RepositionPointerTargetForMetaBuild()
    {
        bool[] availableIndexes = BuildableItems();
        Log.Write($"availableIndexes: {string.Join(" : ", availableIndexes)}", TutorialController.LogFilter);
        if (PointAtAny(metaButtons, availableIndexes) is { } item)
            Log.Write($"availableMetaSpots: {availableIndexes.Count(isOn => isOn)} : {item}", TutorialController.LogFilter);
    }

    public void RepositionPointerTargetForTutorialHeist() => PointAtAny(heistObjects, Raid.Heist.CreateHeistCaseAvailabilityArray());

    /// <summary>Builds an item in the tutorial. If the step isn't over then, the item can be built again after its animation.</summary>
    public void OnButtonClickUpgradeMetaAtIndex(int item)
    {
        Restaurant.Upgrades.UpgradeMetaAtIndexForTutorial(item);
        metaButtons[item].SetClickability(false);
        var step = Tutorial.CurrentTutorialStep;
        Tutorial.ReceivedWorldObjectClick();
        if (!ReferenceEquals(step, Tutorial.CurrentTutorialStep)) return;
        // The player knows what to do now, and the text would cover what he builds.
        Tutorial.Overlay.HideTutorialPanels();
        RepositionPointerTargetForMetaBuild();
        Invoke(() => metaButtons[item].SetClickability(BuildableItems()[item]), BuildButtonEnableDelay);
    }

    public void OnButtonClickSabotageCrosshair(int item)
    {
        TutorialRivals.Attack(item);
        Tutorial.Pointer.HidePointer();
        Raid.Overlay.EnemyDataShiftUpwards();
        ToggleSabotageObjects(false);
        Tutorial.ReceivedWorldObjectClick();
    }

    public void OnButtonClickHeistCase(int index)
    {
        Raid.Overlay.EnemyDataShiftUpwards();
        TutorialRivals.OpenCase(index);
        RepositionPointerTargetForTutorialHeist();
    }

    protected override void Layout()
    {
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Tutorial + 1);
        metaButtons = Add(Items, IdleBuildButton, OnButtonClickUpgradeMetaAtIndex);
        heistObjects = Add(Cases, index => TutorialRivals.ClosedCase(index), OnButtonClickHeistCase);
        sabotageObjects = Add(Items, item => Raid.Sabotage.Crosshairs[item], OnButtonClickSabotageCrosshair);
        maskedButton = Add(1, static _ => null, _ => Tutorial.ReceivedMaskedButtonClick());
    }

    private TutorialCopies Add(int count, Func<int, SceneObject?> actual, Action<int> clicked)
    {
        var copies = new TutorialCopies { Tutorial = Tutorial, Count = count, Actual = actual, Clicked = clicked };
        copies.Object.IsActive = false;
        Object.Children.Add(copies);
        return copies;
    }

    private SceneObject? IdleBuildButton(int item) =>
        Restaurant.Buttons[item] is { CurrentButtonAnimationState: ObjectAnimationState.Idle } button ? button : null;

    private bool[] BuildableItems() => [.. Restaurant.Buttons.CreateButtonAvailabilityArray()
        .Select((isAffordable, item) => isAffordable && !Restaurant.Upgrades.IsFinishedForTutorial(item))];

    /// <summary>Points the hand at any available object and returns its index. Null if none is left; the hand then disappears.</summary>
    private int? PointAtAny(TutorialCopies copies, bool[] isAvailable)
    {
        int[] spots = [.. Enumerable.Range(0, isAvailable.Length).Where(index => isAvailable[index])];
        int? spot = spots.Length == 0 ? null : spots[Game.Random.Next(spots.Length)];
        Tutorial.CurrentTutorialStep!.TargetObject = spot is { } index ? () => copies[index] : null;
        return spot;
    }
}
