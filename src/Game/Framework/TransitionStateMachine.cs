using Bistro.Engine;

namespace Bistro.Game.Framework;

/// The ways from one screen of the main scene to another that lie behind a curtain.
public enum TransitionType
{
    None = -1,
    SceneTransitionToDisplayDailySpinScreenClosed = 6,
    SceneTransitionToReturnFromDailySpinToPreviousScreenClosed = 7,
    GoingFromCoreToVizivUrizGameScreen = 22,
    ReturningFromVizivUrizToPreviousScreen = 23,
    ReturningFromEagleGameToCore = 24,
    GoingFromAnyPlaceToEagleGame = 25,
    ReturningFromPearlGameToCore = 28,
    GoingFromAnyPlaceToPearlGame = 29,
    GoingFromAnyPlaceZuvoWheelGame = 31,
    ReturningFromZuvoWheelGameToCore = 32,
    GoingFromCoreToEgyptianTreasureScreen = 33,
    ReturningFromEgyptianTreasureToPreviousScreen = 34,
}

/// The transition under way, for everybody who takes part in it.
public sealed class TransitionStateMachine : Asset
{
    public TransitionType TransitionTypeIndex { get; set; } = TransitionType.None;

    public bool IsTransitionDailySpin => TransitionTypeIndex is
        TransitionType.SceneTransitionToDisplayDailySpinScreenClosed or
        TransitionType.SceneTransitionToReturnFromDailySpinToPreviousScreenClosed;

    public bool IsTransitionVizivUriz => TransitionTypeIndex is
        TransitionType.GoingFromCoreToVizivUrizGameScreen or TransitionType.ReturningFromVizivUrizToPreviousScreen;

    public bool IsTransitionEagleGame => TransitionTypeIndex is
        TransitionType.GoingFromAnyPlaceToEagleGame or TransitionType.ReturningFromEagleGameToCore;

    public bool IsTransitionPearlGame => TransitionTypeIndex is
        TransitionType.GoingFromAnyPlaceToPearlGame or TransitionType.ReturningFromPearlGameToCore;

    public bool IsTransitionZuvoWheelGame => TransitionTypeIndex is
        TransitionType.GoingFromAnyPlaceZuvoWheelGame or TransitionType.ReturningFromZuvoWheelGameToCore;

    public bool IsTransitionEgyptianTreasure => TransitionTypeIndex is
        TransitionType.GoingFromCoreToEgyptianTreasureScreen or TransitionType.ReturningFromEgyptianTreasureToPreviousScreen;
}
