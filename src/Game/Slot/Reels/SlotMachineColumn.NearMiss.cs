namespace Bistro.Game.Slot;

/// <summary>
/// The near miss: if the first two reels show the same symbol, the third one may slow down before it stops, which is exciting.
/// </summary>
public sealed partial class SlotMachineColumn
{
    private const int SymbolsToSkip = 4;

    private readonly NearMissPass[] passes = new NearMissPass[3];

    private float NearMissSpeed
    {
        get
        {
            var motion = CurrentSlotMachineNearMissConfigs;
            float share = Math.Min(1, secondsInPhase / motion.Duration);
            return motion.StartValue + (motion.EndValue - motion.StartValue) * motion.EaseType(share);
        }
    }

    private void BeginNearMiss()
    {
        for (int i = 0; i < passes.Length; i++)
            passes[i] = new NearMissPass { Home = SlotMachineItems[i].Height, Symbol = SlotMachineItems[i].RowItemIndex };
        Enter(Phase.NearMiss);
        NearMissStarted.Raise();
    }

    private void RunNearMiss()
    {
        float way = NearMissSpeed * Game.Time.Delta;
        bool haveAllStopped = true;
        for (int i = 0; i < passes.Length; i++)
        {
            var item = SlotMachineItems[i];
            if (passes[i].HasStopped) continue;
            if (item.NearMissControlledByItems) MoveInNearMiss(item, ref passes[i], way * item.Slowmotion, limit: stripLength);
            else MoveInNearMiss(item, ref passes[i], way, CurrentSlotMachineNearMissConfigs.RestartLimitForNearMiss);
            haveAllStopped &= passes[i].HasStopped;
        }
        if (!haveAllStopped) return;
        ShouldPlayNearMissAnimation = false;
        Land(ReelFeel.LastColumnBounce);
    }

    private void MoveInNearMiss(SlotMachineItem item, ref NearMissPass pass, float way, int limit)
    {
        bool isLastPass = pass.Count >= limit;
        item.Height -= way;
        if (isLastPass && item.Height <= pass.Home)
        {
            item.Height = pass.Home;
            pass.HasStopped = true;
        }
        else if (item.Height < SlotMachineItem.Bottom)
        {
            pass.Count++;
            item.Height = HighestItem().Height + SlotMachineItem.Distance;
            item.Show(pass.Count >= limit ? pass.Symbol : item.RowItemIndex + SymbolsToSkip);
        }
    }

    private SlotMachineItem HighestItem()
    {
        var highest = SlotMachineItems[0];
        foreach (var item in SlotMachineItems)
            if (item.Height > highest.Height) highest = item;
        return highest;
    }

    /// <summary>How far one symbol of the reel is in the near miss.</summary>
    private struct NearMissPass
    {
        /// <summary>The height at which the symbol stops at the end of the near miss.</summary>
        public float Home;
        public int Symbol;

        /// <summary>How often the symbol has come back to the top.</summary>
        public int Count;
        public bool HasStopped;
    }
}
