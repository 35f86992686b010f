namespace Bistro.Engine;

/// <summary>
/// A copy of a list, to go through while callbacks change the list itself. The memory of the copy is used again for the next one.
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
