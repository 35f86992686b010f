using System.Text.RegularExpressions;

namespace Bistro.Wire;

/// <summary>Cleans the names that players give themselves and their teams.</summary>
public static partial class PlayerNames
{
    /// <summary>The name without invisible letters, and without those that reverse the direction of the text behind the name.</summary>
    public static string Visible(string name) => Hidden().Replace(name, "");

    [GeneratedRegex("""[\p{Cf}\p{Zl}\p{Zp}\u034F\u115F\u1160\u17B4\u17B5\u2800\u3164\uFE00-\uFE0F\uFFA0]|\uDB40[\uDC00-\uDDEF]""")]
    private static partial Regex Hidden();
}
