using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>The guest who plays on this device: who has to log in again by hand is greeted as the one he is.</summary>
public sealed class DeviceGuest : Asset
{
    private const string NameKey = "GuestName", ImageKey = "GuestImage", LevelKey = "GuestLevel";

    public StringVariable FullName = null!, Image = null!;
    public IntVariable LoginType = null!, PlayerLevelActualWhenOnArena = null!;

    public bool IsKnown => FirstName != "";
    public string FirstName => Game.Preferences.Get(NameKey, "");
    public string Picture => Game.Preferences.Get(ImageKey, "");
    public int Level => Game.Preferences.Get(LevelKey, 1);

    [Hears("ResponseInitialConfig"), Hears("ResponsePlayerState"), Hears("ResponseRestaurantLevelUp"), Hears("PlayerProfileInfoUpdated")]
    public void Remember()
    {
        bool isGuest = LoginType.Value == LoginTypes.Guest;
        Game.Preferences.Set(NameKey, isGuest ? FullName.Value : "");
        Game.Preferences.Set(ImageKey, Image.Value);
        Game.Preferences.Set(LevelKey, PlayerLevelActualWhenOnArena.Value);
    }
}
