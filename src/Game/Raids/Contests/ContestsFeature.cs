using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

public sealed class ContestsFeature : Feature
{
    private const int IconOrder = 40;

    public Table<StringVariable, ContestConfig> ContestConfigs = null!;
    public ContestConfig CoinRaceConfig = null!, ArenaOfPowerConfig = null!;
    public TopBarLocator TopBarLocator = null!;
    public GameEvent ContestCountdownEnded = null!;

    private readonly List<FloatingIconRow> icons = [];

    /// <summary>Shows on the contest's icon who leads. Like the top bar, it waits until the player has seen what he wins.</summary>
    [Hears("SpinPhaseEnd"), Hears("CountdownTimerTicked")]
    public void ShowLeader()
    {
        if (TopBarLocator.ObjectHeld is not { IsResultBeingShown: true }) icons.ForEach(static row => row.Icon?.SetRank());
    }

    protected override void Declare()
    {
        InMainScene<WebContestManager>();
        Popup<PanelHandlerContestInfo>("ID_Popup_ContestInfo", "pvp_info");
        OnInit<WebContestManager>(InitStep.Contest, static (manager, init) => manager.CheckAndParseContestConfig(init.Config.ContestGames));
        Contest(CoinRaceConfig, ContestConfig.CoinRace, Trigger.ContestReward, "ID_Popup_CoinRace", "coin_race");
        Contest(ArenaOfPowerConfig, ContestConfig.ArenaOfPower, Trigger.ContestReward2, "ID_Popup_ArenaOfPower",
            "arena_of_power");
    }

    private void Contest(ContestConfig config, int gameType, Trigger trigger, string popup, string identifier)
    {
        (config.GameType, config.RewardTrigger, config.FloatingIconOrder) = (gameType, (int)trigger, IconOrder);
        config.CountdownDataMissionEnd.CountdownEndEvents.Add(ContestCountdownEnded);
        config.CountdownDataOpponentWinsMissionEnd.CountdownEndEvents.Add(ContestCountdownEnded);
        ContestConfigs.Elements[Assets.Get<StringVariable>(popup)] = config;
        Popup<PanelHandlerContest>(popup, identifier).Config = config;
        icons.Add(Icon(popup, config, new()
        {
            SpriteBackground = $"contests/Contest{gameType}", AlignmentType = Alignment.TopRight, HasTimer = true,
            RankVariable = () => config.Rank,
        }));
    }
}
