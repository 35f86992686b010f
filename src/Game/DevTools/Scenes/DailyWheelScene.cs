/*
 * Starts the daily wheel by raising its button's event, with a responder for its requests.
 */
using Bistro.Engine;

namespace Bistro.Game.DevTools;

public sealed class DailyWheelScene : FeatureScene
{
    protected override SceneObject[] Compose()
    {
        Canned(new TestDailySpinManager());
        return [Controls.Button("Play", WhenFree(Raises("OnButtonClickedDailySpin")))];
    }
}
