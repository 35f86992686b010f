using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// The look of the slot that is played with coins.
public sealed partial class DesignConfigCoinSlot : DesignConfig
{
    public Dictionary<string, DesignConfigCoinSlot> DesignConfigCoinSlotVariants { get; } = [];

    public Shop.OfferLook OutOfCoinLook { get; set; } = new(PanelColor.Plum, "shop/ShopCoin6") { HasHeaps = false };

    public string EntryPopupBackground { get; set; } = "MagicalQuestEntry";
    public string StringLocalizationEntryPopupTitle { get; set; } = "EntryPopup_Title";
    public Box EntryPopupTitle { get; set; } = new(new(0, -310), new(460, 90));
    public TextStyle EntryPopupTitleTextStyle { get; set; } = Title.Golden;
    public float EntryPopupTitleTextCharacterSpacing { get; set; }
    public Box EntryPopupInfo { get; set; } = new(new(0, 236), new(480, 96));
    public TextStyle EntryPopupInfoTextStyle { get; set; } = PanelColor.Night.TextStyle;
    public float EntryPopupInfoTextArch { get; set; }
    public Box EntryPopupInfoUnlock { get; set; } = new(new(0, 320), new(490, 56));
    public bool IsEntryPopupInfoUnlockEnabled { get; set; } = true;
}
