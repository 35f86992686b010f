namespace Bistro.Game.Localization;

/// <summary>Texts that any popup can need.</summary>
public sealed partial class LocalizationManager
{
    public string PopupCouldNotOpen() => TablePopupGeneral["CouldNotOpen"];
}
