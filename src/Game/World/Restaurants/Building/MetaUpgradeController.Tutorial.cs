/*
 * Runs builds for the tutorial on local data alone: it sets item levels directly, takes the coins
 * and plays the same animations as a normal build, but bypasses the queue. The SetPlayerMetaLevel
 * methods prepare a starting state, the ShowButtons methods choose what can be tapped, and
 * UpgradeMetaAtIndexForTutorial builds.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>Builds in the tutorial, without asking the server.</summary>
public sealed partial class MetaUpgradeController
{
    private const int Statue = 3, TutorialItemLevel = 2;

    public IntVariable PlayerStar = null!, PlayerStarLevelSpecific = null!;

    /// <summary>
    /// Goes up with each call of UpgradeMetaAtIndexForTutorial, even if the item is finished or the
    /// coins don't suffice.
    /// </summary>
    public int TutorialUpgradeCount { get; private set; }

    public void SetPlayerMetaLevelForTutorial(int tutorialIndex)
    {
        PlayerMetaData.SetLevel(1);
        SetAllItems(stars: 0);
        if (tutorialIndex > 0)
        {
            // Must follow SetAllItems, which would overwrite the statue's level.
            PlayerMetaData.IncreaseItemLevelAtIndex(Statue, 1);
            Buttons.SetAllMetaButtonsStarCountsToConfigMax();
        }
        ShowButtonsForTutorial();
    }

    public void SetPlayerMetaLevelForSkipTutorial() => SetAllItems(TutorialItemLevel);

    /// <summary>Shows only the build button of the statue.</summary>
    public void ShowButtonsForTutorial()
    {
        // Comes first, because the lines below override what it sets on the buttons.
        Buttons.UpdateMetaButtonsForPlayer();
        Buttons.ToggleButtons(false);
        Buttons[Statue].State = BuildButtonState.Upgrade;
        Buttons[Statue].IsActive = !PlayerMetaData.IsItemFinished(Statue);
    }

    /// <summary>Shows all four build buttons, each too expensive for the player.</summary>
    public void ShowButtonsForTutorial2()
    {
        Buttons.UpdateMetaButtonsForPlayer();
        Buttons.ToggleButtons(true);
        for (int index = 0; index < MetaData.MetaBuildingCount; index++) Buttons[index].State = BuildButtonState.CantUpgrade;
    }

    public bool IsFinishedForTutorial(int item) => PlayerMetaData.GetItemLevel(item) >= TutorialItemLevel;

    public void UpgradeMetaAtIndexForTutorial(int metaIdx)
    {
        MetaIndexToUpgrade.Value = metaIdx;
        TutorialUpgradeCount++;
        if (IsFinishedForTutorial(metaIdx) || !Buttons.HasCurrency(metaIdx)) return;
        Log.Write($"Building item {metaIdx} from {PlayerMetaData.LevelMetaAtIndex(metaIdx)} with {PlayerCoin.Value} coins", "Tutorial");
        Pay(metaIdx);
        // The level has to rise before PresentLocalBuild, which reads PlayerMetaData for the new
        // look after 0.5 s, when the item has just shrunk away. No callback is passed, so a build
        // here doesn't check whether the restaurant is completed.
        PlayerMetaData.IncreaseItemLevelAtIndex(metaIdx, 1);
        PresentLocalBuild(metaIdx, spriteAt: ScaleSeconds);
    }

    /// <summary>Sets the codes of the four items, which MetaData explains.</summary>
    public void SetItemsForTutorial(string[] codes)
    {
        // Needs at least MetaBuildingCount codes, in the order of the items. The stars are counted
        // only after all of them are set.
        for (int index = 0; index < MetaData.MetaBuildingCount; index++) PlayerMetaData.SetLevelAtIndex(index, codes[index]);
        PlayerStar.Value = PlayerStarLevelSpecific.Value = PlayerMetaData.StarCount;
    }

    private void SetAllItems(int stars) =>
        SetItemsForTutorial([.. Enumerable.Repeat(MetaData.ConvertIntLevelToStringLevel(stars), MetaData.MetaBuildingCount)]);
}
