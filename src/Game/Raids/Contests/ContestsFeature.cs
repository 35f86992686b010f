using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

public sealed class ContestsFeature : Feature
{
    private const int IconOrder = 40;

    public Table<StringVariable, PvPConfig> PvPConfigs = null!;
    public PvPConfig CoinRaceConfig = null!, ArenaOfPowerConfig = null!;
    public GameEvent PvPCountdownEnded = null!;

    protected override void Declare()
    {
        InMainScene<WebPvPManager>();
        Popup<PanelHandlerPvPInfo>("ID_Popup_PvPInfo", "pvp_info");
        OnInit<WebPvPManager>(InitStep.PvP, static (manager, init) => manager.CheckAndParsePvPConfig(init.Config.PvpGames));
        Contest(CoinRaceConfig, PvPConfig.CoinRace, EnumVariablesRewardTriggers.Enums.PvPReward, "ID_Popup_CoinRace", "coin_race");
        Contest(ArenaOfPowerConfig, PvPConfig.ArenaOfPower, EnumVariablesRewardTriggers.Enums.PvPReward2, "ID_Popup_ArenaOfPower",
            "arena_of_power");
    }

    private void Contest(PvPConfig config, int gameType, EnumVariablesRewardTriggers.Enums trigger, string popup, string identifier)
    {
        (config.GameType, config.RewardTrigger, config.FloatingIconOrder) = (gameType, (int)trigger, IconOrder);
        config.CountdownDataMissionEnd.CountdownEndEvents.Add(PvPCountdownEnded);
        config.CountdownDataOpponentWinsMissionEnd.CountdownEndEvents.Add(PvPCountdownEnded);
        PvPConfigs.Elements[Assets.Get<StringVariable>(popup)] = config;
        Popup<PanelHandlerPvP>(popup, identifier).Config = config;
        Icon(popup, config, new()
        {
            SpriteBackground = $"contests/Contest{gameType}", AlignmentType = Alignment.TopRight, HasTimer = true,
        });
    }
}
