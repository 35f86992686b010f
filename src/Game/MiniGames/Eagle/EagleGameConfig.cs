using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The current state of the eagle game, as far as the server has told it.</summary>
public sealed class EagleGameConfig : Asset
{
    public StepData CurrentStepData { get; } = new();
    public StepResult CurrentStepResult { get; } = new();
    public List<StepData> Steps { get; set; } = [];
    public RewardData Jackpot { get; set; } = new();
    public RewardData CollectedReward { get; set; } = new();

    /// <summary>Whether the player had reached the summit of the eagle game when he left it.</summary>
    public bool IsCompleted { get; set; }

    /// <summary>Whether the server has accepted the last request to start or to pick a cup.</summary>
    public bool IsAccepted { get; set; }
    public int CurrentSnakeCount { get; set; }

    /// <summary>Whether the player can ever watch an ad to go on after a snake.</summary>
    public bool IsAdAvailable { get; set; }

    /// <summary>The indices of the eagle game's bonus steps, in which no cup hides a snake.</summary>
    public List<int> BonusSteps { get; set; } = [];

    /// <summary>The currency for going on after a snake. The server must use the same.</summary>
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

        /// <summary>The rewards under the cups of the eagle game's current step.</summary>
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

    /// <summary>The mountain's pictures, one for each step. From bottom to top they show a meadow, firs, clouds, snow and stars.</summary>
    public string[] MountainTiles { get; set; } = [.. Enumerable.Range(1, 12).Select(step => $"eagle/ClimbMountain{step}")];
    public string[] Platforms { get; set; } = [.. new[] { 1, 2, 1, 2, 1, 2, 3, 3, 3, 4, 4, 4 }.Select(ledge => $"eagle/ClimbLedge{ledge}")];

    /// <summary>The names of the layers that are shown of the mountain's pictures in this season, separated by spaces.</summary>
    public string ShownLayers { get; set; } = "base";
}
