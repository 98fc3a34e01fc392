/*
 * Keeps the entries in one array: _length of them, starting at _tail and wrapping round at the
 * end. Enqueue writes behind the newest entry and Dequeue takes the one at _tail, both under
 * _lock, because each changes the position and the count together.
 */
using System.Collections;

namespace Kelvo.ToolKit.Core;

/// <summary>A ring of fixed size: a new entry pushes out the oldest. Enumerating takes the entries out.</summary>
public sealed class CircularQueue<T>(int bufferSize) : IEnumerable<T>
{
    private readonly T[] _buffer = new T[bufferSize];
    private readonly Lock _lock = new();
    private int _tail;
    private int _length;

    public bool IsEmpty => _length == 0;

    public bool IsFull => _length == _buffer.Length;

    public void Enqueue(T toAdd)
    {
        lock (_lock)
        {
            // In a full ring of 3 with _tail 1, (1 + 3) % 3 = 1, so the new entry replaces the
            // oldest and _tail moves to 2.
            _buffer[(_tail + _length) % _buffer.Length] = toAdd;
            if (IsFull) _tail = (_tail + 1) % _buffer.Length;
            else _length++;
        }
    }

    public T Dequeue()
    {
        lock (_lock)
        {
            if (IsEmpty) throw new InvalidOperationException("Queue exhausted");
            var oldest = _buffer[_tail];
            _tail = (_tail + 1) % _buffer.Length;
            _length--;
            return oldest;
        }
    }

    /// <summary>
    /// Entries leave one by one as the caller advances, so a loop that stops early leaves the rest
    /// queued.
    /// </summary>
    public IEnumerator<T> GetEnumerator()
    {
        while (!IsEmpty) yield return Dequeue();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
