namespace Bistro.Game.Localization;

/// <summary>What any popup may have to say.</summary>
public sealed partial class LocalizationManager
{
    public string PopupCouldNotOpen() => TablePopupGeneral["CouldNotOpen"];
}
