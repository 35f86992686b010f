using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// <summary>The four players whom the player attacks and robs in the main tutorial, and what he wins from each.</summary>
public sealed class TutorialRivals : Asset
{
    public const int CasesToOpen = 2;

    private static readonly Rival Rarer = new(TutorialRules.Rarer, "Rarer", Level: 4, Farm: "422", Coins: 60_000);
    private static readonly Rival Divurid = new(TutorialRules.Divurid, "Divurid", Level: 3, Farm: "522", Coins: 20_000);
    private static readonly Rival Dazevi = new(TutorialRules.Dazevi, "Dazevi", Level: 5, Farm: "422", Coins: 456_000);
    private static readonly Rival Vuvazivo = new(TutorialRules.Vuvazivo, "Vuvazivo", Level: 3, Farm: "522", Coins: 200_000);

    public RaidLocator RaidLocator = null!;
    public StringVariable SabotagePlayerId = null!, SabotagePlayerFullname = null!, SabotagePlayerImage = null!;

    /// <summary>The victim of the heist. During a heist, all but HeistVictimName may change to the victim of the next one.</summary>
    public StringVariable HeistPlayerId = null!, HeistVictimName = null!, NextVictimName = null!, HeistPlayerImage = null!;
    public LongVariable SabotageCoinAmount = null!, HeistCoinAmount = null!, HeistPlayerCoin = null!;
    public MetaData SabotagePlayerMeta = null!, HeistPlayerMeta = null!;
    public IntVariable SabotageAvailableNumberOfAttacks = null!;
    public BoolVariable IsSabotageSuccessful = null!, IsPerfectHeist = null!;
    public BoolArrayVariable HeistSafeStatus = null!;
    public GameEvent HeistDataRefreshFI = null!;

    private (string Id, string Name, string Image, long Coins) realVictim;
    private long heistLoot;

    public int OpenedCases { get; private set; }

    private RaidDirector Raid => RaidLocator.ObjectHeld!;

    /// <summary>Shows the tutorial's victim on the card beside the slot machine, until RestoreRealVictim is called.</summary>
    public void AnnounceFirstVictim()
    {
        realVictim = (HeistPlayerId.Value, NextVictimName.Value, HeistPlayerImage.Value, HeistCoinAmount.Value);
        Announce(Dazevi.Card);
    }

    public void RestoreRealVictim() => Announce(realVictim);

    public void SetSabotagePlayerInfoSuccess1() => SetSabotageVictim(Rarer, isHit: true);

    public void SetSabotagePlayerInfoFail2() => SetSabotageVictim(Divurid, isHit: false);

    public void SetHeistPlayerInfoSuccess1() => SetHeistVictim(Dazevi, Dazevi.Coins);

    public void SetHeistPlayerInfoFail2() => SetHeistVictim(Vuvazivo, loot: 0);

    public void Attack(int item)
    {
        SetWin(PanelType.Sabotage, SabotageCoinAmount.Value);
        Raid.Sabotage.SabotageMetaAtIndexTutorial(item);
    }

    public SceneObject? ClosedCase(int index) => index < HeistSafeStatus.Value.Length && !HeistSafeStatus.Value[index]
        && OpenedCases < CasesToOpen
            ? Raid.Heist.HeistCaseHolderScripts[index].ClickableObject
            : null;

    public void OpenCase(int index)
    {
        OpenedCases++;
        SetWin(PanelType.Heist, heistLoot);
        Raid.Heist.OpenCaseForTutorial(index, heistLoot / CasesToOpen);
    }

    private void SetWin(PanelType raid, long coins) => new RaidAmounts(Game, raid).Set(coins, 0, coins, coins, null);

    private void SetSabotageVictim(Rival rival, bool isHit)
    {
        (SabotagePlayerId.Value, SabotagePlayerFullname.Value, SabotagePlayerImage.Value, SabotageCoinAmount.Value) = rival.Card;
        (IsSabotageSuccessful.Value, SabotageAvailableNumberOfAttacks.Value) = (isHit, 1);
        rival.WriteTo(SabotagePlayerMeta);
    }

    private void SetHeistVictim(Rival rival, long loot)
    {
        Announce(rival.Card);
        (HeistVictimName.Value, HeistPlayerCoin.Value) = (rival.Name, rival.Coins);
        IsPerfectHeist.Value = loot > 0;
        heistLoot = loot;
        OpenedCases = 0;
        HeistSafeStatus.SetValue([false, false, false]);
        rival.WriteTo(HeistPlayerMeta);
    }

    private void Announce((string Id, string Name, string Image, long Coins) victim)
    {
        (HeistPlayerId.Value, NextVictimName.Value, HeistPlayerImage.Value, HeistCoinAmount.Value) = victim;
        HeistDataRefreshFI.Raise();
    }

    /// <summary>A player in the tutorial. All items of his restaurant are finished except the farm.</summary>
    private sealed record Rival(string Number, string Name, int Level, string Farm, long Coins)
    {
        public (string, string, string, long) Card => ($"1111_{Number}", Name, $"b:{Number}", Coins);

        public void WriteTo(MetaData restaurant)
        {
            restaurant.SetLevel(Level);
            for (int item = 0; item < MetaData.MetaBuildingCount; item++)
                restaurant.SetLevelAtIndex(item, MetaData.NameOf(item) == "farm" ? Farm : MetaData.Finished);
        }
    }
}
