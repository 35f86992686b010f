/*
 * Shows the share of won phases as a bar with a count and an icon. The config is read again at
 * each call, so it must already hold the new numbers when InitialProgressBarUpdate sets the bar at
 * once or UpdateProgressBar animates it.
 */
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>A progress bar that shows how many phases are won. The pearl or the idol is at its end.</summary>
public sealed class PhaseProgressBarController : SceneObject
{
    private readonly PhaseGameConfig config;
    private readonly ProgressBar bar = new() { Size = new(400, 46), Label = { Name = "PhaseText" } };

    public PhaseProgressBarController(PhaseGameConfig config)
    {
        this.config = config;
        Children.Add(Background, bar, Icon);
    }

    public Picture Background { get; } = new() { Position = new(14, 0), Size = new(560, 110) };
    public Picture Icon { get; } = new() { Position = new(228, -4), Size = new(96) };

    public void InitialProgressBarUpdate()
    {
        bar.Value = Share(config.CurrentPhase);
        SetProgressTexts();
    }

    public void UpdateProgressBar(float animationSpeed)
    {
        Icon.Bump();
        Icon.PlaySound("ProgressBar_SFX");
        // The count changes only after the bar has filled. At speed 2 the fill takes 0.25 seconds.
        bar.FillTo(Share(config.WonPhaseCount), 0.5f / animationSpeed).Ease(Ease.OutQuad).OnComplete(SetProgressTexts);
    }

    public void SetProgressTexts() => bar.Text = $"{config.WonPhaseCount}/{config.TotalPhaseCount}";

    /// <summary>
    /// The cast keeps the fraction: 2 of 5 phases give 0.4, not 0. A total of 0 gives an empty bar.
    /// </summary>
    private float Share(int phases) => config.TotalPhaseCount <= 0 ? 0 : (float)phases / config.TotalPhaseCount;
}
