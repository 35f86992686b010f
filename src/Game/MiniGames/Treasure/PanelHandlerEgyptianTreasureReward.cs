/*
 * Adapts the shared phase reward popup to the Egyptian treasure by giving its base class the
 * config, title, flight targets and events. ShowPanel names the two pictures to wait for and the
 * sound to play.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class PanelHandlerEgyptianTreasureReward : PanelHandlerPhaseReward
{
    public EgyptianTreasureConfig EgyptianTreasureConfig = null!;
    public DesignConfigEgyptianTreasure DesignConfigEgyptianTreasure = null!;
    public GameObjectLocator GameObjectLocatorEgyptianTreasureProgressBarIdol = null!, GameObjectLocatorEgyptianTreasureBag = null!;
    public GameEvent EgyptianTreasureIdolMovementDone = null!, EgyptianTreasureSetBagAnimationBounce = null!;
    public GameEvent EgyptianTreasureSetBagCount = null!;
    public AudioClip WinPopupSFX = null!;

    protected override PhaseGameConfig Config => EgyptianTreasureConfig;
    protected override string TitleText => LocalizationManager.EgyptianTreasureIdolFound();
    protected override float ScaleOnBar => 0.3f;

    /// <summary>
    /// Both elements have the same type, so a swap would compile and send things to the wrong
    /// place. The same holds for the three events below.
    /// </summary>
    protected override (GameObjectLocator Bag, GameObjectLocator BarIcon) Targets =>
        (GameObjectLocatorEgyptianTreasureBag, GameObjectLocatorEgyptianTreasureProgressBarIdol);

    protected override (GameEvent BagBounce, GameEvent BagCount, GameEvent MovementDone) Events =>
        (EgyptianTreasureSetBagAnimationBounce, EgyptianTreasureSetBagCount, EgyptianTreasureIdolMovementDone);

    /// <summary>
    /// The sound is handed over as a callback, which leaves its moment to ShowWhenReady instead of
    /// playing it at the call.
    /// </summary>
    public override void ShowPanel() => ShowWhenReady(wait =>
    {
        wait.For(HaloImage, DesignConfigEgyptianTreasure.Halo);
        wait.For(FindImage, DesignConfigEgyptianTreasure.Idol);
    }, () => AudioSourceHolder.PlaySFX(WinPopupSFX));
}
