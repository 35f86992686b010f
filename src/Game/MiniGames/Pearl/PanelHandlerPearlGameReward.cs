/*
 * Adapts the shared popup for a won phase to the pearl game by handing it the config, the title,
 * the pictures, the targets and the events. PearlGamePearlMovementDone matters most:
 * PearlGameController waits for it before it moves the progress bar on and shows the next board.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class PanelHandlerPearlGameReward : PanelHandlerPhaseReward
{
    public PearlGameConfig PearlGameConfig = null!;
    public GameObjectLocator GameObjectLocatorPearlGameProgressBarPearl = null!, GameObjectLocatorPearlGameBag = null!;
    public GameEvent PearlGamePearlMovementDone = null!, PearlGameSetBagAnimationBounce = null!, PearlGameSetBagCount = null!;

    public PanelHandlerPearlGameReward() => (FindImage.Source, HaloImage.Source) = ("pearl/Pearl", "Glow");

    protected override PhaseGameConfig Config => PearlGameConfig;
    protected override string TitleText => LocalizationManager.PearlGamePearlFound();
    protected override float ScaleOnBar => 0.4f;

    /// <summary>
    /// PearlGameController fills both locators in CreateScene, so the scene has to exist before
    /// these targets are used.
    /// </summary>
    protected override (GameObjectLocator Bag, GameObjectLocator BarIcon) Targets =>
        (GameObjectLocatorPearlGameBag, GameObjectLocatorPearlGameProgressBarPearl);

    protected override (GameEvent BagBounce, GameEvent BagCount, GameEvent MovementDone) Events =>
        (PearlGameSetBagAnimationBounce, PearlGameSetBagCount, PearlGamePearlMovementDone);
}
