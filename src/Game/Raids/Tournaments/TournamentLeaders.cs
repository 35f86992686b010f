using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The faces of a tournament's first three players, with the winner in the middle. Only one type shows them.</summary>
public sealed class TournamentLeaders : SceneObject
{
    private readonly Avatar[] faces =
    [
        new() { Position = new(0, -14), Size = new(112, 118) },
        new() { Position = new(-112, 6), Size = new(84, 88), FrameColor = ButtonColor.Blue },
        new() { Position = new(112, 6), Size = new(84, 88), FrameColor = ButtonColor.Red },
    ];

    public TournamentLeaders() => Children.Add(faces);

    public void Show(int type, LeaderboardDatabase ranking)
    {
        IsActive = type == TournamentConfig.TypeWithLeaders;
        if (!IsActive) return;
        foreach (var (place, face) in faces.Index()) face.Show(ranking.LeaderboardList.ElementAtOrDefault(place)?.Image);
    }
}
