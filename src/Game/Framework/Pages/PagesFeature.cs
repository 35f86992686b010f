using Bistro.Engine;
using Bistro.Game.Slot;

namespace Bistro.Game.Framework;

/// <summary>The strip of pages, and where the player is.</summary>
public sealed class PagesFeature : Feature
{
    public StateVariableHolder CurrentGameScreen = null!;
    public EnumVariable GameScreenCore = null!, GameScreenMeta = null!, GameScreenChef = null!;
    public FloatVariable BaseAnimationDuration = null!;

    protected override void Declare()
    {
        CurrentGameScreen.Enums = [GameScreenCore, GameScreenMeta, GameScreenChef];
        BaseAnimationDuration.Value = 0.3f;
        Page(GamePage.Slot, () => new SlotScreen());
        OnPage(GamePage.Restaurant, () => new BackToSlotButton { Corner = Place.BottomLeft });
        OnPage(GamePage.Chefs, () => new BackToSlotButton { Corner = Place.BottomRight });
        InMainScene<GameStateController>();
    }
}
