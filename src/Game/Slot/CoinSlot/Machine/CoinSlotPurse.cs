using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>Says whether the player can pay his bet, and offers him coins if he can't.</summary>
public sealed class CoinSlotPurse : Asset
{
    private const int BetsOffered = 20;

    public LongVariable PlayerCoin = null!, CoinSlotBetValue = null!, RequiredCoinForCoinSlot = null!;
    public LongListVariable CoinSlotAvailableBetValueList = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_CoinSlotOutOfCoin = null!;
    public GameEvent CoinSlotOutOfCoin = null!;

    public bool CanPayBet => PlayerCoin.Value >= CoinSlotBetValue.Value;

    public void OfferCoins()
    {
        RequiredCoinForCoinSlot.Value = BetsOffered * CoinSlotAvailableBetValueList.Value[0];
        PopupOpener.Open(ID_Popup_CoinSlotOutOfCoin);
        CoinSlotOutOfCoin.Raise();
    }
}
