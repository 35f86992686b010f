using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Asks the server what a case of a heist holds, and stores the next victim.</summary>
public sealed class WebHeistManager : WebRaidManager
{
    public IntVariable HeistItemIndex = null!, HeistAttemptCount = null!;
    public LongVariable HeistStolenCoinAmount = null!, HeistPlayerTotalStolenCoinAmount = null!, HeistCoinAmount = null!;
    public BoolVariable HeistSuccessful = null!, IsPerfectHeist = null!;

    /// <summary>Whether the server has refused to open the last case. The other variables then still hold an earlier answer.</summary>
    public BoolVariable IsHeistRefused = null!;

    public StringVariable HeistPlayerId = null!, HeistVictimName = null!, NextVictimName = null!, HeistPlayerImage = null!;
    public MetaData HeistPlayerMeta = null!;
    public BoolArrayVariable HeistSafeStatus = null!;
    public GameEvent ResponseHeist = null!, HeistDataRefreshFI = null!, HeistActionAchievementTrack = null!;

    [Hears("RequestHeist")]
    public void RequestHeist() => SendPostRequest(
        "heist", 5, WireJson.Write(new HeistRequestDto { PiggyIndex = HeistItemIndex.Value }), isSequential: true,
        ThenRaise(HeistResponseHandler, ResponseHeist));

    public void ParseHeistTarget(HeistTargetResponseDto? target)
    {
        if (target == null) return;
        HeistVictimName.Value = target.Name ?? "";
        HeistPlayerMeta.Take(target.Kitchen);
        HeistSafeStatus.SetValue(target.Safes);
        SetNextTarget(target);
    }

    /// <summary>Takes over the server's answer to an opened case. An unreadable one counts as a refusal, so the heist goes on.</summary>
    private void HeistResponseHandler(ServerReply reply)
    {
        (IsHeistRefused.Value, IsPerfectHeist.Value) = (true, false);
        var result = reply.Read<HeistResultV3Dto>();
        PlayerStateHandler.Apply(result.State);
        if (result.IsSuccess) Take(result);
    }

    private void Take(HeistResultV3Dto result)
    {
        (HeistAttemptCount.Value, HeistItemIndex.Value) = (result.HeistAttempt, result.PiggyIndex);
        var found = result.Rewards.FindLast(IsCoin);
        HeistSuccessful.Value = found != null;
        if (found != null || result.HeistOutcome == 0) HeistStolenCoinAmount.Value = found?.Value ?? 0;
        if (result.TotalRewards.FindLast(IsCoin) is { } total) HeistPlayerTotalStolenCoinAmount.Value = total.Value;
        IsPerfectHeist.Value = result.IsPerfectHeist == true;
        new RaidAmounts(Game, PanelType.Heist).Set(
            result.BaseHeistReward, result.BonusHeistReward, result.MultipliedHeistReward, result.FinalTotalHeistReward, result.Boosters);
        ReadTournaments(result);
        if (result.NextTarget != null) SetNextTarget(result.NextTarget);
        IsHeistRefused.Value = false;

        // The next victim comes with the answer for the last case, which ends the heist.
        if (result.NextTarget != null) HeistActionAchievementTrack.Raise();

        static bool IsCoin(RewardDataObject reward) => reward.Name == "coin";
    }

    private void SetNextTarget(HeistTargetResponseDto target)
    {
        (HeistPlayerId.Value, NextVictimName.Value) = (target.Id ?? "", target.Name ?? "");
        (HeistPlayerImage.Value, HeistCoinAmount.Value) = (target.Image ?? "", target.HeistAmount);
        HeistDataRefreshFI.Raise();
    }
}
