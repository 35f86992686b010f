using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>One symbol of the reels.</summary>
public sealed class ReelData : Asset
{
    private const float BlurHeight = 19;

    /// <summary>The symbol's number on the server.</summary>
    public int ResultIndex;

    /// <summary>The picture of the symbol while the reel stands. IconBlurred is for a reel that turns.</summary>
    public Drawing Icon { get; private set; } = null!;
    public Drawing IconBlurred { get; private set; } = null!;

    public void SetPicture(string source)
    {
        Icon = Game.Pictures.FromFile(source);
        IconBlurred = Game.Pictures.FromFile(source, BlurHeight);
    }

    public void LookLike(ReelData other) => (Icon, IconBlurred) = (other.Icon, other.IconBlurred);
}
