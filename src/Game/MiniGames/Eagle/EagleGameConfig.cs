using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// One climb of the eagle game, as the server has told it so far.
public sealed class EagleGameConfig : Asset
{
    public StepData CurrentStepData { get; } = new();
    public StepResult CurrentStepResult { get; } = new();
    public List<StepData> Steps { get; set; } = [];
    public RewardData Jackpot { get; set; } = new();
    public RewardData CollectedReward { get; set; } = new();

    /// The game was left after its last step.
    public bool IsCompleted { get; set; }

    /// False if the server refused the last request to start or to pick.
    public bool IsAccepted { get; set; }
    public int CurrentSnakeCount { get; set; }

    /// A video may buy a snake back at all.
    public bool IsAdAvailable { get; set; }

    /// The safe steps, counted from 0.
    public List<int> BonusSteps { get; set; } = [];

    /// What a snake is paid with. The server must take the same.
    public OfferType CurrentOfferType { get; set; } = OfferType.Coin;

    public bool IsAtTop => CurrentStepData.Index == Steps.Count;

    public enum OfferType
    {
        None, Coin, Diamond,
    }

    public sealed class StepData
    {
        public int Index { get; set; }
        public bool IsSafe { get; set; }
        public int ChoiceCount { get; set; }

        /// One for each cup.
        public List<RewardData> Choices { get; set; } = [];
        public RewardData MaxReward { get; set; } = new();
    }

    public sealed class StepResult
    {
        public bool IsSnake { get; set; }
        public RewardData ChoiceReward { get; set; } = new();
        public long Offer { get; set; }
        public bool IsAdAvailable { get; set; }
        public bool IsOfferPaid { get; set; }
    }
}

public sealed class DesignConfigEagleGame : SeasonalDesignConfig<DesignConfigEagleGame>
{
    public string Background { get; set; } = "eagle/ClimbSky";
    public string Foreground { get; set; } = "eagle/ClimbForeground";
    public string EndTile { get; set; } = "eagle/ClimbSummit";
    public string[] MountainTiles { get; set; } = ["eagle/ClimbMountain1", "eagle/ClimbMountain2", "eagle/ClimbMountain3"];
    public string[] Platforms { get; set; } = ["eagle/ClimbLedge1", "eagle/ClimbLedge2"];

    /// The layers of these pictures that the season shows.
    public string ShownLayers { get; set; } = "base";
}
