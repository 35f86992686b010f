using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>One visit to the shell game, as the server has told it so far.</summary>
public sealed class ShellGameData : Asset
{
    /// <summary>The tier: 1 bronze, 2 silver, 3 gold, 4 diamond.</summary>
    public int Type { get; set; }
    public int Status { get; set; }

    /// <summary>How many steps are finished.</summary>
    public int CurrentStepIndex { get; set; }
    public int CurrentBombCount { get; set; }
    public int LastStep { get; set; }

    /// <summary>The step that was just answered was the last one.</summary>
    public bool IsLastStep { get; set; }
    public bool IsCompleted { get; set; }

    /// <summary>A video may buy a bomb back at all.</summary>
    public bool IsAdAvailable { get; set; }

    /// <summary>False if the server refused the last request to enter or to pick.</summary>
    public bool IsAccepted { get; set; }
    public RewardData CurrentTopReward { get; set; } = new();
    public RewardDataObject? Jackpot { get; set; }

    /// <summary>Step n lies at n - 1; those of an earlier visit are blank.</summary>
    public List<ShellGameStepData> Steps { get; } = [];

    /// <summary>Counted from 1.</summary>
    public List<int> BonusSteps { get; set; } = [];

    public ShellGameStepData CurrentStepData => Steps[CurrentStepIndex];

    public string TierSkin => Type switch { 2 => "Silver", 3 => "Gold", 4 => "Diamond", _ => "Bronz" };

    public bool IsCurrentlyOnBonusLevel(int step) => BonusSteps.Contains(step);

    /// <summary>-1 if there is none.</summary>
    public int GetNextBonusLevel(int step) => BonusSteps.FirstOrDefault(bonus => bonus > step, -1);
}

public sealed record ShellGameStepData(RewardDataObject ChosenCard, RewardDataObject[] OtherCards);

public sealed class DesignConfigShellGame : SeasonalDesignConfig<DesignConfigShellGame>
{
    public string World { get; set; } = "shell/TourWorld";
    public string Background { get; set; } = "shell/TourSky";
    public string Table { get; set; } = "shell/TourTable";

    /// <summary>The layers of these pictures that the season shows.</summary>
    public string ShownLayers { get; set; } = "base";
}
