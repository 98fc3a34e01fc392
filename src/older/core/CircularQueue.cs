/*
 * Keeps entries in a ring, where start marks the oldest. Enqueue and TryDequeue change start and
 * length under one lock. Dequeue and the enumerator take entries out through TryDequeue.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Kelvo.ToolKit.Core;

/// <summary>A queue of fixed size. When it is full, a new entry replaces the oldest entry. Enumerating the queue empties it.</summary>
public sealed class CircularQueue<T>(int bufferSize) : IEnumerable<T>
{
    private readonly T[] buffer = new T[bufferSize];
    private readonly Lock queueLock = new();
    private int start;
    private int length;

    public bool IsEmpty => length == 0;

    public bool IsFull => length == buffer.Length;

    public void Enqueue(T toAdd)
    {
        lock (queueLock)
        {
            // In a full queue this is the slot of the oldest entry: with size 3, start 1 and
            // length 3, (1 + 3) % 3 = 1, and start then moves to 2.
            buffer[(start + length) % buffer.Length] = toAdd;
            if (IsFull) start = (start + 1) % buffer.Length;
            else length++;
        }
    }

    public T Dequeue() => TryDequeue(out var oldest) ? oldest : throw new InvalidOperationException("Queue exhausted");

    /// <summary>
    /// The lock is taken anew for each entry, so entries added during the loop are returned too.
    /// </summary>
    public IEnumerator<T> GetEnumerator()
    {
        while (TryDequeue(out var oldest)) yield return oldest;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private bool TryDequeue([MaybeNullWhen(false)] out T oldest)
    {
        lock (queueLock)
        {
            oldest = default;
            if (IsEmpty) return false;
            oldest = buffer[start];
            start = (start + 1) % buffer.Length;
            length--;
            return true;
        }
    }
}
