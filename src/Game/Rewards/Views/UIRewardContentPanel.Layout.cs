/*
 * Builds the contents of the three pop-outs once, in Layout, and fills the outfit one in
 * ShowOutfit. Layout also stores Object in the locator, through which the static Of finds this
 * panel for the rewards that are tapped. The chest pop-out holds a grid and a joker line, which
 * ShowContent sizes and fills for each bundle.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;

namespace Bistro.Game.Rewards;

public sealed partial class UIRewardContentPanel
{
    /// <summary>
    /// ShowContent derives rows and width from this too: 7 rewards need (7 + 4) / 5 = 2 rows and
    /// are 5 cells wide.
    /// </summary>
    private const int ContentColumns = 5;

    /// <summary>The space between rewards. Their plates cover most of it, to have room for a range such as "450K-900K".</summary>
    private static readonly Vector2 ContentSpacing = new(34, 30);

    private readonly UIRewardBackground contentPanelRewardHolder = new()
    {
        Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 30), CellSize = new(CellSize), CellSpacing = ContentSpacing,
        ColumnCount = ContentColumns, IsContentPanelReward = true, ShouldEnableHalo = false,
    };
    private readonly Text jokerRewardText = new()
    {
        Size = new(250, 70), FontSize = 24, Align = Place.Left, Style = RewardExplanation.OnPaper,
    };
    /// <summary>
    /// Shown only if the chest has a joker. ShowContent then makes the panel 80 higher, which
    /// leaves room for this line below the grid.
    /// </summary>
    private readonly Row jokerReward = new()
    {
        Name = "JokerLine", Anchor = Place.Bottom, Position = new(0, -62), Size = new(340, 76), Spacing = 6,
    };
    private readonly RewardExplanation explanation = new();
    private readonly Text outfitText = new()
    {
        Anchor = Place.Bottom, Position = new(0, -36), Size = new(170, 40), FontSize = 26, MaxLines = 1, Style = RewardExplanation.OnPaper,
    };
    /// <summary>
    /// Stays null until the first outfit is explained, and is then reused.
    /// </summary>
    private ChefView? outfit;

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(ChestContentPanel, SkinContentPanel, RewardContentPanel);
        GameObjectLocatorUIRewardContentPanel.ObjectHeld = Object;

        // Must come before the first SetRewards, because it applies only to rewards set
        // afterwards. A reward tapped in this grid is explained on top, and the chest panel stays
        // open.
        contentPanelRewardHolder.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        jokerReward.Children.Add(new Picture { Source = RewardPictures.Of("joker"), Size = new(76, 76) }, jokerRewardText);
        ChestContentPanel.PanelBackground.Children.Add(contentPanelRewardHolder, jokerReward);
        // ChestClicked locks the screen for a chest outside a popup. Without this, closing the
        // panel would leave that lock in place until OnDestroy.
        ChestContentPanel.Closed = ReleaseLock;
        SkinContentPanel.PanelBackground.Size = new Vector2(190, 260);
        SkinContentPanel.PanelBackground.Children.Add(outfitText);
        RewardContentPanel.PanelBackground.Size = new Vector2(430, 390);
        RewardContentPanel.PanelBackground.Children.Add(explanation);
    }

    private void ShowOutfit(ChefSkinConfig.SkinData skin)
    {
        if (outfit == null)
            SkinContentPanel.PanelBackground.Children.Add(outfit = new ChefView { Position = new(0, -26), Size = new(170, 190) });
        outfit.Show(skin.ChefId, skin.SkinId);
        outfitText.Value = $"+{skin.BoostAmount.ToPercent()}   {skin.Star}<sprite name=\"Star\">";
    }
}
