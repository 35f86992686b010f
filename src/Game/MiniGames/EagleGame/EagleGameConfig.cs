using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// What it costs to go on after a snake.
public enum EagleOfferType { None, Coin, Diamond }

public sealed class EagleGameConfig : Config
{
    public EagleOfferType CurrentOfferType;
}
