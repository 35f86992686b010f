using Bistro.Engine;
using Bistro.Game.Slot;

namespace Bistro.Game.Framework;

/// <summary>Declares the pages of the main screen and the variables that say which of them is shown.</summary>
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
