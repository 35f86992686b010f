namespace Bistro.Game.World;

/// <summary>Lets the restaurant's items stretch a little, one after the other.</summary>
public sealed class RestaurantLife(MetaItemObject[] items) : Breath
{
    protected override void Move()
    {
        for (int i = 0; i < items.Length; i++) items[i].Stretch(Turn % items.Length == i ? (1 - MathF.Cos(MathF.Tau * Phase)) / 2 : 0);
    }
}
