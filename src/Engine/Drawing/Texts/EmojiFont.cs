using System.IO.Compression;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>The font that draws emoji in all texts. Until one is registered, the system's fonts draw them.</summary>
public static class EmojiFont
{
    private static Lazy<FontFace?>? face;

    internal static FontFace? Face => face?.Value;

    /// <summary>
    /// Sets the font, a TrueType file packed with gzip. Only the first call counts. The font is unpacked on another thread, where the
    /// system's fonts are opened as well: friends' texts may need them at any moment.
    /// </summary>
    public static void Register(string path)
    {
        if (face != null) return;
        byte[] packed = File.ReadAllBytes(path);
        face = new(() => Unpack(packed));
        Task.Run(FontFace.OpenAll);
    }

    private static FontFace? Unpack(byte[] packed)
    {
        try
        {
            using var font = new MemoryStream();
            using (var unpacking = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress)) unpacking.CopyTo(font);
            using var data = SKData.CreateCopy(font.ToArray());
            return FontFace.Open(SKTypeface.FromData(data));
        }
        catch (InvalidDataException exception)
        {
            Log.Error(exception, "Fonts");
            return null;
        }
    }
}
