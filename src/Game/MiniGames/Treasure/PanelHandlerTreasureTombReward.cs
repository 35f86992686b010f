/*
 * Adapts the shared phase reward popup to the treasure tomb, and works together with
 * TreasureTombController. That scene puts the objects into the two locators and listens to the
 * three events.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class PanelHandlerTreasureTombReward : PanelHandlerPhaseReward
{
    public TreasureTombConfig TreasureTombConfig = null!;
    public DesignConfigTreasureTomb DesignConfigTreasureTomb = null!;
    public GameObjectLocator GameObjectLocatorTreasureTombProgressBarIdol = null!, GameObjectLocatorTreasureTombBag = null!;
    public GameEvent TreasureTombIdolMovementDone = null!, TreasureTombSetBagAnimationBounce = null!;
    public GameEvent TreasureTombSetBagCount = null!;
    public AudioClip WinPopupSFX = null!;

    protected override PhaseGameConfig Config => TreasureTombConfig;
    protected override string TitleText => LocalizationManager.TreasureTombIdolFound();
    protected override float ScaleOnBar => 0.3f;

    /// <summary>
    /// TreasureTombController.CreateScene fills both locators, so the scene must be built before
    /// these targets are used.
    /// </summary>
    protected override (GameObjectLocator Bag, GameObjectLocator BarIcon) Targets =>
        (GameObjectLocatorTreasureTombBag, GameObjectLocatorTreasureTombProgressBarIdol);

    /// <summary>
    /// The order counts, as all three have one type. MovementDone makes the controller update the
    /// progress bar and go on to the next room or the end.
    /// </summary>
    protected override (GameEvent BagBounce, GameEvent BagCount, GameEvent MovementDone) Events =>
        (TreasureTombSetBagAnimationBounce, TreasureTombSetBagCount, TreasureTombIdolMovementDone);

    public override void ShowPanel() => ShowWhenReady(wait =>
    {
        wait.For(HaloImage, DesignConfigTreasureTomb.Halo);
        wait.For(FindImage, DesignConfigTreasureTomb.Idol);
    }, () => AudioSourceHolder.PlaySFX(WinPopupSFX));
}
