using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>What a mission asks for. Spending energy and winning it share their picture, so the first shows where it is spent.</summary>
public sealed class MissionIcon : Picture
{
    private readonly Picture slotMachine = new() { Source = "MenuPlay", Anchor = new(0.7f, 0.75f), RelativeSize = new(0.56f) };

    public MissionIcon() => Children.Add(slotMachine);

    public void Show(int actionType)
    {
        Source = MissionPictures.OfAction(actionType);
        slotMachine.IsActive = actionType == (int)EnumVariablesAchievements.Enums.Spend_X_Energy;
    }
}
