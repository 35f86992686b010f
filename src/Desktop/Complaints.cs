using System.Text;

namespace Bistro.Desktop;

/// <summary>The error output, which may lie on the very disk that is full: what can't be written there doesn't end the game.</summary>
internal sealed class Complaints(TextWriter output) : TextWriter
{
    public override Encoding Encoding => output.Encoding;

    public override void Write(char value) => Write(value.ToString());

    public override void WriteLine(string? value) => Write(value + NewLine);

    public override void Write(string? value)
    {
        try
        {
            output.Write(value);
        }
        catch (IOException)
        {
            // Nobody is left to tell.
        }
    }
}
