using Bistro.Game.Framework;
using Bistro.Game.Rewards;

namespace Bistro.Game.MiniGames;

/// <summary>The ids of the mini-games, as they are written into CompletedMiniGameId. Each id also has a variable of that name.</summary>
public static class MiniGameIds
{
    public const string Arcade = "ID_MiniGame_VivediDodovu", CoinSlot = "ID_MiniGame_MagicalQuest";
    public const string PartyGame = "ID_MiniGame_TamberlyParty", TreasureTomb = "ID_MiniGame_EgyptianTreasure";
    public const string TokenWheel = "ID_MiniGame_ZuvoWheel", Trail = "ID_MiniGame_VizivUriz";
    public const string RewardHunt = "ID_MiniGame_RewardHunt", PearlGame = "ID_MiniGame_PearlGame";

    public static readonly string[] All =
        [Arcade, CoinSlot, PartyGame, TreasureTomb, TokenWheel, Trail, RewardHunt, PearlGame];
}

/// <summary>The popups for the ends of mini-games: the player has completed one, or time is up and tokens are left.</summary>
public sealed class MiniGameEndingsFeature : Feature
{
    public RewardCompletionPopups RewardCompletionPopups = null!;

    protected override void Declare()
    {
        foreach (string id in MiniGameIds.All) Assets.Get<StringVariable>(id).Value = id;
        Popup<PanelHandlerMiniGameCompleted>("ID_Popup_MiniGameCompleted", "mini_game_completed");
        RewardCompletionPopups.Add<PanelHandlerMiniGameRefund>(RewardDisplayType.WithMiniGameRefundPopup);
    }
}
