namespace Bistro.Engine;

/// <summary>
/// The texts that hold an image of themselves. Those of closed popups would keep theirs for ever, so when there are
/// too many, the ones that aren't shown let go.
/// </summary>
internal sealed class TextImages
{
    private const long MaxBytes = 6 << 20;

    private readonly Dictionary<Text, long> bytesByText = [];
    private long bytes, limit = MaxBytes;

    public void Add(Text text, long imageBytes)
    {
        bytesByText.Add(text, imageBytes);
        bytes += imageBytes;
        if (bytes <= limit) return;
        foreach (var other in bytesByText.Keys.ToArray()) other.DropImageIfUnseen();
        // In a very large window, what is shown may be more than that by itself.
        limit = Math.Max(MaxBytes, 2 * bytes);
    }

    public void Remove(Text text)
    {
        if (bytesByText.Remove(text, out long imageBytes)) bytes -= imageBytes;
    }
}
