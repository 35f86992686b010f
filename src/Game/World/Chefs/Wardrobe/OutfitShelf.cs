/*
 * Holds four stands and the doors that cover them while the shelf is locked. SetChefData and
 * LockCellForUnlockAnimation switch between the two states at once, while
 * PlayShelfUnlockedAnimation moves from locked to open over time. The animation doesn't empty the
 * stands itself, so lock the shelf first if its outfits should appear one by one.
 */
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.World;

/// <summary>A shelf of the wardrobe, for four outfits. It is locked behind doors until the shelf before is full.</summary>
public sealed class OutfitShelf : SceneObject
{
    public const int ColumnCount = 4;
    public const float Width = 552, BaseRowHeight = 190;

    private const float ScaleDuration = 0.2f;
    /// <summary>
    /// Matched by index with shelfDoorComponents, so both keep the order left door, padlock, right
    /// door.
    /// </summary>
    private static readonly Vector2[] DoorPlaces = [YUp.Canvas(-138, 105), YUp.Canvas(0, 65), YUp.Canvas(138, 105)];

    private readonly OutfitCellObject[] outfits = [new(), new(), new(), new()];

    /// <summary>The pictures that cover a locked shelf: the left door, the padlock and the right door.</summary>
    private readonly Picture[] shelfDoorComponents =
    [
        new() { Source = "WardrobeDoor", Size = new(276, 170), Anchor = Place.Bottom },
        new() { Source = "Lock", Size = new(76), Anchor = Place.Bottom },
        new() { Source = "WardrobeDoor", Size = new(276, 170), Anchor = Place.Bottom, Scale = new(-1, 1) },
    ];

    public OutfitShelf()
    {
        Size = new(Width, BaseRowHeight);
        Children.Add(new Picture { Source = "WardrobeShelf", RelativeSize = Vector2.One });
        foreach (var (index, stand) in outfits.Index())
        {
            // Centers the four stands, at -201, -67, 67 and 201.
            stand.Object.Position = new((index - 1.5f) * 134, -6);
            Children.Add(stand);
        }
        // The padlock goes last, so that it lies over both doors.
        Children.Add(shelfDoorComponents[0], shelfDoorComponents[2], shelfDoorComponents[1]);
    }

    public bool IsShelfLocked { get; private set; }

    /// <summary>Unlocks the shelf and puts these outfits on it.</summary>
    public void SetChefData(IEnumerable<ChefSkinConfig.SkinData> owned)
    {
        // Zip stops at the shorter side, so with two outfits the other two stands keep the empty
        // state set here.
        ResetAllCellObjectsWithNoChef();
        ToggleShelfLocked(false);
        foreach (var (stand, outfit) in outfits.Zip(owned)) stand.SetCellData(outfit);
    }

    public void LockCellForUnlockAnimation()
    {
        ResetAllCellObjectsWithNoChef();
        ToggleShelfLocked(true);
    }

    /// <summary>Opens the doors of the shelf. Then the outfits appear on it, one after the other.</summary>
    public Sequence PlayShelfUnlockedAnimation(ChefSkinConfig.SkinData[] owned, Action done)
    {
        // Needs at most four outfits, one for each stand. For four, the start times are 0.5, 0.7,
        // 0.9 and 1.1, and done gets 1.8, after the last has grown.
        AnimateShelfVanish();
        var sequence = this.NewSequence();
        foreach (var (i, outfit) in owned.Index())
            sequence.Call(0.5 + ScaleDuration * i, () => outfits[i].ScaleUpOutfitCell(outfit, ScaleDuration));
        return sequence.Call(1 + ScaleDuration * owned.Length, done);
    }

    public void RefreshShelfSelectedElementState() => Array.ForEach(outfits, stand => stand.RefreshOutfitCellSelectedState());

    private void ResetAllCellObjectsWithNoChef() => Array.ForEach(outfits, stand => stand.SetEmptyOutfitCell());

    private void ToggleShelfLocked(bool isLocked)
    {
        IsShelfLocked = isLocked;
        foreach (var (door, place) in shelfDoorComponents.Zip(DoorPlaces))
        {
            // An opening leaves the doors moved and transparent, perhaps still in motion. Stopping
            // and resetting them lets the shelf be locked again.
            door.KillTweens();
            (door.IsActive, door.Position, door.Alpha) = (isLocked, place, 1);
        }
    }

    private void AnimateShelfVanish()
    {
        // Set directly, as ToggleShelfLocked would hide the doors before they could move.
        IsShelfLocked = false;
        shelfDoorComponents[1].FadeTo(0, 0.3f);
        foreach (var door in (Picture[])[shelfDoorComponents[0], shelfDoorComponents[2]])
        {
            // The sign sends each door to its own side. At 432, a door 276 wide has its inner edge
            // at 294, beyond the shelf's half width of 276.
            door.MoveTo(door.Position with { X = Math.Sign(door.Position.X) * 432 }, 0.3f);
            door.FadeTo(0, 0.2f).Delay(0.1f);
        }
    }
}
