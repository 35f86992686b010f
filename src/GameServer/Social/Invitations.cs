using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

public sealed class InvitationRecord
{
    /// <summary>The id of the player whose link brought this one here, or null.</summary>
    public string? ReferrerId { get; set; }

    public int MissionIndex { get; set; }

    /// <summary>How many players who followed this player's link count towards his next mission.</summary>
    public int Points { get; set; }

    /// <summary>When the next simulated player follows the player's link. MoreNewcomers is how many come after him.</summary>
    public long? NewcomerAt { get; set; }
    public int MoreNewcomers { get; set; }
    public int? LastNewcomerDay { get; set; }
    public int NewcomersOfThatDay { get; set; }
}

/// <summary>The links that invite friends, and the missions that pay for everybody who follows one.</summary>
public static class Invitations
{
    private const int MissionCount = 5, PointGoal = 1;

    /// <summary>How many simulated players come in a day. It is enough to complete the event of invitations on its last day.</summary>
    private const int NewcomersADay = 5;

    public static void Register(Rulebook rules)
    {
        rules.Get("friend/request/{referrerId}", 1, (turn, id) => new { isSuccess = FollowLink(turn, id) });
        rules.Get("friends-mania/get", 1, Describe);
        rules.Get("friends-mania/progress", 1, Progress);
        rules.Post("invite-link", 1, ExpectNewcomer);
        rules.OnTimePassed += LetNewcomersIn;
        rules.OnInit += (turn, init) =>
        {
            if (!turn.World.Scenario.HasFriends) return;
            init.Player.FriendsMania = Describe(turn);
            init.Config.FriendsMania = new() { Missions = init.Player.FriendsMania.Missions };
        };
    }

    public static bool CanClaimReward(Turn turn) => turn.Player.Invitations is { MissionIndex: < MissionCount, Points: >= PointGoal };

    public static bool NeedsMoreFriends(Turn turn) =>
        turn.World.Scenario.HasFriends && turn.Player.Invitations is { MissionIndex: < MissionCount, Points: < PointGoal };

    /// <summary>
    /// Makes the player a friend of the one whose link he has followed. Each friend's link does so, but only the first brings its sender a
    /// point, as the player has come only once. Whom the sender has removed since can only ask him again.
    /// </summary>
    public static bool FollowLink(Turn turn, string referrerId)
    {
        if (referrerId == turn.Player.Id || Rivals.Find(turn, referrerId) == null) return false;
        if (turn.Of(referrerId)?.Player.Friends.Removed.Contains(turn.Player.Id) == true) return Friendships.Ask(turn, referrerId);
        bool haveMet = Friendships.AreFriends(turn, referrerId);
        Friendships.Befriend(turn, referrerId);
        if (turn.Player.Invitations.ReferrerId != null) return true;
        turn.Player.Invitations.ReferrerId = referrerId;
        if (!haveMet && turn.Of(referrerId) is { } referrer && !IsSamePerson(turn, referrer)) CountNewcomer(referrer);
        return true;
    }

    /// <summary>Whether two accounts were opened on the same device. The second one doesn't count as invited.</summary>
    private static bool IsSamePerson(Turn turn, Turn other) =>
        turn.Player.Profile.Device is { } device && device == other.Player.Profile.Device;

    private static List<FriendManiaMission> Missions(Turn turn) =>
    [
        Mission(new RewardDataObject("energy", 25)),
        Mission(Prizes.Coins(turn, spins: 40)),
        Mission(new RewardDataObject("energy", 60)),
        Mission(Prizes.Coins(turn, spins: 100)),
        Mission(new("energy", 150), new("chest", ChestTypes.Magical)),
    ];

    private static FriendManiaMission Mission(params List<RewardDataObject> rewards) => new() { PointGoal = PointGoal, Rewards = rewards };

    private static FriendsManiaDto Describe(Turn turn) => new()
    {
        CanProgress = turn.Player.Invitations.MissionIndex < MissionCount,
        CanClaimReward = CanClaimReward(turn),
        CurrentMissionIndex = turn.Player.Invitations.MissionIndex,
        CurrentPoint = turn.Player.Invitations.Points,
        Missions = Missions(turn),
    };

    private static ProgressFriendManiaResultDto Progress(Turn turn)
    {
        var record = turn.Player.Invitations;
        List<RewardDataObject> earned = [];
        while (CanClaimReward(turn))
        {
            record.Points -= PointGoal;
            earned.AddRange(Missions(turn)[record.MissionIndex++].Rewards);
        }
        if (earned.Count > 0) PendingRewards.Grant(turn, Trigger.FriendMania, earned);
        return new()
        {
            IsRewardClaimed = earned.Count > 0, CurrentMissionIndex = record.MissionIndex, CurrentPoint = record.Points,
            State = States.Of(turn),
        };
    }

    /// <summary>Plans that a simulated player follows the link that the player has just made. Only a few do so each day.</summary>
    private static object ExpectNewcomer(Turn turn)
    {
        var record = turn.Player.Invitations;
        if (record.LastNewcomerDay != turn.Today) (record.LastNewcomerDay, record.NewcomersOfThatDay) = (turn.Today, 0);
        if (record.NewcomersOfThatDay == NewcomersADay) return new { };
        record.NewcomersOfThatDay++;
        if (record.NewcomerAt == null) record.NewcomerAt = turn.Now + WayOfNewcomer(turn.Chance);
        else record.MoreNewcomers++;
        return new { };
    }

    private static long WayOfNewcomer(Random dice) => dice.NextInt64(2 * Millis.Minute, 8 * Millis.Minute);

    private static void LetNewcomersIn(Turn turn)
    {
        var record = turn.Player.Invitations;
        while (record.NewcomerAt is { } time && time <= turn.Now)
        {
            var dice = turn.World.DiceFor($"newcomer for {turn.Player.Id}", time);
            // On a server for friends, the player would take him for the friend to whom he has sent the link. The gift comes all the same.
            if (!turn.World.IsShared && Acquaintances.DrawStranger(turn, level: 1, levelsAway: 0, dice) is { } id)
                Friendships.Befriend(turn, id);
            CountNewcomer(turn);
            record.NewcomerAt = record.MoreNewcomers > 0 ? time + WayOfNewcomer(dice) : null;
            record.MoreNewcomers = Math.Max(0, record.MoreNewcomers - 1);
        }
    }

    private static void CountNewcomer(Turn host)
    {
        host.Player.Invitations.Points++;
        host.Count(PlayerAction.InviteFriend);
    }
}
