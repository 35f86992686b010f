using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game;

/// Answers for the parts of the game that the loading screen waits for and that don't exist yet:
/// no arena is open, and every player is past the tutorial.
/// Who runs out of energy gets a message in place of offers. Each part takes its lines away when it comes.
public sealed class NotBuiltYet : Component
{
    public BoolVariable IsTutorialCompleted = null!;
    public BoolVariable IsAutoSpinUnlocked = null!, IsBetMultiplierEnabled = null!;
    public GameEvent ResponseGrandChefArena = null!;
    public GameEvent FirstTimeSceneOpeningPassedTutorial = null!;
    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;

    [Hears("RequestGrandChefArena")]
    public void AnswerForTheArena() => ResponseGrandChefArena.Raise();

    [Hears("SceneOpenedFirstTime")]
    public void PassTutorial()
    {
        IsTutorialCompleted.Value = IsAutoSpinUnlocked.Value = IsBetMultiplierEnabled.Value = true;
        FirstTimeSceneOpeningPassedTutorial.Raise();
    }

    [Hears("OutOfEnergy")]
    public void SayWhenThereIsEnergyAgain()
    {
        string time = TimeFormat.ToHMS(CountdownDataPlayerEnergy.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true);
        string refill = LocalizationManager.GameSlotXEnergyInYTime(time, $"{PlayerEnergyConfig.Refill}");
        string title = LocalizationManager.PopupOutOfOfferTitle("Energy");
        NotificationControllerLocator.ObjectHeld?.DisplayNotification($"{title}\n{refill}");
    }
}
