using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>
/// Requests another player's restaurant, chef and coins. To start a visit, write his id into VisitPlayerId and raise
/// MapLocationClickedOldMetaVisiting.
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

    /// <summary>The empty restaurant that is shown if the server refuses the visit. Without one, the curtain would stay closed.</summary>
    private TargetDto EmptyPlace => new()
    {
        Restaurant = { Level = PlayerLevel.Value }, Chef = { ChefId = ChefSkinPlayer.CurrentChefId, SkinId = ChefSkinPlayer.CurrentSkinId },
    };

    /// <summary>Requests the player to visit as soon as his row is tapped, so that the answer comes while the curtain closes.</summary>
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

    /// <summary>Shows the visited player as soon as the curtain has closed and the server has answered.</summary>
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
        VisitPlayerFullName.Value = target.Name ?? "";
        VisitPlayerImage.Value = target.Image ?? "";
        VisitPlayerCoin.Value = target.Wallet.Coin;
        (VisitPlayerChefId.Value, VisitPlayerChefSkin.Value) = (target.Chef.ChefId, target.Chef.SkinId);
        VisitPlayerMetaData.SetLevel(SelectedMapIndexToOpen.Value = restaurant.Level);
        int[] items = [restaurant.Building, restaurant.Farm, restaurant.Vehicle, restaurant.Statue];
        foreach (var (index, item) in items.Index()) VisitPlayerMetaData.SetLevelAtIndex(index, MetaData.CodeFromState(item));
    }

    private sealed class Visit
    {
        /// <summary>The visited player, or null if the server refuses.</summary>
        public TargetDto? Target { get; set; }
        public bool IsAnswered { get; set; }
        public bool IsCovered { get; set; }
    }
}
