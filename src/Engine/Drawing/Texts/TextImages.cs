namespace Bistro.Engine;

/// <summary>
/// Limits the memory of the images that texts keep of themselves. When they take too much, all texts that aren't shown, such as those of
/// closed popups, drop their images.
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
        // In a very large window, the texts on the screen alone may take more than that.
        limit = Math.Max(MaxBytes, 2 * bytes);
    }

    public void Remove(Text text)
    {
        if (bytesByText.Remove(text, out long imageBytes)) bytes -= imageBytes;
    }
}
