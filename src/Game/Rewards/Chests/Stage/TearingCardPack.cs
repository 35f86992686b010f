using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Rewards;

/// <summary>Lets a card pack whirl in and tear open. It then sinks to the podium, to make room for its cards.</summary>
public sealed class TearingCardPack(ChestStage stage)
    : ChestShow(stage, new Skeleton("CardPack") { Name = "CardPack", Size = new(420) }, DroppingChest.States)
{
    protected override Vector2 Mouth => new(0, 230);

    protected override void PlanDrop(Sequence drop) => drop
        .Call(0.1, Appear)
        .Call(2.6, Stage.Landed)
        .Call(2.6, EndDrop)
        .Call(2.8, () => AudioSourceHolder.PlaySFX(ChestOpenSFX))
        .Call(2.8, Stage.ShowTapToContinue);
}
