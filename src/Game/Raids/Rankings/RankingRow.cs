using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>
/// Base of the player rows of all rankings: the rank before the face, a score under the name, and the prize of that rank at the end.
/// </summary>
public abstract class RankingRow : PlayerRow
{
    protected RankMark RankMark { get; } = new();
    protected RowScore Score { get; } = new() { Icon = "Star", Position = new(178, 19) };
    protected BandReward Reward { get; } = new();

    protected override void Layout()
    {
        base.Layout();
        FaceButton.Position = FaceButton.Position with { X = 126 };
        (NameText.Position, NameText.Size) = (NameText.Position with { X = 178 }, NameText.Size with { X = 210 });
        Plate.Children.Add(RankMark, Score, Reward);
    }
}
