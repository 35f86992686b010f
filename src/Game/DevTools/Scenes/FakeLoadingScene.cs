/*
 * Runs a pretend loading: one component raises a shared progress value from 0 to 100 over time,
 * and the scene copies it to a bar in every update.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

public sealed class FakeLoadingScene : ToolScene
{
    private readonly TestLoadingPanel loading = new();
    private readonly ProgressBar bar = new() { Size = new(520, 60), Text = "0%" };

    protected override SceneObject[] Compose()
    {
        Script(loading);
        Script(new TestSceneBaseScript { Actions = loading.StartLoading });
        Ground.Children.Add(bar, new LoadingBarAnimation { Object = { Position = new(0, 110), Size = new(520, 56) } });
        return [Controls.Button("Start", loading.StartLoading)];
    }

    protected override void Update()
    {
        float share = Math.Min(1, loading.LoadingProgress.Value / 100);
        // Compares whole percents with the share of the last update, which the bar still holds, so
        // this has to come before the bar's new value. Going from 0.421 to 0.428 leaves the text
        // at 42%.
        if ((int)(share * 100) != (int)(bar.Value * 100)) bar.Text = $"{(int)(share * 100)}%";
        bar.Value = share;
    }
}

public sealed class TestLoadingPanel : Component
{
    [Asset("TestLoadingProgress")]
    public FloatVariable LoadingProgress = null!;

    private bool isLoading;

    public float TestLoadingAmountPerSecond { get; set; } = 35;

    public void StartLoading() => (LoadingProgress.Value, isLoading) = (0, true);

    protected override void Update()
    {
        if (!isLoading) return;
        // The last addition may go past 100; the next update then sets exactly 100 and stops. At
        // 35 per second, this takes about 2.9 seconds.
        if (LoadingProgress.Value < 100) LoadingProgress.ApplyChange(Game.Time.Delta * TestLoadingAmountPerSecond);
        else (LoadingProgress.Value, isLoading) = (100, false);
    }
}
