namespace Bistro.Game.Localization;

/// <summary>Declares the names that texts use for some of the pictures that stand between their letters.</summary>
public sealed class InlinePicturesFeature : Feature
{
    protected override void Declare()
    {
        Game.Pictures.Alias("Coin_04", "Coin");
        Game.Pictures.Alias("Star_Icon", "Star");
        Game.Pictures.Alias("CardStar_Icon", "cards/CardStar");
    }
}
