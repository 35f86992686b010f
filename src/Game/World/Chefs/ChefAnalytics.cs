/*
 * Turns chef actions into analytics events. The outfit event follows the server's response, while
 * the other methods are called directly with chef ids. Each passes Send a lambda that gathers the
 * parameters from ChefSkinPlayer and the food and experience variables.
 */
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>Reports to analytics which chef cooks in which outfit, and which chef is fed or trained.</summary>
public sealed class ChefAnalytics : AnalyticsEvents
{
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public IntVariable PlayerChefFood = null!, PlayerChefExp = null!;
    public BoolVariable IsChefRequestAccepted = null!;

    private (string, EventValue) Food => ("chef_food", PlayerChefFood.Value);
    private (string, EventValue) Experience => ("chef_xp", PlayerChefExp.Value);

    [Hears("ResponseSetChefSkin")]
    public void ChefOutfitChanged()
    {
        // The response also arrives for a declined request, which is not reported as a change.
        if (!IsChefRequestAccepted.Value) return;
        Send("chef_outfit_changed", () => [("current_outfit", ChefSkinPlayer.GetCurrentChefPlayerChef.SelectedSkinId), Level]);
    }

    /// <summary>
    /// Both ids must be among the player's chefs, because GetChefWithId throws on an unknown id.
    /// </summary>
    public void ChefChanged(int previousId, int chefId) => Send("chef_changed", () =>
    {
        var (previous, chef) = (ChefSkinPlayer.GetChefWithId(previousId), ChefSkinPlayer.GetChefWithId(chefId));
        return
        [
            Level, Food, Experience, ("chef", chefId), ("chef_level", chef.ChefLevel), ("current_chef_xp", chef.ChefExperience),
            ("previous_chef", previousId), ("previous_chef_level", previous.ChefLevel), ("previous_chef_xp", previous.ChefExperience),
        ];
    });

    public void ChefFed(string type, int chefId) => Send("chef_fed", () => [Level, ("chef", chefId), Food, Experience, ("type", type)]);

    /// <summary>
    /// Counts on the stored chef still having his old level: a stored 4 is reported as 5.
    /// </summary>
    public void ChefLevelUp(int chefId) => Send("chef_level_up", () =>
        [Level, ("chef", chefId), Food, Experience, ("chef_level", ChefSkinPlayer.GetChefWithId(chefId).ChefLevel + 1)]);
}
