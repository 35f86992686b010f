using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>
/// The base of the player rows in all rankings. They show the rank, the face, the name with a score, and the prize for the rank.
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
