using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The current state of the shell game, as far as the server has told it.</summary>
public sealed class ShellGameData : Asset
{
    /// <summary>The tier of the game: 1 is bronze, 2 silver, 3 gold and 4 diamond.</summary>
    public int Type { get; set; }
    public int Status { get; set; }

    /// <summary>How many steps of the shell game the player has completed.</summary>
    public int CurrentStepIndex { get; set; }
    public int CurrentBombCount { get; set; }
    public int LastStep { get; set; }

    /// <summary>Whether the player's last pick was at the last step of the shell game.</summary>
    public bool IsLastStep { get; set; }
    public bool IsCompleted { get; set; }

    /// <summary>Whether the player can ever watch an ad to go on after a bomb.</summary>
    public bool IsAdAvailable { get; set; }

    /// <summary>Whether the server has accepted the last request to start or to pick a card.</summary>
    public bool IsAccepted { get; set; }
    public RewardData CurrentTopReward { get; set; } = new();
    public RewardDataObject? Jackpot { get; set; }

    /// <summary>The cards that the player has seen, by step, the first step at index 0. Steps from an earlier visit are empty.</summary>
    public List<ShellGameStepData> Steps { get; } = [];

    /// <summary>The numbers of the shell game's bonus steps, in which no card is a bomb. Steps are counted from 1.</summary>
    public List<int> BonusSteps { get; set; } = [];

    public ShellGameStepData CurrentStepData => Steps[CurrentStepIndex];

    public string TierSkin => Type switch { 2 => "Silver", 3 => "Gold", 4 => "Diamond", _ => "Bronz" };

    public bool IsCurrentlyOnBonusLevel(int step) => BonusSteps.Contains(step);

    /// <summary>Returns the number of the first bonus step after this step, or -1 if there is none.</summary>
    public int GetNextBonusLevel(int step) => BonusSteps.FirstOrDefault(bonus => bonus > step, -1);
}

public sealed record ShellGameStepData(RewardDataObject ChosenCard, RewardDataObject[] OtherCards);

public sealed class DesignConfigShellGame : SeasonalDesignConfig<DesignConfigShellGame>
{
    public string World { get; set; } = "shell/TourWorld";
    public string Background { get; set; } = "shell/TourSky";
    public string Table { get; set; } = "shell/TourTable";

    /// <summary>The names of the layers that are shown of the game's pictures in this season, separated by spaces.</summary>
    public string ShownLayers { get; set; } = "base";
}
