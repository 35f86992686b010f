/*
 * Fills the reward calendar with random rewards, starting at streak and progress 0, and opens its
 * popup by a button, while a responder answers the claims.
 */
using Bistro.Engine;
using Bistro.Game.LiveOps;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

public sealed class CalendarScene : FeatureScene
{
    /// <summary>
    /// Each number becomes an entry with one reward. The numbers have gaps after 8, so days such as
    /// 9 to 14 get no entry.
    /// </summary>
    private static readonly int[] Days = [1, 2, 3, 4, 5, 6, 7, 8, 15, 22, 30];

    public RewardCalendarConfig RewardCalendarConfig = null!;

    protected override SceneObject[] Compose()
    {
        Canned(new TestRewardCalendar());
        return [Controls.Button("Next day", Opens("ID_Popup_RewardCalendar"))];
    }

    protected override void MakeUp() => RewardCalendarConfig.CheckAndParseRewardCalendarConfig(
        new([.. Days.Select(day => new CalendarRewardsV4Dto(day, [MadeUp.RandomizeReward(Game.Random)]))]),
        new(Streak: 0, Progress: 0, CanClaim: true, MockPlayerData.Tomorrow, ExpireTime: 0));
}
