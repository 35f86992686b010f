using System.Runtime.InteropServices;

namespace Bistro.Game.Framework;

public static class Shuffling
{
    public static void Shuffle<T>(this List<T> list, Random random) => random.Shuffle(CollectionsMarshal.AsSpan(list));
}
