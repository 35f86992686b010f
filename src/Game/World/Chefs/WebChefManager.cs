using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.World;

/// Asks the server for everything about chefs: who cooks in which outfit, who is fed or trained.
/// Screens write SelectedChefId or SelectedSkinId and raise the request's event. The response event comes also after a refusal.
public sealed class WebChefManager : HttpClientBase
{
    private const string ChefsApiPath = "chefs";
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public IntVariable SelectedChefId = null!, SelectedSkinId = null!;
    public GameEvent ResponseConfigChefs = null!, ResponseSetChefId = null!, ResponseSetChefSkin = null!;
    public GameEvent ResponseChefFeed = null!, ResponseChefUseExp = null!;

    [Hears("RequestConfigsChefs")]
    public void RequestChefsConfig() => Ask<ChefConfigFull>(ChefsApiPath, chefs =>
    {
        if (chefs.Player != null) ChefSkinPlayer.ParseChefPlayer(chefs.Player);
        if (chefs.Config != null) ChefSkinConfig.ParseChefConfig(chefs.Config);
        ResponseConfigChefs.Raise();
    });

    /// The chef wears what he wore last.
    [Hears("RequestSetChefId")]
    public void RequestSetChefIdWithoutSkin() =>
        SetChefSkin(SelectedChefId.Value, ChefSkinPlayer.GetChefWithId(SelectedChefId.Value).SelectedSkinId, ResponseSetChefId);

    [Hears("RequestSetChefSkin")]
    public void RequestSetChefSkin()
    {
        var skin = ChefSkinConfig.Skins[SelectedSkinId.Value];
        SetChefSkin(skin.ChefId, skin.SkinId, ResponseSetChefSkin);
    }

    [Hears("RequestChefFeedFree")]
    public void RequestChefFeedFree() => Ask<ChefFeedResponse>($"{SelectedChefPath}/feed-free", response =>
    {
        if (response is { IsSuccess: true, Player: { } player })
            ChefSkinPlayer.SetFreeFood(player.FreeFoodAvailable, player.FreeFoodAvailableAt);
        FinishFeeding(response);
    });

    [Hears("RequestChefFeedFood")]
    public void RequestChefFeedFood() => Ask<ChefFeedResponse>($"{SelectedChefPath}/feed-food", FinishFeeding);

    [Hears("RequestChefUseExp")]
    public void RequestChefUseExp() => Ask<ChefExpResponse>($"{SelectedChefPath}/use-exp", response =>
    {
        if (response.IsSuccess)
        {
            if (response.Player?.Chef is { } chef) ChefSkinPlayer.ParseFedChef(chef);
            PlayerStateHandler.Apply(response.State);
        }
        ResponseChefUseExp.Raise();
    });

    private string SelectedChefPath => $"{ChefsApiPath}/{SelectedChefId.Value}";

    private void Ask<T>(string path, Action<T> answered) =>
        SendGetRequest(path, ApiVersion, isSequential: true, reply => answered(reply.Read<T>()));

    private void SetChefSkin(int chefId, int skinId, GameEvent responseEvent)
    {
        string body = WireJson.Write(new RequestSetChefSkin { ChefId = chefId, SkinId = skinId });
        SendPostRequest($"{ChefsApiPath}/set-chef-skin", ApiVersion, body, isSequential: true, reply =>
        {
            if (reply.Read<SetChefSkinResponse>() is { IsSuccess: true, Config.Player: { } player }) ChefSkinPlayer.ParseChefPlayer(player);
            responseEvent.Raise();
        });
    }

    private void FinishFeeding(ChefFeedResponse response)
    {
        if (response is { IsSuccess: true, Player.Chef: { } chef }) ChefSkinPlayer.ParseFedChef(chef);
        PlayerStateHandler.Apply(response.State);
        ResponseChefFeed.Raise();
    }
}
