using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Remembers the guest who plays on this device, so that the login screen can greet him with his name and face.</summary>
public sealed class DeviceGuest : Asset
{
    private const string NameKey = "GuestName", ImageKey = "GuestImage", LevelKey = "GuestLevel", IdKey = "GuestId";

    public StringVariable FullName = null!, Image = null!, PlayerId = null!;
    public IntVariable LoginType = null!, PlayerLevelActualWhenOnArena = null!;

    public bool IsKnown => Player.FirstName != "";

    /// <summary>The id of the saved game with which the guest continues. Null if no guest is known.</summary>
    public string? GameId => IsKnown && Game.Preferences.Get(IdKey, "") is { Length: > 0 } gameId ? gameId : null;

    public (string FirstName, string Image, int Level) Player =>
        (Game.Preferences.Get(NameKey, ""), Game.Preferences.Get(ImageKey, ""), Game.Preferences.Get(LevelKey, 1));

    /// <summary>Saves who the guest on this device is. Does nothing if the player has logged in to a different saved game.</summary>
    [Hears("ResponseInitialConfig"), Hears("ResponsePlayerState"), Hears("ResponseRestaurantLevelUp"), Hears("PlayerProfileInfoUpdated")]
    public void Remember()
    {
        bool isGuest = LoginType.Value == LoginTypes.Guest;
        if (!isGuest && Game.Preferences.Get(IdKey, PlayerId.Value) != PlayerId.Value) return;
        Game.Preferences.Set(IdKey, PlayerId.Value);
        Game.Preferences.Set(NameKey, isGuest ? FullName.Value : "");
        Game.Preferences.Set(ImageKey, Image.Value);
        Game.Preferences.Set(LevelKey, PlayerLevelActualWhenOnArena.Value);
    }

    /// <summary>Forgets the guest, because somebody else plays now.</summary>
    public void Forget()
    {
        foreach (string key in new[] { IdKey, NameKey, ImageKey, LevelKey }) Game.Preferences.Delete(key);
    }
}
