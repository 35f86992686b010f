using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>
/// Asks for another player's restaurant, chef and coins. Whoever offers a visit writes VisitPlayerId
/// and raises MapLocationClickedOldMetaVisiting.
/// </summary>
public sealed class WebVisitManager : HttpClientBase
{
    public StringVariable VisitPlayerId = null!, VisitPlayerFullName = null!, VisitPlayerImage = null!;
    public IntVariable SelectedMapIndexToOpen = null!, VisitPlayerChefId = null!, VisitPlayerChefSkin = null!, PlayerLevel = null!;
    public LongVariable VisitPlayerCoin = null!;
    public MetaData VisitPlayerMetaData = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public BoolVariable IsVisitAccepted = null!;
    public GameEvent ResponseVisit = null!;

    /// <summary>What a refused visit shows. The curtain waits for a restaurant, and it must not be that of an earlier visit.</summary>
    private TargetDto EmptyPlace => new()
    {
        Restaurant = { Level = PlayerLevel.Value }, Chef = { ChefId = ChefSkinPlayer.CurrentChefId, SkinId = ChefSkinPlayer.CurrentSkinId },
    };

    [Hears("RequestVisitPlayer")]
    public void RequestVisitPlayer()
    {
        Take(EmptyPlace);
        IsVisitAccepted.Value = false;
        if (PathSegment(VisitPlayerId.Value) is { } id)
            SendGetRequest($"visit-player/{id}", 1, isSequential: true, ThenRaise(VisitPlayerResponseHandler, ResponseVisit));
        else ResponseVisit.Raise();
    }

    private void VisitPlayerResponseHandler(ServerReply reply)
    {
        if (reply.Read<VisitPlayerResponseDto>() is not { IsSuccess: true, Target: { } target }) return;
        Take(target);
        IsVisitAccepted.Value = true;
    }

    private void Take(TargetDto target)
    {
        var restaurant = target.Restaurant;
        (VisitPlayerFullName.Value, VisitPlayerImage.Value, VisitPlayerCoin.Value) =
            (target.Name ?? "", target.Image ?? "", target.Wallet.Coin);
        (VisitPlayerChefId.Value, VisitPlayerChefSkin.Value) = (target.Chef.ChefId, target.Chef.SkinId);
        VisitPlayerMetaData.SetLevel(SelectedMapIndexToOpen.Value = restaurant.Level);
        int[] items = [restaurant.Building, restaurant.Farm, restaurant.Vehicle, restaurant.Statue];
        foreach (var (index, item) in items.Index()) VisitPlayerMetaData.SetLevelAtIndex(index, MetaData.CodeFromState(item));
    }
}
