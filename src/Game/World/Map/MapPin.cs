using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>The pin with the player's face. It shows where on the map he is.</summary>
public sealed class MapPin : Picture
{
    private readonly Picture face = new() { RelativeSize = new(1), Fit = PictureFit.Cover };

    public MapPin()
    {
        Name = "Pin";
        Source = "map/Pin";
        Size = new(104);
        IsActive = false;
        Children.Add(new Mask { Size = new(54), Radius = 27, Position = new(0, -12), Children = { face } });
    }

    public void ShowFace(PlayerPictures pictures, string image) => pictures.SetSpriteToImage(face, image);
}
