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

    private Visit visit = new();

    /// <summary>What a refused visit shows. The curtain waits for a restaurant, and it must not be that of an earlier visit.</summary>
    private TargetDto EmptyPlace => new()
    {
        Restaurant = { Level = PlayerLevel.Value }, Chef = { ChefId = ChefSkinPlayer.CurrentChefId, SkinId = ChefSkinPlayer.CurrentSkinId },
    };

    /// <summary>At the tap, so that the answer is on its way while the curtain closes.</summary>
    [Hears("MapLocationClickedOldMetaVisiting")]
    public void AskForPlayer()
    {
        var asked = visit = new();
        if (PathSegment(VisitPlayerId.Value) is not { } id) asked.IsAnswered = true;
        else SendGetRequest($"visit-player/{id}", 1, isSequential: true, reply =>
        {
            asked.IsAnswered = true;
            try { asked.Target = reply.Read<VisitPlayerResponseDto>() is { IsSuccess: true, Target: { } target } ? target : null; }
            finally { Show(asked); }
        });
    }

    /// <summary>The curtain has closed. Before, the player would see his own restaurant change.</summary>
    [Hears("RequestVisitPlayer")]
    public void ShowPlayer()
    {
        visit.IsCovered = true;
        Show(visit);
    }

    private void Show(Visit asked)
    {
        if (asked != visit || asked is not { IsAnswered: true, IsCovered: true }) return;
        Take(asked.Target ?? EmptyPlace);
        IsVisitAccepted.Value = asked.Target != null;
        ResponseVisit.Raise();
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

    private sealed class Visit
    {
        /// <summary>Null if the server refuses.</summary>
        public TargetDto? Target { get; set; }
        public bool IsAnswered { get; set; }
        public bool IsCovered { get; set; }
    }
}
