using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// One visit to the shell game, as the server has told it so far.
public sealed class ShellGameData : Asset
{
    /// The tier: 1 bronze, 2 silver, 3 gold, 4 diamond.
    public int Type { get; set; }
    public int Status { get; set; }

    /// How many steps are finished.
    public int CurrentStepIndex { get; set; }
    public int CurrentBombCount { get; set; }
    public int LastStep { get; set; }

    /// The step that was just answered was the last one.
    public bool IsLastStep { get; set; }
    public bool IsCompleted { get; set; }

    /// A video may buy a bomb back at all.
    public bool IsAdAvailable { get; set; }

    /// False if the server refused the last request to enter or to pick.
    public bool IsAccepted { get; set; }
    public RewardData CurrentTopReward { get; set; } = new();
    public RewardDataObject? Jackpot { get; set; }

    /// Step n lies at n - 1; those of an earlier visit are blank.
    public List<ShellGameStepData> Steps { get; } = [];

    /// Counted from 1.
    public List<int> BonusSteps { get; set; } = [];

    public ShellGameStepData CurrentStepData => Steps[CurrentStepIndex];

    public string TierSkin => Type switch { 2 => "Silver", 3 => "Gold", 4 => "Diamond", _ => "Bronz" };

    public bool IsCurrentlyOnBonusLevel(int step) => BonusSteps.Contains(step);

    /// -1 if there is none.
    public int GetNextBonusLevel(int step) => BonusSteps.FirstOrDefault(bonus => bonus > step, -1);
}

public sealed record ShellGameStepData(RewardDataObject ChosenCard, RewardDataObject[] OtherCards);

public sealed class DesignConfigShellGame : SeasonalDesignConfig<DesignConfigShellGame>
{
    public string World { get; set; } = "shell/TourWorld";
    public string Background { get; set; } = "shell/TourSky";
    public string Table { get; set; } = "shell/TourTable";

    /// The layers of these pictures that the season shows.
    public string ShownLayers { get; set; } = "base";
}
