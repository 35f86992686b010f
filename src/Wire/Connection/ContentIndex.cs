namespace Bistro.Wire;

/// Every content file that the server offers, at "{base}/content/index.json"; the files lie at "{base}/content/{address}".
public sealed class ContentIndex
{
    public List<ContentFile> Files { get; set; } = [];
}

public sealed class ContentFile
{
    /// The file's path below the content folder, with forward slashes.
    public string Address { get; set; } = "";

    /// What is downloaded together, such as "Level0001".
    public string Label { get; set; } = "";
    public long Size { get; set; }

    /// Changes when the file's content changes.
    public string Hash { get; set; } = "";
}
