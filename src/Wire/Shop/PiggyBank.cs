namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public PiggyBankDto? PiggyBank { get; set; }
}

public sealed class PiggyBankDto
{
    public bool IsAvailable { get; set; }
    public int PiggySize { get; set; }
    public int FillAmount { get; set; }

    /// <summary>The id of the product that opens the piggy bank. It is sent under two names, of which the client reads one.</summary>
    public string? ProductIdGeneric { get; set; }
    public string? ProductId { get; set; }
    public long? EndTime { get; set; }
    public double MaxBalance { get; set; }
}
