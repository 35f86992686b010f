namespace Bistro.Wire;

/// One kind of chest and what may be inside.
public sealed class ChestDto
{
    public int Id { get; set; }

    /// The chest's look.
    public string? Name { get; set; }

    /// 1 chest, 2 piñata, 3 card pack.
    public int Type { get; set; }
    public int? AlbumId { get; set; }
    public List<ChestContentDto> Content { get; set; } = [];
}

public sealed class ChestContentDto
{
    public string? Name { get; set; }
    public long MinValue { get; set; }
    public long MaxValue { get; set; }
    public long Value { get; set; }
    public long BoostedValue { get; set; }
}
