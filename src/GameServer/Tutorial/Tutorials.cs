using Bistro.GameServer.Calendar;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Social;
using Bistro.Wire;

namespace Bistro.GameServer.Tutorial;

/// <summary>
/// Sets what the player owns when the main tutorial begins, and when it ends or is skipped. The client alone decides what happens in
/// between.
/// </summary>
public static class Tutorials
{
    public static void Register(Rulebook rules)
    {
        rules.Post<TutorialDoneRequest>("tutorial/done", 4, Finish);
        rules.OnInit += (_, init) => init.Config.RemoteConfig!.IsFirstTutorialSkipActive = true;
        rules.OnNewPlayer += Open;
    }

    public static bool IsOpen(Turn turn) => !turn.Player.Profile.TutorialCompleted;

    private static void Open(Turn turn)
    {
        if (turn.World.Scenario is not { HasTutorial: true, Level: 0 }) return;
        turn.Player.Profile.TutorialCompleted = false;
        (turn.Player.Wallet.Coin, turn.Player.Wallet.Energy) = (TutorialRules.StartCoins, TutorialRules.StartEnergy);
    }

    private static TutorialDoneResponse Finish(Turn turn, TutorialDoneRequest request)
    {
        if (IsOpen(turn))
        {
            var (player, wallet) = (turn.Player, turn.Player.Wallet);
            player.Profile.TutorialCompleted = true;
            (player.Restaurant.Level, player.Restaurant.Structures) = (TutorialRules.EndLevel, new());
            (wallet.Coin, wallet.Star) = (TutorialRules.EndCoins, TutorialRules.EndStars);
            (wallet.Energy, wallet.Shield) = (TutorialRules.EndEnergy, TutorialRules.EndShields);
            EventCalendar.Settle(turn);
            // The raids of the hours for which the tutorial stood open don't come.
            player.RivalRaids.SettledUntil = turn.Now;
            NewsFeed.PlanFirstAttack(turn);
            if (request is { IsNewPlayer: true, ReferrerId: { } referrer }) Invitations.FollowLink(turn, referrer);
        }
        return new() { State = States.Of(turn) };
    }
}
