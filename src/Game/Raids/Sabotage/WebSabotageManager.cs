/*
 * Sends the requests of an attack and writes the replies into shared variables, which other
 * classes read when the response event is raised. PostSabotage reports a shot, and its reply
 * damages the victim's items. GetRevengeData and GetFriendsData fill RevengeAttackDatabase and
 * remember the present victim, whom RequestRevengeAttack puts back until the server has named the
 * new one.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Asks the server what a shot does, and whom else the player could attack.</summary>
public sealed class WebSabotageManager : WebRaidManager
{
    public IntVariable SabotageItemIndex = null!;
    public BoolVariable IsSabotageSuccessful = null!, IsSabotageInfoPanelButtonsLocked = null!;
    public LongVariable SabotageCoinAmount = null!;
    public StringVariable SabotagePlayerId = null!, SabotagePlayerFullname = null!, SabotagePlayerImage = null!;
    public MetaData SabotagePlayerMeta = null!;
    public BoosterConfig BoosterConfigUltraAttack = null!;
    public RevengeAttackDatabase RevengeAttackDatabase = null!;
    public GameEvent ResponseSabotage = null!, ResponseRevengeData = null!, ResponseRevengeAttackPlayer = null!;
    public GameEvent SabotageActionAchievementTrack = null!;

    /// <summary>The victim before the player chose another. SabotagePlayerId already holds the choice before the server agrees.</summary>
    private string victimBeforeChoice = "";

    /// <summary>
    /// Calculates the code of an item after a hit. The first hit damages it, each further one takes a star, and the last leaves a crater.
    /// </summary>
    public static string CalculateMetaDataLevel(string code)
    {
        // Three stars in condition 2 give "321", and three stars in condition 1 give "221". The
        // last star is not taken: one star in condition 1 gives "120", and a further hit leaves
        // that as it is. An item without stars keeps its code.
        var (stars, condition) = (MetaData.GetItemLevel(code), MetaData.GetItemCondition(code));
        if (stars == 0) return code;
        return stars == 1 || condition == 2 ? $"{stars}2{Math.Max(0, condition - 1)}" : $"{stars - 1}2{condition}";
    }

    [Hears("RequestSabotage")]
    public void PostSabotage()
    {
        var body = new SabotageBody { TargetStructure = MetaData.NameOf(SabotageItemIndex.Value) };
        // SabotageController reads the success flag and the extra targets on ResponseSabotage, so
        // the handler has to have set them by then.
        SendPostRequest("sabotage", 3, WireJson.Write(body), isSequential: true, ThenRaise(SabotageResponseHandler, ResponseSabotage));
    }

    /// <summary>
    /// The drawn victim, if there is one, becomes the first row, and the marked copy of his record
    /// is what gives him the green button. The enemies follow in the server's order.
    /// </summary>
    [Hears("OnButtonClickedRevenge")]
    public void GetRevengeData() => GetTargets<RevengeResponseDto>("revenges", 2, RevengePlayerType.Revenge, reply =>
    [
        .. reply.Random is { } random ? [Row(random) with { IsRandomTarget = true }] : Array.Empty<RevengeAttackDataObject>(),
        .. reply.Enemies.Select(Row),
    ]);

    /// <summary>
    /// Entries with another friendship status are left out. A missing list counts as empty, which
    /// makes the popup show its invitation.
    /// </summary>
    [Hears("OnButtonClickedSabotageFriends")]
    public void GetFriendsData() => GetTargets<GetFriendsResponseDto>("friends", 1, RevengePlayerType.Friend, reply =>
    [
        .. (reply.Friends ?? []).Where(friend => friend.Status == FriendshipStatus.Friends).Select(friend =>
            new RevengeAttackDataObject(friend.Id, friend.FullName ?? "", friend.Image ?? "", friend.Star, friend.CanDoSabotage)),
    ]);

    [Hears("RequestRevengeAttack")]
    public void RequestRevengeAttack()
    {
        // Read before the next line overwrites it with the old victim. Until the reply names a new
        // one, the id thus still fits the name, image and restaurant. If no path can be made from
        // the id, the event alone is raised and the old victim stays.
        string? id = PathSegment(SabotagePlayerId.Value);
        SabotagePlayerId.Value = victimBeforeChoice;
        if (id != null)
            SendGetRequest($"sabotage/{id}", 1, isSequential: true, ThenRaise(RevengeAttackResponseHandler, ResponseRevengeAttackPlayer));
        else ResponseRevengeAttackPlayer.Raise();
    }

    private static RevengeAttackDataObject Row(RevengeTargetDto target) =>
        new(target.Id ?? "", target.Name ?? "", target.Image ?? "", target.Star, target.CanDoSabotage);

    /// <summary>Takes over the answer to a shot. An unreadable one counts as a blocked shot, so that the attack still ends.</summary>
    private void SabotageResponseHandler(ServerReply reply)
    {
        (IsSabotageSuccessful.Value, BoosterConfigUltraAttack.UltraAttackTargets) = (false, []);
        Take(reply.Read<SabotageResultDto>());
    }

    private void Take(SabotageResultDto result)
    {
        PlayerStateHandler.Apply(result.State);
        IsSabotageSuccessful.Value = !result.IsBlocked;
        new RaidAmounts(Game, PanelType.Sabotage).Set(
            result.BaseSabotageReward, result.BonusSabotageReward, result.MultipliedSabotageReward, result.FinalTotalSabotageReward,
            result.Boosters);
        // At -1 the coin amount keeps its earlier value, while 0 is stored like any other amount.
        if (result.FinalTotalSabotageReward != -1) SabotageCoinAmount.Value = result.FinalTotalSabotageReward;
        ReadTournaments(result);
        if (TournamentConfig.HasProgression && result.Tournament?.RoomId is { } room) TournamentConfig.RoomId = room;
        // Results that are not items have a negative index and are skipped, and an item named
        // twice is hit twice. The new codes must be stored before ResponseSabotage, as the
        // controller then asks for pictures that match them.
        foreach (int item in result.ResultArray.Select(MetaData.IndexOf).Where(item => item >= 0))
            SabotagePlayerMeta.SetLevelAtIndex(item, CalculateMetaDataLevel(SabotagePlayerMeta.LevelMetaAtIndex(item)));
        // The first result belongs to the tapped item, whose rocket flies anyway. The others
        // become extra rockets, shields included.
        BoosterConfigUltraAttack.UltraAttackTargets = [.. result.ResultArray.Skip(1)];
        if (result.FinalTotalSabotageReward > 0) SabotageActionAchievementTrack.Raise();
    }

    private void GetTargets<TReply>(string path, int version, RevengePlayerType type, Func<TReply, List<RevengeAttackDataObject>> rows)
    {
        // While the buttons are locked a click does nothing, so the remembered victim is not
        // replaced either.
        if (IsSabotageInfoPanelButtonsLocked.Value) return;
        // Saved now because a click on a row overwrites SabotagePlayerId before
        // RequestRevengeAttack runs.
        victimBeforeChoice = SabotagePlayerId.Value;
        SendGetRequest(path, version, isSequential: true, LockUntilTaken<TReply>(LockTypes.WebRequest,
            reply => (RevengeAttackDatabase.RevengeAttackList, RevengeAttackDatabase.PlayerType) = (rows(reply), type),
            ResponseRevengeData));
    }

    /// <summary>Takes over the new victim. If the server names none, the attack goes on against the old one.</summary>
    private void RevengeAttackResponseHandler(ServerReply reply)
    {
        if (reply.Read<RevengeResponse>().Target is not { } target) return;
        (SabotagePlayerId.Value, SabotagePlayerFullname.Value) = (target.Id ?? "", target.Name ?? "");
        SabotagePlayerImage.Value = target.Image ?? "";
        SabotagePlayerMeta.Take(target.Kitchen);
    }
}
