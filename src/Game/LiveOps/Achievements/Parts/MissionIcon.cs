using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>A picture of what a mission asks for. Spending energy has a caption, because winning energy has the same picture.</summary>
public sealed class MissionIcon : Picture
{
    private readonly Title caption = new() { Anchor = new(0.5f, 0.72f), RelativeSize = Vector2.UnitX, Size = new(8, 30), FontSize = 18 };

    public MissionIcon() => Children.Add(caption);

    public void Show(int actionType, LocalizationManager texts)
    {
        Source = MissionPictures.OfAction(actionType);
        (caption.IsActive, caption.Value) = (actionType == (int)EnumVariablesAchievements.Enums.Spend_X_Energy, texts.AssetSpinButton());
    }
}
