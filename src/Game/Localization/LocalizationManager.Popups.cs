namespace Bistro.Game.Localization;

/// What any popup may have to say.
public sealed partial class LocalizationManager
{
    public string PopupCouldNotOpen() => TablePopupGeneral["CouldNotOpen"];
}
