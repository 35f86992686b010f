namespace Bistro.Wire;

/// <summary>
/// Every content file that the server offers, at "{base}/content/index.json"; the files lie at "{base}/content/{address}".
/// </summary>
public sealed class ContentIndex
{
    public List<ContentFile> Files { get; set; } = [];
}

public sealed class ContentFile
{
    /// <summary>The file's path below the content folder, with forward slashes.</summary>
    public string Address { get; set; } = "";

    /// <summary>The group of files with which this one is downloaded, such as "Level0001".</summary>
    public string Label { get; set; } = "";
    public long Size { get; set; }

    /// <summary>The hash of the file's content, which changes with it.</summary>
    public string Hash { get; set; } = "";
}
