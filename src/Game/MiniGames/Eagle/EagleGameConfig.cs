using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>One climb of the eagle game, as the server has told it so far.</summary>
public sealed class EagleGameConfig : Asset
{
    public StepData CurrentStepData { get; } = new();
    public StepResult CurrentStepResult { get; } = new();
    public List<StepData> Steps { get; set; } = [];
    public RewardData Jackpot { get; set; } = new();
    public RewardData CollectedReward { get; set; } = new();

    /// <summary>The game was left after its last step.</summary>
    public bool IsCompleted { get; set; }

    /// <summary>False if the server refused the last request to start or to pick.</summary>
    public bool IsAccepted { get; set; }
    public int CurrentSnakeCount { get; set; }

    /// <summary>A video may buy a snake back at all.</summary>
    public bool IsAdAvailable { get; set; }

    /// <summary>The safe steps, counted from 0.</summary>
    public List<int> BonusSteps { get; set; } = [];

    /// <summary>What a snake is paid with. The server must take the same.</summary>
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

        /// <summary>One for each cup.</summary>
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

    /// <summary>One for each step, from the meadow past firs, clouds and snow to the stars.</summary>
    public string[] MountainTiles { get; set; } = [.. Enumerable.Range(1, 12).Select(step => $"eagle/ClimbMountain{step}")];
    public string[] Platforms { get; set; } = [.. new[] { 1, 2, 1, 2, 1, 2, 3, 3, 3, 4, 4, 4 }.Select(ledge => $"eagle/ClimbLedge{ledge}")];

    /// <summary>The layers of these pictures that the season shows.</summary>
    public string ShownLayers { get; set; } = "base";
}
