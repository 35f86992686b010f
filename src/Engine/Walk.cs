namespace Bistro.Engine;

/// <summary>
/// A copy of a list, to walk it while callbacks change the list itself. Its memory serves the next walk, so that none is lost.
/// </summary>
internal readonly ref struct Walk<T> : IDisposable
{
    [ThreadStatic] private static Stack<List<T>>? spare;

    private readonly List<T> items;

    public Walk(List<T> source)
    {
        items = spare is { Count: > 0 } ? spare.Pop() : [];
        items.AddRange(source);
    }

    public int Count => items.Count;
    public T this[int index] => items[index];

    public void Dispose()
    {
        items.Clear();
        (spare ??= new()).Push(items);
    }
}
