/*
 * Runs the restaurant screen without a server, and adds buttons for building, repairing, damaging
 * and finishing. TestMetaBuilding answers the upgrade and level-up requests by changing
 * PlayerMetaData and raising the response events. TestActionHolderSwapper changes what the work
 * button does, and that button clicks the restaurant's own button, so that the normal path is
 * tried out. "Damage" and "Finish" change the data directly and therefore refresh the view
 * themselves.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.DevTools;

/// <summary>Shows the restaurant with its own buttons. One more button can be switched between building and repairing.</summary>
public sealed class RestaurantScene : FeatureScene
{
    /// <summary>
    /// The index of the one item that the work button and "Damage" act on.
    /// </summary>
    private const int Building = 0;

    public PlayerMetaData PlayerMetaData = null!;
    public RestaurantViewLocator RestaurantViewLocator = null!;

    public RestaurantScene() => IsOpenedByScript = true;

    protected override SceneObject[] Compose()
    {
        Ground.IsActive = false;
        var test = Canned(new TestMetaBuilding { PlayerLevelToStart = DevOptions.Level });
        // The action is empty at first, because the swapper needs the button before it can exist.
        // Its Awake puts the real action in.
        var work = Controls.Button("Build", static () => { });
        var swapper = Script(new TestActionHolderSwapper
        {
            Clickable = work, BuildActionHolder = () => Work(isRepair: false), RepairActionHolder = () => Work(isRepair: true),
        });
        return
        [
            work, Controls.Button("Swap", swapper.SwapButtonFunctionality), Controls.Button("Damage", WhenFree(Damage)),
            Controls.Button("Add coins", () => test.AddCoin(100_000)), Controls.Button("Finish", WhenFree(Finish)),
        ];
    }

    protected override void Begin() => Raises("ChangeScreenToMetaWithoutAnim")();

    private void Work(bool isRepair)
    {
        // Goes on only if the item's state fits the mode: building needs an undamaged item,
        // repairing a damaged one. The restaurant's button decides by itself between the two, so
        // without this check "Build" would also repair. Nothing happens while no restaurant is
        // held.
        if (PlayerMetaData.IsItemConditionDamaged(Building) == isRepair) RestaurantViewLocator.ObjectHeld?.Buttons[Building].Click();
    }

    /// <summary>Builds everything, to show the drawings with all their parts.</summary>
    private void Finish()
    {
        // Raises each item by what it still lacks, so an item already at the highest level gets 0.
        for (int item = 0; item < MetaData.MetaBuildingCount; item++)
            PlayerMetaData.IncreaseItemLevelAtIndex(item, KitchenConfig.RealMaxItemLevel - PlayerMetaData.GetItemLevel(item));
        RestaurantViewLocator.ObjectHeld?.Refresh();
    }

    private void Damage()
    {
        // An item whose condition is already 0 isn't damaged further.
        if (PlayerMetaData.GetItemCondition(Building) > 0) PlayerMetaData.DamageItemLevelAtIndex(Building);
        RestaurantViewLocator.ObjectHeld?.Refresh();
    }
}

/// <summary>Starts with an empty restaurant, and allows every upgrade.</summary>
public sealed class TestMetaBuilding : Component
{
    public PlayerMetaData PlayerMetaData = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable MetaIndexToUpgrade = null!;
    public BoolVariable IsMetaLevelCompleted = null!;
    [Asset("UpdateTopBarCoin")]
    public GameEvent UpdateCoinBar = null!;
    public GameEvent FirstTimeSceneOpeningPassedTutorial = null!, ResponseRestaurantBuild = null!, UpdateMetaButtonsForPlayer = null!;
    public GameEvent ResponseRestaurantLevelUp = null!, ResponseRestaurantPrices = null!;
    public GameEvent ResponsePlayerState = null!, PlayerMetaDownloadCompleted = null!;

    public int PlayerLevelToStart { get; set; } = 2;

    [Hears("RequestMetaUpgrade")]
    public void RequestRestaurantBuild()
    {
        // The index is read from the shared variable, so it must be set before the request is
        // raised.
        int index = MetaIndexToUpgrade.Value;
        // An undamaged item goes up one level. A damaged one keeps its level number, which is
        // converted and written back as the repair.
        if (!PlayerMetaData.IsItemConditionDamaged(index)) PlayerMetaData.IncreaseItemLevelAtIndex(index, 1);
        else PlayerMetaData.SetLevelAtIndex(index, MetaData.ConvertIntLevelToStringLevel(PlayerMetaData.GetItemLevel(index)));
        // The stars are brought up to date before the response, so that listeners see the new
        // count.
        PlayerMetaData.UpdatePlayerStarLevelSpecific();
        ResponseRestaurantBuild.Raise();
    }

    /// <summary>
    /// The answer comes after a delay of 0.2, like that of a server. The next level is worked out
    /// only then, from the level at that time.
    /// </summary>
    [Hears("RequestRestaurantLevelUp")]
    public void RequestRestaurantLevelUp() => Invoke(() =>
    {
        IsMetaLevelCompleted.Value = true;
        StartLevel(PlayerMetaData.Level + 1);
        ResponseRestaurantLevelUp.Raise();
        ResponseRestaurantPrices.Raise();
    }, 0.2f);

    public void AddCoin(long amount)
    {
        PlayerCoin.ApplyChange(amount);
        UpdateCoinBar.Raise();
        UpdateMetaButtonsForPlayer.Raise();
    }

    protected override void Start() => Invoke(() =>
    {
        StartLevel(PlayerLevelToStart);
        // Adds the difference, so that the player ends with 500,000 coins whatever was there
        // before: 120,000 coins get 380,000 more, and a larger sum is reduced.
        AddCoin(500_000 - PlayerCoin.Value);
        FirstTimeSceneOpeningPassedTutorial.Raise();
    }, 0.2f);

    /// <summary>
    /// Replaces the player's restaurant data with a record that has only the level set, then
    /// announces it. The events come last, because their listeners need the new level.
    /// </summary>
    private void StartLevel(int level)
    {
        PlayerMetaData.Take(new() { Level = level });
        PlayerMetaData.UpdatePlayerStarLevelSpecific();
        // The page of the slot machine may have been created for another level by now.
        ResponsePlayerState.Raise();
        PlayerMetaDownloadCompleted.Raise();
    }
}

/// <summary>Switches a button of the developer scene between building and repairing whenever SwapButtonFunctionality is called.</summary>
public sealed class TestActionHolderSwapper : Component
{
    /// <summary>
    /// False at the start, which matches the "Build" label and the action set in Awake. The three
    /// must agree, or the first swap would seem to do nothing.
    /// </summary>
    private bool isRepair;

    public required PushButton Clickable { get; init; }

    public required Action BuildActionHolder { get; init; }

    public required Action RepairActionHolder { get; init; }

    public void SwapButtonFunctionality()
    {
        isRepair = !isRepair;
        (Clickable.Text, Clickable.Clicked) = isRepair ? ("Repair", RepairActionHolder) : ("Build", BuildActionHolder);
    }

    protected override void Awake() => Clickable.Clicked = BuildActionHolder;
}
