/*
 * Makes its five star pictures once, all hidden, and lets Show switch on the first ones, so a
 * count above five shows five and zero or less none.
 */
using Bistro.Engine;

namespace Bistro.Game.World;

/// <summary>A row with the stars that an outfit gives.</summary>
public sealed class StarRow : Row
{
    private const int MostStars = 5;

    public StarRow(float starSize)
    {
        (Name, Size) = ("Stars", new(starSize * MostStars, starSize));
        for (int i = 0; i < MostStars; i++) Children.Add(new Picture { Source = "Star", Size = new(starSize), IsActive = false });
    }

    public void Show(int count)
    {
        for (int i = 0; i < MostStars; i++) Children[i].IsActive = i < count;
    }
}
