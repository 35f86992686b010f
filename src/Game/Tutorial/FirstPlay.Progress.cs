using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// <summary>Saves the progress of the main tutorial on this device, so that the player can continue there after closing the game.</summary>
public sealed partial class FirstPlay
{
    public StringVariable PlayerId = null!;
    public IntVariable PlayerShield = null!;
    public PlayerMetaData PlayerMetaData = null!;

    private (int Step, int Stars) saved;

    /// <summary>Each player of this device has his own, so that nobody else's login ends his tutorial.</summary>
    private string ProgressKey => $"TutorialProgress{PlayerId.Value}";

    /// <summary>Saves the progress of the main tutorial whenever the player has reached a new step or built something.</summary>
    protected override void Update()
    {
        if (!Tutorial.IsRunning(Tutorials.Main) || Tutorial.CurrentTutorialStep is not { CanContinueFromStep: true } step) return;
        var reached = (TutorialIndex.Value, PlayerMetaData.StarCount);
        if (reached == saved) return;
        saved = reached;
        string[] items = [.. Enumerable.Range(0, MetaData.MetaBuildingCount).Select(PlayerMetaData.LevelMetaAtIndex)];
        Game.Preferences.SetProtected(ProgressKey, WireJson.Write(new Progress(
            PlayerId.Value, step.StepEventName, PlayerCoin.Value, PlayerEnergy.Value, PlayerShield.Value, items)));
        Game.Preferences.Save();
    }

    private Progress? ReadProgress() => Game.Preferences.GetProtected(ProgressKey, "") is { Length: > 0 } text
        && WireJson.Read<Progress>(text) is var progress && progress.PlayerId == PlayerId.Value ? progress : null;

    private void ForgetProgress() => Game.Preferences.Delete(ProgressKey);

    private void GoOnFrom(Progress progress)
    {
        int index = Tutorial.IndexOf(progress.Step);
        if (index <= 0) return;
        Restaurant.Upgrades.SetItemsForTutorial(progress.Items);
        ShowRestaurant(TutorialItemLevel);
        ContinueAt(index);
        PlayerCoin.Value = progress.Coins;
        PlayerEnergy.Value = progress.Energy;
        PlayerShield.Value = progress.Shields;
        ShowWallet();
    }

    private sealed record Progress(string PlayerId, string Step, long Coins, int Energy, int Shields, string[] Items);
}
