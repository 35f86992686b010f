using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>Tells the server the name and face that the player has chosen.</summary>
public sealed class WebProfileManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public StringVariable FullName = null!;
    public IntVariable PlayerAvatarPictureIndex = null!;
    public BoolVariable IsFBLoggedIn = null!;
    public GameEvent PlayerProfileInfoUpdated = null!;

    [Hears("AvatarSelectionCompleted")]
    public void UpdatePlayerProfilePicture()
    {
        // Players with a Facebook login haven't chosen an avatar, so none may replace their photograph.
        if (IsFBLoggedIn.Value) return;
        var request = new UpdatePlayerProfilePictureRequest { FullName = FullName.Value, Image = PlayerAvatarPictureIndex.Value };
        SendPostRequest("info/update", 1, WireJson.Write(request), isSequential: true, reply =>
        {
            PlayerStateHandler.Apply(reply.Read<UpdatePlayerProfilePictureResponse>().State);
            PlayerProfileInfoUpdated.Raise();
        });
    }
}
