using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The row of chests that wait to be opened, and how many of them are left.</summary>
public sealed class ChestQueue : SceneObject
{
    /// <summary>How many chests the row of waiting chests has. Four can be seen, and the fifth moves in when the first leaves.</summary>
    private const int Places = 5;
    private const float FirstX = -0.9f, Spacing = 0.6f, FadeSeconds = 0.5f;

    private readonly WorldRewardHolder[] holders = new WorldRewardHolder[Places];
    private readonly Text textChestQueue = new()
    {
        Name = "ChestQueueCounter", Size = new(120, 50), Position = new(170, -3), FontSize = 36, MaxLines = 1,
        Style = PanelColor.Night.TextStyle,
    };
    private int initialCount;

    public ChestQueue()
    {
        var row = new Mask { Size = new(4 * Spacing * YUp.Unit, 92), Position = new(-58, -3) };
        for (int i = 0; i < Places; i++)
            row.Children.Add(holders[i] = new() { Size = new(76), TextVisibilityType = TextVisibility.Disabled });
        Children.Add(new Panel { Color = PanelColor.Night, Size = new(480, 98), EdgeDepth = 6 }, row, textChestQueue);
    }

    /// <summary>Shows the waiting chests, the next one to open first. A text says how many of "ofHowMany" chests are left.</summary>
    public void Show(List<ChestData> chests, int ofHowMany)
    {
        if (!IsActive) (IsActive, Alpha) = (true, 0);
        this.KillTweens();
        this.FadeTo(1, FadeSeconds);
        initialCount = ofHowMany;
        Count(chests.Count);
        for (int i = 0; i < Places; i++)
        {
            var holder = holders[i];
            holder.KillTweens();
            (holder.IsActive, holder.Alpha, holder.Position) = (i < chests.Count, 1, PlaceOf(i));
            if (holder.IsActive) holder.SetRewards(new RewardData($"ChestWithId_{chests[i].SkinId}", -1, [new("chest", chests[i].SkinId)]));
        }
    }

    /// <summary>Removes the first chest, which is on the stage now, and moves up the others. After the last, the row disappears.</summary>
    public void Shift(int unopened)
    {
        if (!IsActive) return;
        Count(unopened);
        holders[0].FadeTo(0, 0.3f);
        if (!holders[1].IsActive) this.FadeTo(0, FadeSeconds).OnComplete(Hide);
        for (int i = 1; i < Places; i++) holders[i].MoveTo(PlaceOf(i - 1), 0.3f).Ease(Ease.OutQuad).Delay(0.6f);
    }

    public void Hide() => IsActive = false;

    private static Vector2 PlaceOf(int index) => YUp.World(FirstX + Spacing * index, 0);

    private void Count(int unopened) => textChestQueue.Value = $"{unopened}/{initialCount}";
}
