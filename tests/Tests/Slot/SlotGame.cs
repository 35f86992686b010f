using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Slot;

/// <summary>Runs only the slot machine's screen, with a server that answers each spin as the test wants.</summary>
public sealed class SlotGame : ClientGame
{
    private static readonly string[] SymbolNames =
        ["Coin", "CoinSack", "Shield", "Energy", "Heist", "BaseSabotageReelData", "MegaSabotage", "Food", "SpecialItem"];

    public SlotGame(int energy = 50, int bet = 1)
    {
        LogIn();
        Server.Script = path => path == "spin" ? new ApiReply(200, WireJson.Write(Answer)) { DelaySeconds = Delay, IsCut = IsCut } : null;
        Asset<StateVariableHolder>("CurrentGameState").Value = Asset<EnumVariable>("GameStateCore");
        Asset<BoolVariable>("IsAutoSpinUnlocked").Value = true;
        Energy = energy;
        Asset<IntVariable>("BetMultiplier").Value = bet;
        Put(new WebSpinManager());
        Screen = Put(new SlotScreen());
        Put(new PanelHandlerTopBar());
        Advance(0.2);
    }

    public SlotScreen Screen { get; }

    /// <summary>The server's answer to the next spins. Unless a test changes it, they win nothing.</summary>
    public SpinPlayResponseV6 Answer { get; set; } = new() { IsSuccess = true, Reels = [4, 5, 6], Code = SpinOutcome.NoReward };
    public double Delay { get; set; }
    public bool IsCut { get; set; }

    public SpinResultData? Outcome => Asset<SpinResultHolder>().Value;
    public bool IsSpinning => IsOn("IsSlotSpinning");
    public bool IsAutoSpinOn => IsOn("IsAutoSpinEnabled");
    public int SpinsAsked => Server.Requests.Count(path => path == "spin");

    /// <summary>The three symbols on the row that counts, by the numbers that the server gives them. A blurred symbol is -1.</summary>
    public int[] Shown => Screen.Object.GetAll<SlotMachineColumn>()
        .Select(reel => Array.FindIndex(SymbolNames, name => Asset<ReelData>(name).Icon == reel.SlotMachineItems[1].Sprite)).ToArray();

    public SceneObject SpinButton => Find("SpinButton");

    public void HoldSpinButton(double seconds) => Hold("SpinButton", seconds);

    /// <summary>Runs the game until the reels stand still. Returns how many seconds that took.</summary>
    public double FinishSpin(double longest = 15)
    {
        double seconds = 0;
        for (; IsSpinning && seconds < longest; seconds += 0.05) Advance(0.05);
        return seconds;
    }
}
